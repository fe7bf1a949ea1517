#include "social/friends/UIFriendOnlineNotice.h"

#include "analytics/VazizoAdjust.h"
#include "analytics/VazizoAnalyticsEvents.h"
#include "app/GameManager.h"
#include "app/Translate.h"
#include "config/ConfigurationManager.h"
#include "engine/ui/Text.h"
#include "social/friends/FriendRules.h"
#include "social/friends/PlayWithFriendsManager.h"
#include "ui/UIManager.h"
#include "ui/UIRoot.h"

DESCRIBE(UIFriendOnlineNotice, UIFriendNotice) {
    FIELDS(tfUserName);
    METHODS(Signal_OnChallengeRelease, Signal_OnCloseRelease, Signal_OnLaterRelease, Signal_OnDismissRelease,
            OnBackButtonAction);
}

void UIFriendOnlineNotice::OnShow(std::shared_ptr<NotificationData> notice) {
    Notification::OnShow(notice);
    data_ = static_cast<FirendOnlineNotifData&>(*notice).data;
    const std::string name = data_.display_name.value_or(""), shown = social::ShownName(name);
    tfUserName->SetText(data_.is_online ? shown + " " + Translate("friend_online_notice_descr")
                                        : Translate("friend_recently_online_notice_descr", shown));
    Open(ConfigurationManager::Instance()->GetGeneralParameter("challengePopupDisappear", 2.0f),
         AvatarAddress::OfPlayer(social::IdOf(data_), name, AvatarAddress::Size::Small), "menu_panel");
}

void UIFriendOnlineNotice::WhileWaiting() {
    if (!social::MayTellWhoIsOnline()) Close();
}

void UIFriendOnlineNotice::OnExpired() {
    if (auto* analytics = VazizoAnalyticsEvents::Instance()) analytics->OnFacebookFriendStatusNotificationExpire();
}

void UIFriendOnlineNotice::Signal_OnChallengeRelease() {
    if (!TakeAction()) return;
    if (const GameManager& game = *GameManager::Instance(); !game.IsOffgame())
        return PlayWithFriendsManager::Get()->SendMatchWithFriendsRequest(social::IdOf(data_), game.CurrentTierId);
    if (!data_.challengeable) return social::TellNotChallengeable();
    if (!social::ServerCanBeAsked()) return;

    UIManager::Get()->PopPopup();
    UIRoot::Instance()->RemoveAllPanelsForChallenge();
    if (auto* analytics = VazizoAnalyticsEvents::Instance()) analytics->OnFacebookFriendStatusNotificationClick();
    if (VazizoAdjust* attribution = VazizoAdjust::Instance()) attribution->OnPlayWithFriendChallengeSent();
    const std::string page = UIManager::Get()->ActivePageName();
    social::ChooseTierAgainst(data_, page == "OpenBagPage" ? "MainPage" : page, true, "challenge_a_friend");
}

void UIFriendOnlineNotice::Signal_OnCloseRelease() {
    if (TakeAction()) PlayWithFriendsManager::Get()->RemoveAllFriendOnlineNotices();
}

void UIFriendOnlineNotice::Signal_OnDismissRelease() {
    if (auto* analytics = TakeAction() ? VazizoAnalyticsEvents::Instance() : nullptr)
        analytics->OnFacebookFriendStatusNotificationDismiss();
}
