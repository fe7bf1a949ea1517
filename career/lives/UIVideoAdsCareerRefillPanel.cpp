#include "career/lives/UIVideoAdsCareerRefillPanel.h"

#include "app/GameManager.h"
#include "app/Translate.h"
#include "career/map/UICareer3DPage.h"
#include "core/native/PluginsUtils.h"
#include "engine/scene/Type.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/Text.h"
#include "ui/Show.h"
#include "ui/UIRoot.h"
#include "ui/UISound.h"

DESCRIBE(UIVideoAdsCareerRefillPanel, UIWindow) {
    FIELDS(tfTitle, tfDescr, tfPlay, tfContinue, playButton, continueButton, hasSeenVideoAd);
    METHODS(Signal_OnWatchVideoRelease, OnVideoAdsReward, OnVideoAdsSkipped, OnVideoAdsNotAvailable);
}

void UIVideoAdsCareerRefillPanel::OnShow() {
    Show(this, true);
    tfTitle->SetKey("video_ads_career_title");
    tfPlay->SetKey("video_ads_bt_confirm");
    tfContinue->SetKey("menu_continue");
    ShowOffer(false);
    hasSeenVideoAd = false;
    UISound::Panel();
    Enter();
}

void UIVideoAdsCareerRefillPanel::OnHide() {
    waiting_.Stop();
    UIRoot::Instance()->RemoveWaitingPanel();
}

void UIVideoAdsCareerRefillPanel::OnFrame() {
    *UICareer3DPage::canTap = false;
}

void UIVideoAdsCareerRefillPanel::ShowOffer(bool isRewarded) {
    Show(playButton, !isRewarded);
    Show(continueButton, isRewarded);
    Show(tfDescr, true);
    tfDescr->SetKey(isRewarded ? "ads_career_reward_feedback" : "video_ads_career_info");
}

void UIVideoAdsCareerRefillPanel::ShowWaiting() {
    Show(tfDescr, false);
    Show(playButton, false);
    UIRoot::Instance()->ShowWaitingPanel(Translate("feedback_please_wait"));
}

// --- The video

void UIVideoAdsCareerRefillPanel::Signal_OnWatchVideoRelease() {
    if (waiting_.IsRunning() || !Press(Gate::None)) return;
    ShowWaiting();
    hasSeenVideoAd = true;
    waiting_ = GameManager::Instance()->StartRoutine(AwaitResult());  // it goes on while the panel is hidden
}

engine::Routine UIVideoAdsCareerRefillPanel::AwaitResult() {
    const double start = PluginsUtils::GetNativeRealtimeSinceStartup();
    isRewarded_.reset();
    while (!isRewarded_) {
        const bool isLate = PluginsUtils::GetNativeRealtimeSinceStartup() - start > 1;
        if (isLate && !UIRoot::Instance()->WaitingPanel.IsActive()) ShowWaiting();
        co_await engine::NextFrame();
    }
    co_await engine::NextFrame();
    UIRoot::Instance()->RemoveWaitingPanel();
    ShowOffer(*isRewarded_);
}

void UIVideoAdsCareerRefillPanel::OnVideoAdsReward() {
    isRewarded_ = hasSeenVideoAd = true;
}

void UIVideoAdsCareerRefillPanel::OnVideoAdsSkipped() {
    isRewarded_ = false;
    ShowOffer(false);
}

// --- Closing

void UIVideoAdsCareerRefillPanel::Signal_OnCloseRelease() {
    if (!waiting_.IsRunning()) UIWindow::Signal_OnCloseRelease();
}

void UIVideoAdsCareerRefillPanel::OnBackButtonAction() {
    if (UIRoot::InputsEnabled()) Signal_OnCloseRelease();
}

void UIVideoAdsCareerRefillPanel::OnLeft() {
    OnHide();
    Remove();
    UIRoot::Instance()->RemoveVideoAdsCareerRefillPanel();
}
