#include "stage/lighting/LightingManager.h"

#include "core/TimeManager.h"
#include "engine/draw/lighting/Light.h"
#include "engine/draw/lighting/RenderSettings.h"
#include "stage/camera/CameraManager.h"
#include "stage/lighting/StageGraphicManager.h"
#include "stage/render/DevicePerformanceEvaluator.h"

using engine::Color;
using engine::RenderSettings;
using engine::Vector3;

DESCRIBE(LightingManager) {
    type.Needs<engine::Light>();
}

static constexpr Vector3 kShowcase = {-1.081f, 331.76f, 0};  // from below, for bags and cups
static constexpr Vector3 kAfternoon = {50, 155, 2.6619f};
static constexpr Vector3 kMenuScene = {33, 147, 2.3f};
static constexpr float kPlainShadows = 0.252f;  // strength

static Color Gray(float value) {
    return {value, value, value, 1};
}

LightingManager* LightingManager::Instance() {
    return *engine::instanceOf<LightingManager>;
}

void LightingManager::OnCreate() {
    *engine::instanceOf<LightingManager> = this;
    light_ = Get<engine::Light>();
    light_->shadowStrength = kPlainShadows;
    initialEuler_ = Owner().LocalAngles();
    fsm_.target = this;
    fsm_.timeSource = TimeManager::Instance()->MasterSource();
    AddStates();
    fsm_.SetState(LightStates::None);
}

void LightingManager::Turn(const Vector3& angles) {
    Owner().SetLocalAngles(angles);
}

void LightingManager::ShowShadows(bool shown) {
    const bool isAfforded = DevicePerformanceEvaluator::GetPerformanceMark() >= 1;
    light_->shadows = shown && isAfforded ? engine::LightShadows::Soft : engine::LightShadows::Off;
}

void LightingManager::Approach(const Look& look, float share) {
    RenderSettings& scene = RenderSettings::Current();
    Owner().SetLocalRotation(Slerp(Owner().LocalRotation(), engine::Quaternion::Euler(look.angles), share));
    light_->intensity = engine::Lerp(light_->intensity, look.intensity, share);
    scene.ambientIntensity = engine::Lerp(scene.ambientIntensity, look.ambientIntensity, share);
    scene.ambientLight = Lerp(scene.ambientLight, look.ambient, share);
}

void LightingManager::Blend(const Look& look, float t) {
    if (t < 0 || blended_) return;
    Approach(look, t);
    blended_ = t >= 1;
}

void LightingManager::AddStates() {
    using S = LightStates;
    using Self = LightingManager*;

    fsm_.AddState(S::None,
                  [](Self self, double) {
                      self->Turn(self->initialEuler_);
                      self->ShowShadows(false);
                  },
                  {}, {}, {});

    // In a match
    fsm_.AddState(S::Goalkeeper,
                  [](Self self, double) {
                      CameraManager* camera = CameraManager::Instance();
                      self->Turn({38, (camera ? camera->Owner().Angles().y : 0) + 60, 2.6619f});
                  },
                  {}, {}, {});
    fsm_.AddState(S::Striker, [](Self self, double) { self->Turn(kAfternoon); }, {}, {}, {});
    fsm_.AddState(S::Reward, [](Self self, double) { self->Turn(kAfternoon); }, {}, {}, {});

    // Bags and cups
    fsm_.AddState(
        S::Bags,
        [](Self self, double) {
            self->Turn(kShowcase);
            self->light_->intensity = 1.2f;
            self->light_->shadowStrength = 0.75f;
            self->ShowShadows(true);
        },
        {}, {},
        [](Self self, double) {
            self->light_->intensity = 1;
            self->light_->shadowStrength = kPlainShadows;
            self->ShowShadows(false);
        });
    fsm_.AddState(S::CupReward, [](Self self, double) { self->Approach({kShowcase, 1, 0.5f, Gray(0.5f)}, 1); }, {}, {},
                  {});
    fsm_.AddState(
        S::CupPresentation,
        [](Self self, double now) {
            self->enteredAt_ = now;
            self->blended_ = false;
        },
        [](Self self, double now) {
            self->Blend({{3.871f, -13.784f, 1.933f}, 1, 0.5f, Gray(0.5f)}, (now - self->enteredAt_ - 0.1f) * 1.3f);
        },
        {}, {});

    // Menus with a scene behind them
    fsm_.AddState(
        S::Career,
        [](Self self, double) {
            self->Approach({{50, 155, 0}, 1.1f, 1, {0.8f, 0.89f, 1, 1}}, 1);
            RenderSettings& scene = RenderSettings::Current();
            scene.ambientMode = engine::AmbientMode::Flat;
            scene.fog = true;
            scene.fogColor = {0.45f, 0.74f, 0.97f, 1};
            scene.fogStart = 140;
            scene.fogEnd = 350;
        },
        {}, {},
        [](Self self, double) {
            self->light_->intensity = 1;
            RenderSettings::Current().fog = false;
        });
    const Look menuScene = {kMenuScene, 1.45f, 0.38f, Gray(0.38f)};
    fsm_.AddState(
        S::Scene3D,
        [menuScene](Self self, double) {
            self->Approach(menuScene, 1);
            self->light_->color = Color::White();
            self->ShowShadows(true);
            if (StageGraphicManager* stage = StageGraphicManager::Instance()) stage->SetupOffgameAmbientLight();
        },
        {}, {},
        [](Self self, double) {
            self->light_->intensity = 1;
            RenderSettings::Current().fog = false;
            self->ShowShadows(false);
        });
    fsm_.AddState(
        S::Scene3DLerp,
        [](Self self, double now) {
            self->enteredAt_ = now;
            self->blended_ = false;
            self->light_->color = Color::White();
            self->ShowShadows(true);
        },
        [menuScene](Self self, double now) { self->Blend(menuScene, (now - self->enteredAt_) * 1.5f); }, {}, {});
}
