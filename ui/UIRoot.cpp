#include "ui/UIRoot.h"

#include <algorithm>
#include <cmath>

#include "app/LocalizationManager.h"
#include "core/native/NotchUtils.h"
#include "core/Order.h"
#include "core/text/StringUtils.h"
#include "core/TimeManager.h"
#include "engine/draw/Camera.h"
#include "engine/ui/EventSystem.h"
#include "ui/DisableAfterTimeout.h"
#include "ui/UIManager.h"
#include "ui/UIPanel.h"
#include "ui/UIPopup.h"

using engine::SceneObject;
using engine::Str;
using Vosk::Core::StringUtils;

DESCRIBE(UIRoot) {
    type.CreateOrder(CreateRank::UIRoot);
    FIELDS(UICamera);
    METHODS(IsPanelActive, ShowPanel);
    type.Method("InputsEnabled", &Self::AreInputsEnabled);
    METHODS(ShowYesOrNo);
    METHODS(ShowMainMorePopup, ShowFreeCashPopup, ShowInfoBallsPanel, ShowInfoSkillsPanel, ShowWheelPanel,
            ShowInfoWheelPanel, ShowUpgradeGamePanel, ShowPrivacyPolicyPanel, ShowTargetAdsPanel,
            ShowTargetAdsNegativeFeedbackPanel);
    type.Method("ShowToast", static_cast<void (UIRoot::*)(const std::string&, const std::string&)>(&Self::ShowToast));
    METHODS(ShowFeedbackMessage, ShowFeedbackNegativeMessage, ShowWaitingPanel, RemoveWaitingPanel,
            ShowWaitingMiniPanel, ActivateAlphaBG, PlayFlashEffect);
    METHODS(ShowDailyBonusPanel, ShowFriendsInvitePanel, ShowPromoBagProposePanel, ShowRewardedLinksFeedback_Prize);
}

UIRoot* UIRoot::Instance() {
    return *engine::instanceOf<UIRoot>;
}

void UIRoot::OnCreate() {
    *engine::instanceOf<UIRoot> = this;
    SwitchOff(alphaBG_);
    SwitchOff(flashEffect_);
    if (UIManager* manager = UIManager::Get()) {
        if (SceneObject* object = manager->Owner().FindChild("UI3DCamera")) UI3DCamera = object->Get<engine::Camera>();
        particleCamera_ = manager->Owner().FindChild("UIParticleCamera");
    }
    if (UI3DCamera) UI3DCamera->Owner().SetActive(false);
    if (particleCamera_) particleCamera_->SetActive(false);
    AlertDialog::SetView([root = engine::Ref<UIRoot>(this)](const AlertDialog::Content& question) {
        if (root) root->ShowAlert(question);
    });
}

// Shows a question that a phone would show in a system dialog. Without the panel, the first button is the answer.
void UIRoot::ShowAlert(const AlertDialog::Content& question) {
    Show(alertDialog, question);
    if (!alertDialog.Object()) AlertDialog::Answer(question.button);
}

void UIRoot::OnStart() {
    RemoveAllPanels();
}

void UIRoot::OnFrame() {
    UIManager* manager = UIManager::Get();
    UIPopup* popup = manager ? manager->FrontPopup() : nullptr;
    SiblingIndexPopup = popup ? popup->Owner().SiblingIndex() : -1;
    SiblingIndexPanel = -1;
    for (const engine::Ref<UIPanel>& panel : activePanelList_)
        if (panel && !panel->avoidParticlesCheck)
            SiblingIndexPanel = std::max(SiblingIndexPanel, panel->Owner().SiblingIndex());
}

// --- Input

bool UIRoot::IsInputValid() {
    static engine::PerRun<double> lastInputTime{-1};
    static engine::PerRun<int> lastPress;
    static engine::PerRun<bool> lastAnswer;
    TimeManager* time = TimeManager::Instance();
    if (time && time->MasterSource()->IsPaused()) return true;
    int press = engine::EventSystem::CurrentEvent();
    if (press && press == *lastPress) return *lastAnswer;
    *lastPress = press;
    *lastAnswer = TimeManager::time() > *lastInputTime;
    if (*lastAnswer) *lastInputTime = TimeManager::time();
    return *lastAnswer;
}

// --- Open panels

void UIRoot::OnPanelActivation(UIPanel* panel) {
    if (std::find(activePanelList_.begin(), activePanelList_.end(), panel) != activePanelList_.end()) return;
    activePanelList_.emplace_back(panel);
    MaxParticlesOrderInLayerAllowed = std::max(MaxParticlesOrderInLayerAllowed, panel->particlesOrderInLayerAllowed);
}

void UIRoot::OnPanelDeactivation(UIPanel* panel) {
    std::erase(activePanelList_, panel);
    UpdateMaxParticlesOrderInLayerAllowed();
}

void UIRoot::UpdateMaxParticlesOrderInLayerAllowed() {
    MaxParticlesOrderInLayerAllowed = -1;
    for (const engine::Ref<UIPanel>& panel : activePanelList_)
        MaxParticlesOrderInLayerAllowed =
            std::max(MaxParticlesOrderInLayerAllowed, panel->particlesOrderInLayerAllowed);
}

UIPanel* UIRoot::GetFrontPanel(bool onlyPanelWithInputs) const {
    UIPanel* front = nullptr;
    int highest = 0;
    for (const engine::Ref<UIPanel>& panel : activePanelList_) {
        if (onlyPanelWithInputs && !panel->hasInputs) continue;
        int index = panel->Owner().SiblingIndex();
        if (index <= highest) continue;
        front = panel;
        highest = index;
    }
    return front;
}

bool UIRoot::IsPanelInForeground(const UIPanel* panel) const {
    return panel && GetFrontPanel(false) == panel;
}

// --- Texts of durations

struct Duration {
    explicit Duration(float duration) {
        int whole = engine::ToInt(std::floor(std::max(duration, 0.0f)));
        hours = whole / 3600;
        minutes = whole / 60 % 60;
        seconds = whole % 60;
    }
    int hours, minutes, seconds;
};

std::string UIRoot::SecondsToTimeString(float seconds) {
    const LocalizationManager* texts = LocalizationManager::Instance();
    if (!texts) return {};
    // In Persian, the unit's word follows each number, and the word "and" joins the parts.
    bool isPersian = Vosk::Core::StringUtils::IsPersianLanguage();
    auto part = [&](const char* key, const std::string& number, const char* word) {
        std::string text = engine::Replace(texts->GetLocaleString(key), "$", number);
        return isPersian ? text + " " + texts->GetLocaleString(word) : text;
    };
    std::string join = isPersian ? " و " : " ";
    Duration left(seconds);
    if (left.hours > 0) {
        std::string text = part("time_hour_text", engine::ToText(left.hours), "time_word_hour");
        if (left.minutes > 0)
            text += join + part("time_minute_text", StringUtils::TwoDigits(left.minutes), "time_word_minute");
        return text;
    }
    std::string text;
    if (left.minutes > 0)
        text = part("time_minute_single_text", StringUtils::TwoDigits(left.minutes), "time_word_minute") + join;
    return text + part("time_second_text", StringUtils::TwoDigits(left.seconds), "time_word_second");
}

std::string UIRoot::SecondsToTimeStringCapital(float seconds) {
    Duration left(seconds);
    if (left.hours > 0 && left.minutes + left.seconds > 0) return Str(left.hours, "H ", left.minutes, "MIN");
    if (left.hours > 0) return Str(left.hours, "H");
    if (left.minutes > 0) return Str(left.minutes, "M ", left.seconds, "SEC");
    return Str(left.seconds, "SEC");
}

// --- What all screens share

bool UIRoot::HasNotch() const {
    return NotchUtils::IsNotchActive();
}

void UIRoot::ActivateAlphaBG(bool active) {
    active ? void(Open(alphaBG_)) : SwitchOff(alphaBG_);
}

void UIRoot::PlayFlashEffect() {
    SwitchOff(flashEffect_);  // so that its animation starts anew
    Open(flashEffect_);
    if (flashEffect_) flashEffect_->Init(0.3f);
}

void UIRoot::ActivateParticleCamera() {
    particleCameraActive_ = true;
    UnpauseParticleCamera();
}

void UIRoot::DeActivateParticleCamera() {
    PauseParticleCamera();
    particleCameraActive_ = false;
}

void UIRoot::PauseParticleCamera() {
    if (particleCameraActive_ && particleCamera_) particleCamera_->SetActive(false);
}

void UIRoot::UnpauseParticleCamera() {
    if (particleCameraActive_ && particleCamera_) particleCamera_->SetActive(true);
}
