#include "ui/shell/UIBackgroundController.h"

#include "core/TimeManager.h"
#include "customization/types.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Material.h"
#include "engine/scene/Time.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Graphic.h"
#include "ui/UIManager.h"
#include "ui/UIRoot.h"

using Controller = UIBackgroundController;
using engine::Color;

DESCRIBE(UIBackgroundCamera) {}

DESCRIBE_AS("UIBackgroundController", Controller) {
    FIELDS(background, backgroundBags, logoCanvasGroup, rewardElementsGO, matchmakingElementsGO, hubElementsGO,
           standardMat, vipTournamentMat, bgImage);
    METHODS(EnterGameModeMenu, HideGameModeMenu, OnHubPageStrikerRelease, OnHubPageGoalkeeperRelease,
            TriggerVipTournamentAnimation, SetStandardMaterial);
}

static constexpr float kColorFade = 0.5f;  // seconds

Controller* Controller::Instance() {
    return *engine::instanceOf<Controller>;
}

void Controller::OnCreate() {
    *engine::instanceOf<Controller> = this;
    if (background) {
        backgroundCanvas_ = background->Get<engine::CanvasGroup>();
        backgroundImage_ = background->Get<engine::Graphic>();
    }
    for (const auto& elements : {matchmakingElementsGO, hubElementsGO})
        if (elements) elements->SetActive(false);
    fsm_.target = this;
    fsm_.timeSource = TimeManager::Instance()->MasterSource();
    AddStates();
}

void Controller::OnStart() {
    UIManager* manager = UIManager::Get();
    SetState(manager ? StateOfPage(manager->ActivePageName()).value_or(States::None) : States::None);
    if (State() == States::None) fsm_.SetState(States::None);  // it is the initial state, which nothing has entered yet
    if (!manager) return;
    manager->OnChangingPage.Add([self = engine::Ref<Controller>(this)](UIManager*, const auto& args) {
        if (!self) return;
        if (std::optional<States> state = StateOfPage(args.newPageName)) self->SetState(*state);
    });
}

std::optional<Controller::States> Controller::StateOfPage(std::string_view page) {
    static constexpr std::pair<std::string_view, States> states[] = {
        {"MainPage", States::Offgame_MainPage},
        {"LoginPage", States::Offgame_MainPage},
        {"RewardPage", States::Offgame_OtherPage},
        {"TiersPage", States::Offgame_OtherPage},
        {"WaitingPage", States::Offgame_OtherPage},
        {"RewardPickerPage", States::Offgame_OtherPage},
        {"MatchMakingPage", States::Offgame_OtherPage},
        {"CustomizePage", States::Offgame_CustomizePage},
        {"OpenBagPage", States::Offgame_OpenBagPage},
        {"HubPage", States::Offgame_HubPage},
        {"ChallengeTiersPage", States::Offgame_ChallengeTiersPage},
        {"CharacterPage", States::Offgame_CharacterPage},
        {"PlayWithFriendsPage", States::Offgame_PlayWithFriendsPage},
        {"IngamePage", States::None},
        {"TutorialInGamePage", States::None},
    };
    for (const auto& [name, state] : states)
        if (name == page) return state;
    return {};
}

void Controller::SetState(States state) {
    if (state != State()) fsm_.SetState(state);
}

void Controller::AddStates() {
    using Self = Controller*;
    auto fades = [](Self self, double) { self->UpdateFades(); };
    auto enterPlain = [](Self self, double) { self->EnterPlainPage(); };

    fsm_.AddState(States::None,
                  [](Self self, double) {
                      self->ShowBackground(false);
                      self->ShowLogo(false);
                  },
                  {}, {}, {});
    fsm_.AddState(
        States::Offgame_MainPage,
        [](Self self, double) {
            self->SetStandardMaterial();
            self->ShowBackground(true);
            self->ShowLogo(true);
            self->StartBgColorInterp(Color::White(), kColorFade);
            self->SetLogoAlpha(1);
        },
        [](Self self, double) { self->UpdateBgColorInterp(); }, {}, {});
    fsm_.AddState(States::Offgame_OtherPage, enterPlain, fades, {}, {});
    fsm_.AddState(States::Offgame_CustomizePage, enterPlain, fades, {}, {});
    fsm_.AddState(
        States::Offgame_OpenBagPage,
        [](Self self, double) {
            self->EnterPlainPage();
            self->ShowBackground(false);
            if (self->backgroundBags) self->backgroundBags->SetActive(true);
        },
        fades, {},
        [](Self self, double) {
            if (self->backgroundBags) self->backgroundBags->SetActive(false);
            self->ShowBackground(true);
        });
    fsm_.AddState(
        States::Offgame_HubPage,
        [](Self self, double) {
            if (self->hubElementsGO) self->hubElementsGO->SetActive(true);
            self->ShowLogo(false);
        },
        {}, {},
        [](Self self, double) {
            if (self->hubElementsGO) self->hubElementsGO->SetActive(false);
        });
    fsm_.AddState(
        States::Offgame_ChallengeTiersPage,
        [](Self self, double) {
            self->logoWasActive_ = self->logoCanvasGroup && self->logoCanvasGroup->Owner().IsActive();
            self->EnterPlainPage();
        },
        fades, {}, [](Self self, double) { self->ShowLogo(self->logoWasActive_); });
    fsm_.AddState(States::Offgame_CharacterPage, {}, {}, {}, {});
    fsm_.AddState(States::Offgame_PlayWithFriendsPage, {}, {}, {}, {});
}

void Controller::EnterPlainPage() {
    ShowBackground(true);
    ShowLogo(true);
    StartBgColorInterp(Color::White(), kColorFade);
    SetLogoAlpha(0);
}

void Controller::ShowBackground(bool shown) {
    if (background) background->SetActive(shown);
}

void Controller::ShowLogo(bool shown) {
    if (logoCanvasGroup) logoCanvasGroup->Owner().SetActive(shown);
}

void Controller::SetLogoAlpha(float alpha) {
    logoFade_.startTime = -1;
    if (logoCanvasGroup) logoCanvasGroup->SetAlpha(alpha);
}

void Controller::DisableElementsForFPS() {
    ShowBackground(false);
    ShowLogo(false);
}

void Controller::ReEnableElementsForFPS() {
    ShowBackground(true);
    ShowLogo(true);
}

engine::Camera* Controller::Camera() {
    engine::Canvas* canvas = bgCamera_ ? nullptr : engine::Canvas::Of(Owner());
    if (canvas) bgCamera_ = canvas->WorldCamera();
    return bgCamera_;
}

void Controller::PauseRendering() {
    if (engine::Camera* camera = Camera()) camera->SetEnabled(false);
}

void Controller::ResumeRendering() {
    if (engine::Camera* camera = Camera()) camera->SetEnabled(true);
}

void Controller::EnterGameModeMenu() {
    UIRoot::SetInputsEnabled(true);
}

static void GoToKits(CharacterFilterFlag character) {
    const UIRoot* root = UIRoot::Instance();
    if (engine::SceneObject* hub = root ? root->HubPage.Object() : nullptr)
        hub->Send("Signal_OnKitsRelease", character);
}

engine::Graphic* Controller::HubLight() const {
    const engine::SceneObject* lamp = hubElementsGO ? hubElementsGO->FindBelow("light") : nullptr;
    return lamp ? lamp->Get<engine::Graphic>() : nullptr;
}

engine::Routine Controller::FadeHubLight(Color color, float seconds) {
    co_await engine::NextFrame();
    engine::Ref<engine::Graphic> light = HubLight();
    for (float left = seconds; light && left > 0;) {
        left -= engine::Time::SmoothDelta();
        light->SetColor(engine::Lerp(light->GetColor(), color, engine::Clamp01(1 - left / seconds)));
        co_await engine::NextFrame();
    }
}

void Controller::OnHubPageStrikerRelease() {
    GoToKits(CharacterFilterFlag::Striker);
}

void Controller::OnHubPageGoalkeeperRelease() {
    GoToKits(CharacterFilterFlag::Goalkeeper);
}

// --- Fades

template <class T>
template <class Show>
void Controller::Fade<T>::Update(const Show& show) {
    if (startTime <= 0) return;
    const float passed = TimeManager::time() - startTime;
    const float share = duration > 0 ? engine::Clamp01(passed / duration) : 1;
    show(engine::Lerp(from, to, share));
    if (share >= 1) startTime = -1;
}

void Controller::StartBgColorInterp(const Color& endColor, float duration) {
    const float alpha = backgroundCanvas_ ? backgroundCanvas_->Alpha() : 1;
    const Color now = backgroundImage_ ? backgroundImage_->GetColor() : Color{0, 0, 0, alpha};
    colorFade_ = {now, endColor, TimeManager::time(), duration};
    UpdateBgColorInterp();
}

void Controller::UpdateBgColorInterp() {
    colorFade_.Update([this](const Color& color) {
        if (backgroundImage_)
            backgroundImage_->SetColor(color);
        else if (backgroundCanvas_)
            backgroundCanvas_->SetAlpha(color.a);
    });
}

void Controller::StartLogoColorInterp(float endAlpha, float duration) {
    if (!logoCanvasGroup) return;
    logoFade_ = {logoCanvasGroup->Alpha(), endAlpha, TimeManager::time(), duration};
    UpdateLogoColorInterp();
}

void Controller::UpdateLogoColorInterp() {
    logoFade_.Update([this](float alpha) {
        if (logoCanvasGroup) logoCanvasGroup->SetAlpha(alpha);
    });
}

void Controller::UpdateFades() {
    UpdateBgColorInterp();
    UpdateLogoColorInterp();
}

// --- The look of tournaments

// Also paints the light and the lines on the background.
static void PaintBackground(engine::SceneObject& background, const std::shared_ptr<engine::Material>& material) {
    for (engine::Graphic* part : background.GetAllBelow<engine::Graphic>(true)) part->SetMaterial(material);
}

void Controller::SetStandardMaterial() {
    StopAllRoutines();
    if (bgImage) PaintBackground(bgImage->Owner(), standardMat);
}

void Controller::SetVipTournamentMaterial() {
    StopAllRoutines();
    if (!bgImage) return;
    bgImage->SetMaterial(vipTournamentMat);
    bgImage->OwnMaterial()->Set("_Threshold", 1);
    for (engine::SceneObject* part : bgImage->Owner().Children()) PaintBackground(*part, bgImage->OwnMaterial());
}

void Controller::TriggerVipTournamentAnimation() {
    SetVipTournamentMaterial();
    if (bgImage) StartRoutine(StandardToVipAnimation());
}

engine::Routine Controller::StandardToVipAnimation() {
    constexpr float kLength = 2;  // seconds
    const std::shared_ptr<engine::Material> material = bgImage->OwnMaterial();
    material->Set("_Threshold", 0);
    co_await engine::NextFrame();
    for (float t = 0; t <= kLength; t += engine::Time::Delta()) {
        material->Set("_Threshold", t / kLength);
        co_await engine::NextFrame();
    }
    material->Set("_Threshold", 1);
}
