#include "economy/wheel/UIWheelLights.h"

#include "core/TimeManager.h"
#include "engine/scene/Type.h"
#include "ui/DisableAfterTimeout.h"
#include "ui/Show.h"

DESCRIBE(UIWheelLights) {
    FIELDS(lights);
}

static constexpr float kHeadStartOfMiddle = 0.7f;  // of a step

void UIWheelLights::Reset() {
    currentEffectType_ = EffectType::NONE;
    TurnOffAll();
}

void UIWheelLights::Start(EffectType effect, float step) {
    Reset();
    currentEffectType_ = effect;
    stepTime_ = step;
    lightOnTimer_ = -1;
    currentLightId_ = -1;
}

void UIWheelLights::StartBlinkAlternateEffect(float step) {
    Start(EffectType::BLINK_ALTERNATE, step);
    blink1Center_ = true;
    lightOnTimer_ = TimeManager::time() - kHeadStartOfMiddle * step;
}

void UIWheelLights::StartTurnOnAllLights() {
    currentEffectType_ = EffectType::TURN_ON_ALL;
    TurnOnAll();
}

void UIWheelLights::TurnOn(int id) {
    ShowAnew(&lights[id]->Owner());
    lights[id]->Init(0.1f);
}

void UIWheelLights::TurnOnAll() {
    for (int id = 0; id < Count(); ++id) TurnOn(id);
}

void UIWheelLights::TurnOffAll() {
    for (DisableAfterTimeout* light : lights) Show(light, false);
}

void UIWheelLights::OnFrame() {
    if (lightOnTimer_ >= 0 && TimeManager::time() - lightOnTimer_ <= stepTime_) return;
    lightOnTimer_ = TimeManager::time();
    if (currentEffectType_ == EffectType::CIRCULAR) TurnOn(currentLightId_ = (currentLightId_ + 1) % Count());
    if (currentEffectType_ == EffectType::BLINK_ALL) TurnOnAll();
    if (currentEffectType_ == EffectType::BLINK_ALTERNATE) Alternate();
}

void UIWheelLights::Alternate() {
    blink1Center_ = !blink1Center_;
    for (int id = 0; id < Count(); ++id)
        if ((id >= 5 && id <= 7) == blink1Center_) TurnOn(id);
    if (!blink1Center_) lightOnTimer_ -= kHeadStartOfMiddle * stepTime_;
}
