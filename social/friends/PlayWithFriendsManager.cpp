#include "social/friends/PlayWithFriendsManager.h"

#include <algorithm>

#include "analytics/VazizoAnalyticsEvents.h"
#include "app/GameManager.h"
#include "app/GameUtils.h"
#include "app/PlayerData.h"
#include "app/Translate.h"
#include "career/map/UICareer3DPage.h"
#include "core/TimeManager.h"
#include "engine/base/Log.h"
#include "engine/storage/Settings.h"
#include "match/clock/TurnManager.h"
#include "match/GameplayManager.h"
#include "net/ServerConnection.h"
#include "net/Surroundings.h"
#include "progression/achievements/AchievementsManager.h"
#include "progression/tutorial/TutorialManager.h"
#include "protocol/friends_activity.h"
#include "services/notices/NotificationsManager.h"
#include "social/friends/FriendRules.h"
#include "social/friends/FriendsRemoteNotifications.h"
#include "social/gifts/VazizoGifts.h"
#include "social/leaderboards/UILeaderboardPopup.h"
#include "social/network/ZireriZadoruzi.h"
#include "ui/shell/FooterManager.h"
#include "ui/UIManager.h"
#include "ui/UIPopup.h"
#include "ui/UIRoot.h"

using engine::DateTime;
using engine::Settings;
using vazizo::friend_info;

DESCRIBE(PlayWithFriendsManager) {
    FIELDS(IsFriendsRequesting, ChallengeActive);
    METHODS(GetFriendsOnlineNumber, SendFriendsRequest);
}

void PlayWithFriendsManager::ResetPlayWithFriendsData() {
    currentRequest_.Clear();
    challenges_.clear();
    friendsOnlineToNotify_.clear();
    requestsSent_.clear();
    cooldowns_.clear();
    ChallengeActive = challengeRequestPostponedFromIngame_ = false;
    ServerConnection::Instance()->FriendsActivityData.Clear();
    CanShowFriendRecentlyOnlineNotice = true;
}

void PlayWithFriendsManager::OnFrame() {
    if (challengeRequestPostponedFromIngame_ && social::IsInMenusOrPractice())
        challengeRequestPostponedFromIngame_ = false;
    UpdateChallengesRequests();
    UpdateFriendsOnlineNotifications();
}

// --- The friends

void PlayWithFriendsManager::SendFriendsRequest() {
    IsFriendsRequesting = true;
    ServerConnection::Instance()->SendRequest(net::Request(net::Kind::get_friend_request), false, true);
}

void PlayWithFriendsManager::ClearFriendsList() {
    friendsList_.clear();
    placeOfFriend_.clear();
    hasFriendsList_ = true;
}

void PlayWithFriendsManager::FriendsResponseReceived(const std::vector<friend_info>& friends) {
    IsFriendsRequesting = false;
    ClearFriendsList();
    friendsList_ = friends;
    IndexFriends();

    const ZireriZadoruzi& network = *ZireriZadoruzi::Instance();
    if (auto* analytics = network.IsLoggedIn() ? VazizoAnalyticsEvents::Instance() : nullptr)
        analytics->OnFacebookFriendsUpdate(static_cast<int>(placeOfFriend_.size()));
    invitableList_.clear();
    for (const auto& [id, user] : network.InvitableFriendsById) invitableList_.push_back(user);

    AskForAppRequests();
    ConsumePushNotification();
    CheckForFriendRecentlyOnlineNotif();
}

void PlayWithFriendsManager::IndexFriends() {
    for (size_t place = 0; place < friendsList_.size(); ++place) {
        const std::string userId = social::IdOf(friendsList_[place]);
        const std::string& key = userId.empty() ? friendsList_[place].facebook_id : userId;
        if (key.empty() || placeOfFriend_.emplace(key, place).second) continue;
        engine::Log::Error(engine::Str("ERROR: friendsListDictionary already contains ",
                                       userId.empty() ? "facebookId: " : "userId: ", key));
    }
}

void PlayWithFriendsManager::AskForAppRequests() {
    IsAskingForPendingApprequests = true;
    ZireriZadoruzi::Instance()->AskForPendingApprequests(
        [self = engine::Ref<PlayWithFriendsManager>(this)](const FacebookAppRequestResponse& pending) {
            if (!self) return;
            self->IsAskingForPendingApprequests = false;
            if (!pending.invites.empty()) self->PendingRequestsSuccess(pending.invites);
            if (VazizoGifts* gifts = VazizoGifts::Instance())
                gifts->OnPendingApprequestsResponse(pending.gifts, pending.giftRequests);
        });
}

void PlayWithFriendsManager::PendingRequestsSuccess(const Ids& appRequests) {
    vazizo::req request = net::Request(net::Kind::reward_facebook_referrals);
    request.reward_facebook_referrals_data = appRequests;
    ServerConnection::Instance()->SendRequest(request, false, true);
}

// A push message about a gift is left for UIWaitConnectionPanel.
void PlayWithFriendsManager::ConsumePushNotification() {
    using Push = FriendsRemoteNotifications;
    if (!*Push::DidReceiveNotification) return;
    if (auto* analytics = VazizoAnalyticsEvents::Instance()) analytics->OnFacebookFriendStatusFromNotification();
    if (!ZireriZadoruzi::Instance()->IsLoggedIn()) return;

    if (*Push::ReceivedType == Push::Type::Challenge && *Push::ReceivedTierId > 0) {
        PlayWithFriendReceived(
            social::MatchRequest(*Push::SenderUserId, *Push::SenderDisplayName, *Push::ReceivedTierId));
        CanShowFriendRecentlyOnlineNotice = false;
        Push::InvalidateData();
    } else if (*Push::ReceivedType == Push::Type::FriendOnline) {
        if (const friend_info* sender = GetFriend(*Push::SenderUserId)) {
            FriendOnline(social::OnlineEvent(*sender), false);
            CanShowFriendRecentlyOnlineNotice = false;
        }
        Push::InvalidateData();
    }
}

const friend_info* PlayWithFriendsManager::GetFriend(Id userId) const {
    const auto found = placeOfFriend_.find(userId);
    return found == placeOfFriend_.end() ? nullptr : &friendsList_[found->second];
}

std::string PlayWithFriendsManager::GetFbIdFromUserId(Id userId) const {
    if (const friend_info* known = GetFriend(userId)) return known->facebook_id;
    const auto found = std::ranges::find(friendsList_, userId, social::IdOf);
    return found == friendsList_.end() ? "" : found->facebook_id;
}

std::string PlayWithFriendsManager::GetUserIdFromFbId(Id facebookId) const {
    const auto found = std::ranges::find(friendsList_, facebookId, &friend_info::facebook_id);
    return found == friendsList_.end() ? "" : social::IdOf(*found);
}

int PlayWithFriendsManager::GetFriendsOnlineNumber() const {
    return hasFriendsList_ ? static_cast<int>(std::ranges::count_if(friendsList_, &friend_info::is_online)) : -1;
}

// --- Invitations

bool PlayWithFriendsManager::GetInvitable(Id id, FacebookUser& user) const {
    const auto found = std::ranges::find(invitableList_, id, &FacebookUser::id);
    if (found != invitableList_.end()) user = *found;
    return found != invitableList_.end();
}

static void CountInvitations(size_t count) {
    if (AchievementsManager* achievements = AchievementsManager::Instance())
        achievements->AchievementEvent("invite", {{"friendsCount", static_cast<int>(count)}});
}

void PlayWithFriendsManager::SendInviteRequest(const Ids& ids, Invited callback) {
    auto onAnswer = [callback = std::move(callback)](bool success, Id /*requestId*/, const Ids& invited) {
        ServerConnection::Instance()->EnableConnectionTimeout();
        if (success && !invited.empty()) CountInvitations(invited.size());
        if (callback) callback(success, invited);
    };
    ServerConnection::Instance()->DisableConnectionTimeout();
    ZireriZadoruzi::Instance()->InviteFriends(Translate("facebook_invite_title"), Translate("facebook_invite_msg"), ids,
                                              onAnswer);
}

void PlayWithFriendsManager::InviteFriendsByNativeSelector(Invited callback) {
    auto onAnswer = [callback = std::move(callback)](bool success, Id requestId, Ids invited) {
        ServerConnection::Instance()->EnableConnectionTimeout();
        std::erase(invited, "");
        if (success && !invited.empty() && !requestId.empty()) {
            CountInvitations(invited.size());
            if (auto* analytics = VazizoAnalyticsEvents::Instance())
                analytics->OnFacebookInviteSent(static_cast<int>(invited.size()));
        }
        if (callback) callback(success, invited);
    };
    ServerConnection::Instance()->DisableConnectionTimeout();
    ZireriZadoruzi::Instance()->InviteFriendsByNativeSelector(Translate("facebook_invite_title"),
                                                              Translate("facebook_invite_msg"), true, onAnswer);
}

void PlayWithFriendsManager::SendRandomInviteRequest(Invited callback) {
    constexpr int kMostAtOnce = 50;
    if (!hasFriendsList_) return;
    fbIdsSpamInviteSent_.clear();
    for (const FacebookUser& user : social::Draw(social::RestedInvitables(), kMostAtOnce))
        fbIdsSpamInviteSent_.push_back(user.id);
    SendInviteRequest(fbIdsSpamInviteSent_, std::move(callback));
}

// --- Cooldowns

static std::string CooldownSetting(const std::string& key) {
    return PlayerData::Instance()->userData.id + "_cooldown_" + key;
}

bool PlayWithFriendsManager::CanInteractWithFriend(Id key) const {
    if (const auto cached = cooldowns_.find(key); cached != cooldowns_.end()) return DateTime::Now() > cached->second;
    const std::string stored = Settings::Shared().GetText(CooldownSetting(key));
    if (stored.empty()) return true;
    if (DateTime end; GameUtils::TryParseStoredDateTime(stored, end) && DateTime::Now() <= end) {
        cooldowns_[key] = end;
        return false;
    }
    Settings::Shared().Delete(CooldownSetting(key));
    return true;
}

void PlayWithFriendsManager::SetFriendCooldown(Id key, DateTime end) {
    cooldowns_[key] = end;
    Settings::Shared().SetText(CooldownSetting(key), GameUtils::DateTimeToDateStr(end));
}

void PlayWithFriendsManager::ForceCanInteractWithFriend(Id key) {
    cooldowns_.erase(key);
    Settings::Shared().Delete(CooldownSetting(key));
}

// --- Who is online

static void RefreshFooter() {
    if (FooterManager* footer = FooterManager::Instance()) footer->RequestUpdate();
}

static void ShowFriendStatus(const friend_info& info) {
    const UIRoot& root = *UIRoot::Instance();
    for (const UIScreen* list : {static_cast<const UIScreen*>(&root.PlayWithFriendsPage), &root.playWithFriendsPanel})
        if (list->IsActive()) list->Object()->Send("UpdateFriendStatus", info);
    UILeaderboardPopup* boards = root.leaderboardPopup.IsActive() ? root.leaderboardPopup.Get() : nullptr;
    if (boards && boards->CurrentLeaderboardCategory() == LeaderboardCategories::Friends)
        boards->UpdateFriendStatus(info);
}

void PlayWithFriendsManager::FriendOnline(const vazizo::friend_online& data, bool recentlyOnline) {
    const auto found = placeOfFriend_.find(data.user_id);
    if (found == placeOfFriend_.end()) return;
    friend_info& info = friendsList_[found->second];
    info.is_online = !recentlyOnline;
    SaveFriendRecentlyOnlineByPlayerPrefs(info);
    Settings::Shared().Save();
    ShowFriendStatus(info);

    if (!*GameManager::ReceiveFriendsOnlineStatusEnabled) return;
    if (std::ranges::count(friendsOnlineToNotify_, data.user_id, &vazizo::friend_online::user_id) == 0)
        friendsOnlineToNotify_.push_back(data);
    RefreshFooter();
}

void PlayWithFriendsManager::RemoveFriendsOnlineToNotifyList(Id userId) {
    std::erase_if(friendsOnlineToNotify_, [&](const vazizo::friend_online& event) { return event.user_id == userId; });
}

void PlayWithFriendsManager::UpdateFriendsOnlineNotifications() {
    if (friendsOnlineToNotify_.empty() || IsFriendsRequesting || TimeManager::time() - lastOnlinePass_ < 1) return;
    if (!social::MayTellWhoIsOnline()) return;
    lastOnlinePass_ = TimeManager::time();

    NotificationsManager& notices = *NotificationsManager::Instance();
    const auto next = std::ranges::find_if(friendsOnlineToNotify_,
                                           [&](const vazizo::friend_online& event) { return IsFriend(event.user_id); });
    if (NotificationsManager::Reason reason;
        next != friendsOnlineToNotify_.end() && notices.CanShowFriendOnline(reason)) {
        const friend_info& info = *GetFriend(next->user_id);
        friendsOnlineToNotify_.erase(next);
        notices.EnqueueNotification(std::make_shared<FirendOnlineNotifData>(info, 0, 2));
    }
    RefreshFooter();
}

static bool IsMatchAboutToEnd() {
    constexpr float kLastSeconds = 10;
    const GameplayManager* match = GameplayManager::Get();
    return match && match->IsGameStarted() && GameManager::Instance()->IsGameplayWithTime() &&
           TurnManager::Instance()->RemainingTime() < kLastSeconds;
}

bool PlayWithFriendsManager::CanShowPlayWithFriendsPanel() const {
    const UIRoot* root = UIRoot::Instance();
    if (!root || *UIRoot::AvoidChallenges || PlayerData::Instance()->loginData.offlineMode) return false;
    if (root->waitConnectionPanelGo.IsActive() || root->WaitingDownloadPopup.IsActive()) return false;
    const TutorialManager* lessons = TutorialManager::Get();
    if (lessons && (lessons->IsInState("ShootingRaceTutorial") || lessons->IsInState("GoalkeepingTutorial")))
        return false;
    const std::string page = UIManager::Get()->ActivePageName();
    if (page == "MatchMakingPage" || page == "LoginPage" || (page == "Career3DPage" && !UICareer3DPage::CanTap()))
        return false;
    return !IsMatchAboutToEnd() && !GameManager::Instance()->IsInCutScene;
}

// --- Who has been online

static constexpr double kRecentMinutes = 60;

static std::string LastSeenSetting(const friend_info& info) {
    return social::IdOf(info) + "_rec_online";
}

static double MinutesSince(DateTime date) {
    return (DateTime::Now() - date).TotalSeconds() / 60;
}

// Friends who were online lately, as the server reported when the session started; or nullptr.
static const std::vector<vazizo::friend_online>* RecentVisitors() {
    const auto& activity = ServerConnection::Instance()->FriendsActivityData;
    return activity ? &activity->friend_online_activity_data : nullptr;
}

void PlayWithFriendsManager::SaveFriendRecentlyOnlineByPlayerPrefs(const friend_info& info) {
    Settings::Shared().SetText(LastSeenSetting(info), GameUtils::DateTimeToDateStr(DateTime::Now()));
}

void PlayWithFriendsManager::SaveFriendsRecentlyOnlineByPlayerPrefs() {
    if (!RecentVisitors()) return;
    for (const vazizo::friend_online& visitor : *RecentVisitors()) {
        if (!IsFriend(visitor.user_id)) continue;
        SaveFriendRecentlyOnlineByPlayerPrefs(*GetFriend(visitor.user_id));
        Settings::Shared().Save();
    }
}

void PlayWithFriendsManager::DeleteFriendRecentlyOnlineByPlayerPrefs(const friend_info& info) {
    Settings::Shared().Delete(LastSeenSetting(info));
    Settings::Shared().Save();
}

bool PlayWithFriendsManager::GetFriendRecentlyOnlineDate(const friend_info& info, DateTime& date) const {
    const std::string stored = info.is_online ? "" : Settings::Shared().GetText(LastSeenSetting(info));
    if (stored.empty()) return false;
    if (GameUtils::TryParseStoredDateTime(stored, date) && MinutesSince(date) < kRecentMinutes) return true;
    DeleteFriendRecentlyOnlineByPlayerPrefs(info);
    return false;
}

bool PlayWithFriendsManager::IsFriendRecentlyOnlineByPlayerPrefs(const friend_info& info) const {
    DateTime date;
    return GetFriendRecentlyOnlineDate(info, date);
}

bool PlayWithFriendsManager::WasFriendRecentlyOnline(Id userId) const {
    const friend_info* info = GetFriend(userId);
    if (!RecentVisitors() || !info || info->is_online) return false;
    return std::ranges::count(*RecentVisitors(), userId, &vazizo::friend_online::user_id) > 0 ||
           IsFriendRecentlyOnlineByPlayerPrefs(*info);
}

bool PlayWithFriendsManager::CanShowRecentlyOnlineTime(DateTime date) const {
    constexpr double kLeastMinutes = 5;
    return MinutesSince(date) > kLeastMinutes;
}

double PlayWithFriendsManager::GetSortIdxForRecentlyOnlineSorting(const friend_info& info) const {
    if (!WasFriendRecentlyOnline(social::IdOf(info))) return 2 * kRecentMinutes;
    DateTime date;
    return GetFriendRecentlyOnlineDate(info, date) ? MinutesSince(date) : 0;
}

void PlayWithFriendsManager::CheckForFriendRecentlyOnlineNotif() {
    if (!CanShowFriendRecentlyOnlineNotice || !RecentVisitors()) return;
    std::vector<const friend_info*> online;
    for (const friend_info& info : friendsList_)
        if (info.is_online) online.push_back(&info);
    if (!online.empty())
        FriendOnline(social::OnlineEvent(*GameUtils::Random(online)), false);
    else if (!RecentVisitors()->empty())
        FriendOnline(RecentVisitors()->front(), true);
    CanShowFriendRecentlyOnlineNotice = false;
}
