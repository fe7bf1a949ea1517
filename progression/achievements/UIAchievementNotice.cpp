#include "progression/achievements/UIAchievementNotice.h"

#include <set>

#include "analytics/VazizoAnalyticsEvents.h"
#include "app/GameManager.h"
#include "app/Translate.h"
#include "core/native/NotchUtils.h"
#include "core/text/StringUtils.h"
#include "core/TimeManager.h"
#include "engine/animation/ClipPlayer.h"
#include "engine/scene/Type.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Text.h"
#include "services/notices/NotificationsManager.h"
#include "ui/UISound.h"

DESCRIBE(UIAchievementNotice, Notification) {
    FIELDS(tfTitle, tfDesc, Anim, ContentRectTransform, depthInMatch);
    METHODS(Signal_OnDismissRelease, OnBackButtonAction);
}

// At the very top, so that titles and ribbons stay in sight; in a match below the clock and the score.
void UIAchievementNotice::Place() {
    const GameManager& game = *GameManager::Instance();
    const float depth = game.IsInCutScene || game.IsOffgame() ? 0 : depthInMatch;
    ContentRectTransform->SetAnchoredY(-depth - (NotchUtils::IsNotchActive() ? 50 : 0));
}

// Those that wait behind it are told together with it, each achievement by its highest level.
void UIAchievementNotice::OnShow(std::shared_ptr<NotificationData> data) {
    const auto& notice = dynamic_cast<const AchievementNotifData&>(*data);
    Notification::OnShow(data);
    std::set<const Achievement*> told = {notice.data.get()};
    std::string titles = notice.title;
    for (const auto& waiting : NotificationsManager::Instance()->TakePending(data->type)) {
        const auto& next = dynamic_cast<const AchievementNotifData&>(*waiting);
        if (told.insert(next.data.get()).second)
            titles += (Vosk::Core::StringUtils::IsPersianLanguage() ? "، " : ", ") + next.title;
    }
    UISound::Play("achievement_popup");
    Place();
    Anim->Stop();
    Anim->Play("NotificationEnter@");
    const bool single = told.size() == 1;
    tfTitle->SetText(single ? notice.title : Translate("achi_notice_several", told.size()));
    tfDesc->SetText(single ? notice.desc : titles);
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
