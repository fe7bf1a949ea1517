// Gifts, the social network, invitations and challenges.
#include <algorithm>
#include <limits>

#include "analytics/AnalyticsRecords.h"
#include "analytics/ParametersBuilder.h"
#include "analytics/VazizoAnalyticsEvents.h"
#include "social/gifts/VazizoGifts.h"

// ---- Gifts

static void PostGiftAction(const GiftingData& gifting, int section, const char* action, GiftingData::Accepted done) {
    ParametersBuilder({{"action", action},
                       {"count", done.count},
                       {"amount", done.amount},
                       {"section", section},
                       {"inbox_gifts", gifting.inboxGifts},
                       {"inbox_requests", gifting.inboxRequests}})
        .Post("gift_action");
}

void VazizoAnalyticsEvents::OnUIPlayWithFriendsEnter() {
    UpdateLastPage("PlayWithFriendsPage");
    records_->friends.giftVisitHadAction = false;
    OnGiftActionBegin();
}

void VazizoAnalyticsEvents::OnUIPlayWithFriendsExit() {
    if (!records_->friends.giftVisitHadAction) PostGiftAction(giftingData, lastPlayWithFriendsSection, "none", {});
    giftingData = {};
}

void VazizoAnalyticsEvents::OnGiftActionBegin() {
    giftingData = {};
    if (const VazizoGifts* gifts = VazizoGifts::Instance()) {
        giftingData.inboxGifts = static_cast<int>(gifts->GetAllReceivedGifts().size());
        giftingData.inboxRequests = static_cast<int>(gifts->GetAllFulfillableGiftRequests().size());
    }
}

void VazizoAnalyticsEvents::OnGiftActionEnd() {
    const std::pair<const char*, GiftingData::Accepted> actions[] = {
        {"accept_free", giftingData.freeGifts},
        {"accept", giftingData.friendsGifts},
        {"accept_request", {giftingData.acceptedRequests}},
        {"request", {giftingData.requested}},
        {"send", {giftingData.sent + giftingData.sentAsSuggested}}};
    bool hadAction = false;
    for (const auto& [action, done] : actions) {
        if (done.count > 0) PostGiftAction(giftingData, lastPlayWithFriendsSection, action, done);
        hadAction |= done.count > 0;
    }
    if (!hadAction) PostGiftAction(giftingData, lastPlayWithFriendsSection, "none", {});
    records_->friends.giftVisitHadAction = true;
    OnGiftActionBegin();
}

void VazizoAnalyticsEvents::OnAcceptingGift(bool isFree, int64_t amount) {
    GiftingData::Accepted& accepted = isFree ? giftingData.freeGifts : giftingData.friendsGifts;
    ++accepted.count;
    accepted.amount +=
        static_cast<int>(std::clamp<int64_t>(amount, 0, std::numeric_limits<int>::max() - accepted.amount));
}

void VazizoAnalyticsEvents::OnAcceptingRequests(int count) {
    giftingData.acceptedRequests += count;
}

void VazizoAnalyticsEvents::OnSendingSuggestedGifts(int count) {
    giftingData.sentAsSuggested += count;
}

// ---- The social network

static constexpr const char* kIncentivePlacement = "IncentivizationPopup";

static void PostIncentive(const FriendsRecord& record, std::string_view type, const char* action) {
    if (type != "login" || record.loginPlacement == kIncentivePlacement)
        ParametersBuilder({{"type", type}, {"action", action}}).Post("incentivization");
}

void VazizoAnalyticsEvents::OnUIFreeCashFacebookLogin() {
    records_->friends.loginPlacement = "FreeCash";
}

void VazizoAnalyticsEvents::OnUIFacebookIncentivizationPopup() {
    records_->friends.loginPlacement = kIncentivePlacement;
}

void VazizoAnalyticsEvents::OnUIIncentivizationPopupClick(Text type) {
    PostIncentive(records_->friends, type, "click");
}

void VazizoAnalyticsEvents::OnUIIncentivizationPopupDismiss(Text type) {
    PostIncentive(records_->friends, type, "dismiss");
}

void VazizoAnalyticsEvents::OnFacebookLogin() {
    ParametersBuilder({{"placement", std::exchange(records_->friends.loginPlacement, "none")}}).Post("facebook_login");
}

void VazizoAnalyticsEvents::OnFacebookFriendsUpdate(int count) {
    records_->friends.friends = count;
}

void VazizoAnalyticsEvents::OnFacebookInvitableUpdate(int count) {
    records_->friends.invitable = count;
}

// ---- Invitations and challenges

void VazizoAnalyticsEvents::OnFacebookInviteSent(int count) {
    ParametersBuilder({{"channel", "facebook"},
                       {"last_page", lastPage_},
                       {"count", count},
                       {"invitable", records_->friends.invitable}})
        .Post("invite_sent");
}

void VazizoAnalyticsEvents::OnWhatsappInviteSent() {
    ParametersBuilder({{"channel", "whatsapp"}, {"last_page", lastPage_}}).Post("invite_sent");
}

void VazizoAnalyticsEvents::OnFacebookInviteAccepted(int friendsCount, int rewardAmount, Text rewardType) {
    ParametersBuilder({{"friends", friendsCount}, {"reward_amount", rewardAmount}, {"reward_type", rewardType}})
        .Post("facebook_invite_accepted");
}

static ParametersBuilder ChallengeOf(const FriendsRecord& record, const char* direction, bool isFreeKicks, int tierId) {
    return ParametersBuilder(
        {{"direction", direction}, {"free_kicks", isFreeKicks}, {"tier_id", tierId}, {"friends", record.friends}});
}

void VazizoAnalyticsEvents::OnUIFacebookChallengeClick(Text placement) {
    records_->friends.challengePlacement = placement;
}

void VazizoAnalyticsEvents::OnFacebookChallengeSend(bool isFreeKicks, int tierId) {
    ChallengeOf(records_->friends, "sent", isFreeKicks, tierId)
        .Add({{"placement", records_->friends.challengePlacement}})
        .Post("facebook_challenge");
}

void VazizoAnalyticsEvents::OnFacebookChallengeReceived(bool isFreeKicks, int tierId, bool offGame, bool postponed,
                                                        Text action) {
    ChallengeOf(records_->friends, "received", isFreeKicks, tierId)
        .Add({{"off_game", offGame}, {"postponed", postponed}, {"action", action}})
        .Post("facebook_challenge");
}

// ---- Notices of friends who have come online

static void PostFriendNotice(FriendsRecord& record, const char* action) {
    ParametersBuilder({{"action", action}, {"from_push", std::exchange(record.statusFromNotification, false)}})
        .Post("friends_status_notifications");
}

void VazizoAnalyticsEvents::OnFacebookFriendStatusFromNotification() {
    records_->friends.statusFromNotification = true;
}

void VazizoAnalyticsEvents::OnFacebookFriendStatusNotificationClick() {
    PostFriendNotice(records_->friends, "click");
}

void VazizoAnalyticsEvents::OnFacebookFriendStatusNotificationDismiss() {
    PostFriendNotice(records_->friends, "dismiss");
}

void VazizoAnalyticsEvents::OnFacebookFriendStatusNotificationExpire() {
    PostFriendNotice(records_->friends, "expire");
}
