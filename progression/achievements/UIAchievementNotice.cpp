#include "progression/achievements/UIAchievementNotice.h"

#include <set>

#include "analytics/VazizoAnalyticsEvents.h"
#include "app/GameManager.h"
#include "app/Translate.h"
#include "core/native/NotchUtils.h"
#include "core/text/StringUtils.h"
#include "engine/scene/Time.h"
#include "engine/scene/Type.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Text.h"
#include "match/GameplayManager.h"
#include "screens/match/ingame/UIIngamePage.h"
#include "services/notices/NotificationsManager.h"
#include "ui/UISound.h"

DESCRIBE(UIAchievementNotice, SlidingNotice) {
    FIELDS(tfTitle, tfDesc, ContentRectTransform, depthInMatch, depthBelowCalls);
    METHODS(Signal_OnDismissRelease, OnBackButtonAction);
}

// At the very top, so that titles and ribbons stay in sight, and the countdown; in a match below clock, score and
// medals, and below what is called out.
void UIAchievementNotice::Place(float share) {
    const GameManager& game = *GameManager::Instance();
    const UIIngamePage* page = GameplayManager::Page();
    const bool isPlaying = !game.IsOffgame() && !game.IsInCutScene && page && !page->IsCountdownActive();
    Owner().SetLocalScale(engine::Vector3::One() * (game.IsOffgame() ? 1 : 0.8f));
    const float depth = !isPlaying ? 0 : page->IsCallingOut() ? depthBelowCalls : depthInMatch;
    depth_ = engine::Lerp(depth_, depth, share);
    ContentRectTransform->SetAnchoredY(-depth_ - (NotchUtils::IsNotchActive() ? 50 : 0));
}

// Those that wait behind it are told together with it, each achievement by its highest level.
void UIAchievementNotice::OnShow(std::shared_ptr<NotificationData> data) {
    constexpr float kSecondsShown = 2.2f;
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
    Place(1);
    const bool single = told.size() == 1;
    tfTitle->SetText(single ? notice.title : Translate("achi_notice_several", told.size()));
    tfDesc->SetText(single ? notice.desc : titles);
    Open(kSecondsShown);
}

void UIAchievementNotice::OnFrame() {
    Place(engine::Clamp01(8 * engine::Time::UnscaledDelta()));
    SlidingNotice::OnFrame();
}

void UIAchievementNotice::Signal_OnDismissRelease() {
    if (auto* analytics = TakeAction() ? VazizoAnalyticsEvents::Instance() : nullptr)
        analytics->OnFacebookFriendStatusNotificationDismiss();
}
