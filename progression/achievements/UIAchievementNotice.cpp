#include "progression/achievements/UIAchievementNotice.h"

#include "analytics/VazizoAnalyticsEvents.h"
#include "app/GameManager.h"
#include "core/native/NotchUtils.h"
#include "core/TimeManager.h"
#include "engine/animation/ClipPlayer.h"
#include "engine/scene/Type.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Text.h"
#include "ui/UISound.h"

DESCRIBE(UIAchievementNotice, Notification) {
    FIELDS(tfTitle, tfDesc, Anim, ContentRectTransform, depthInMenus, depthInMatch);
    METHODS(Signal_OnDismissRelease, OnBackButtonAction);
}

// It leaves the purse in sight, and in a match the clock and the score; at its end, the verdict.
void UIAchievementNotice::Place() {
    const GameManager& game = *GameManager::Instance();
    const float depth = game.IsInCutScene ? 0 : game.IsOffgame() ? depthInMenus : depthInMatch;
    ContentRectTransform->SetAnchoredY(-depth - (NotchUtils::IsNotchActive() ? 50 : 0));
}

void UIAchievementNotice::OnShow(std::shared_ptr<NotificationData> data) {
    const auto& notice = dynamic_cast<const AchievementNotifData&>(*data);
    Notification::OnShow(data);
    UISound::Play("achievement_popup");
    Place();
    Anim->Stop();
    Anim->Play("NotificationEnter@");
    tfTitle->SetText(notice.title);
    tfDesc->SetText(notice.desc);
    timeout_ = 2.2f;
    timeoutTimer_ = TimeManager::time();
    closeTimer_ = -1;
}

void UIAchievementNotice::OnChangeTimeOut(float seconds) {
    Notification::OnChangeTimeOut(seconds);
    timeout_ = seconds;
}

void UIAchievementNotice::OnFrame() {
    Place();
    if (TimeManager::time() - timeoutTimer_ > timeout_) Close();
    if (closeTimer_ < 0 || TimeManager::time() - closeTimer_ < 0.6f) return;
    Owner().SetActive(false);
    OnHide();
}

void UIAchievementNotice::Close() {
    if (closeTimer_ >= 0) return;
    Anim->Play("NotificationExit@");
    closeTimer_ = TimeManager::time();
}

void UIAchievementNotice::Signal_OnDismissRelease() {
    if (closeTimer_ >= 0) return;
    if (auto* analytics = VazizoAnalyticsEvents::Instance()) analytics->OnFacebookFriendStatusNotificationDismiss();
    UISound::Click();
    Close();
}
