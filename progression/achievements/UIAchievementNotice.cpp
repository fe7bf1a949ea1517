#include "progression/achievements/UIAchievementNotice.h"

#include <set>
#include <utility>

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
#include "ui/UIManager.h"
#include "ui/UIRoot.h"
#include "ui/UISound.h"

DESCRIBE(UIAchievementNotice, SlidingNotice) {
    FIELDS(tfTitle, tfDesc, ContentRectTransform, depthInMatch, depthBelowCalls);
    METHODS(Signal_OnDismissRelease, OnBackButtonAction);
}

// At the very top, so that titles and ribbons stay in sight, and the countdown; in a match below clock, score and
// medals. Where something stands there already, it is at the lower edge.
void UIAchievementNotice::Place(float share) {
    const GameManager& game = *GameManager::Instance();
    const UIIngamePage* page = GameplayManager::Page();
    const bool inMenus = game.IsOffgame();
    if (std::exchange(wasInMenus_, inMenus) != inMenus) share = 1;  // with the picture, it changes at once
    const bool isPlaying = !inMenus && !game.IsInCutScene && page && !page->IsCountdownActive();
    const bool isTopTaken = inMenus ? UIManager::Get()->FrontPopup() || UIRoot::Instance()->IsPanelActive()
                                    : game.IsInCutScene || (page && page->IsCallingOut());
    Owner().SetLocalScale(engine::Vector3::One() * (inMenus ? 1 : 0.8f));
    const float whole = ContentRectTransform->ParentRect()->ParentRect()->Height();
    const float depth = isTopTaken ? whole - (inMenus ? 100 : 220) : isPlaying ? depthInMatch : 0;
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
