#pragma once
// The player's friends as the server reports them, the people whom he could invite, and matches against friends.
// social/README.md lists the steps of a challenge; their code is in PlayWithFriendsManager_Challenges.cpp.
#include <deque>
#include <functional>
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "core/Manager.h"
#include "engine/scene/DateTime.h"
#include "engine/scene/Routine.h"
#include "protocol/friend_info.h"
#include "protocol/friend_online.h"
#include "protocol/request_match.h"
#include "services/platform/FacebookManager.h"
#include "social/friends/FriendsChallengesRequestData.h"

class PlayWithFriendsManager : public Manager<PlayWithFriendsManager> {
public:
    using FriendsChallengesRequestData = ::FriendsChallengesRequestData;
    using Challenge = std::shared_ptr<FriendsChallengesRequestData>;
    using Id = const std::string&;
    using Ids = std::vector<std::string>;
    using Invited = std::function<void(bool success, const Ids& ids)>;

    static PlayWithFriendsManager* Instance() { return Get(); }
    void OnConfigDataParsed() {}
    void ResetPlayWithFriendsData();  // when another player logs in
    void OnFrame() override;

    // ==== The friends

    bool IsFriendsRequesting = true;  // their list is awaited; a guest never gets one
    bool IsAskingForPendingApprequests = true;

    void SendFriendsRequest();
    void FriendsResponseReceived(const std::vector<vazizo::friend_info>& friends);
    void ClearFriendsList();
    void PendingRequestsSuccess(const Ids& appRequests);

    const std::vector<vazizo::friend_info>& GetFriendsList() const { return friendsList_; }
    bool IsFriend(Id userId) const { return GetFriend(userId) != nullptr; }
    const vazizo::friend_info* GetFriend(Id userId) const;  // or nullptr; by facebook_id if he has no user id
    std::string GetFbIdFromUserId(Id userId) const;         // these two return an empty id for a stranger
    std::string GetUserIdFromFbId(Id facebookId) const;
    int GetFriendsOnlineNumber() const;  // -1: not known yet

    // ==== Invitations

    const std::vector<FacebookUser>& GetInvitableList() const { return invitableList_; }
    bool GetInvitable(Id id, FacebookUser& user) const;
    const Ids& GetFbIdsSpamInviteSent() const { return fbIdsSpamInviteSent_; }  // of the last random invitation

    void SendInviteRequest(const Ids& ids, Invited callback);
    void SendInviteRequest(Id id, Invited callback) { SendInviteRequest(Ids{id}, std::move(callback)); }
    void InviteFriendsByNativeSelector(Invited callback = {});
    void SendRandomInviteRequest(Invited callback);  // to 50 at most

    // ==== Cooldowns. The key is the friend's user id for challenges, and the person's name for invitations

    bool CanInteractWithFriend(Id key) const;
    void SetFriendCooldown(Id key, engine::DateTime end);  // local time; the caller saves the settings
    void ForceCanInteractWithFriend(Id key);

    // ==== Who is online, or has been within the hour

    bool CanShowFriendRecentlyOnlineNotice = true;  // once a session; not after a challenge or a push message

    void FriendOnline(const vazizo::friend_online& data, bool recentlyOnline);
    void CheckForFriendRecentlyOnlineNotif();
    bool WasFriendRecentlyOnline(Id userId) const;
    bool GetFriendRecentlyOnlineDate(const vazizo::friend_info& info, engine::DateTime& date) const;
    bool IsFriendRecentlyOnlineByPlayerPrefs(const vazizo::friend_info& info) const;
    bool CanShowRecentlyOnlineTime(engine::DateTime date) const;
    double GetSortIdxForRecentlyOnlineSorting(const vazizo::friend_info& info) const;  // minutes
    static void SaveFriendRecentlyOnlineByPlayerPrefs(const vazizo::friend_info& info);
    void SaveFriendsRecentlyOnlineByPlayerPrefs();
    static void DeleteFriendRecentlyOnlineByPlayerPrefs(const vazizo::friend_info& info);

    bool CanShowPlayWithFriendsPanel() const;  // whether any notice about a friend may show now
    void RemoveAllFriendOnlineNotices() { friendsOnlineToNotify_.clear(); }
    void RemoveFriendsOnlineToNotifyList(Id userId);
    void PostponeFriendOnlineNotice(const vazizo::friend_online& data) { friendsOnlineToNotify_.push_front(data); }

    // ==== Challenges

    static constexpr double timeoutInSeconds = 60;  // how long a challenge can be answered
    static constexpr double MAX_REPLY_TIMEOUT = 10;

    bool ChallengeActive = false;  // from the answer to the end of the match

    void SendMatchWithFriendsRequest(Id opponentId, int tierId);
    // The player's own challenge that `request` answers, or nullptr.
    const vazizo::request_match* GetRequestDone(const vazizo::match_request& request) const;
    void PlayWithFriendReceived(const vazizo::match_request& request);
    void PlayWithFriendReceived(const vazizo::friend_challenge& challenge);  // sent before the session: no notice
    void DeclineInviteReceived(const vazizo::match_request_declined& data);

    void AcceptInviteFromFriend(const vazizo::match_request& request);
    void DeclineInviteFromFriend(const vazizo::match_request* request);  // nullptr: the one that was accepted
    void PostponeRequest(Challenge challenge) { challenges_.push_front(std::move(challenge)); }
    void OnChallengeRequestPostponedFromIngame() { challengeRequestPostponedFromIngame_ = true; }

    const vazizo::Nested<vazizo::match_request>& CurrentRequestData() const { return currentRequest_; }
    bool IsCurrentOpponent(Id userId) const { return currentRequest_ && currentRequest_->opponent_id == userId; }
    void CheckIfMatchedForChallenge(Id opponentId);
    void OnBackFromMatchMaking();
    void OnMatchAcceptedOrDeclined() { matchingWait_.Stop(); }
    void OnConnectionLost();

private:
    void IndexFriends();
    void AskForAppRequests();
    void ConsumePushNotification();
    void UpdateFriendsOnlineNotifications();

    Challenge NewChallenge(const vazizo::match_request& request);
    void ForgetChallengesFrom(Id opponentId);
    void UpdateChallengesRequests();
    engine::Routine WaitStageThenReply(vazizo::match_request request);
    void SendReply(const vazizo::match_request& request);
    engine::Routine QuitFromMatchMaking(float timeout);

    std::vector<vazizo::friend_info> friendsList_;
    std::map<std::string, size_t> placeOfFriend_;
    bool hasFriendsList_ = false;
    std::vector<FacebookUser> invitableList_;
    Ids fbIdsSpamInviteSent_;
    mutable std::map<std::string, engine::DateTime> cooldowns_;  // a cache of the stored ones

    std::deque<vazizo::friend_online> friendsOnlineToNotify_;
    std::deque<Challenge> challenges_;                     // waiting for a notice, or postponed
    double lastChallengePass_ = -1, lastOnlinePass_ = -1;  // game time
    bool challengeRequestPostponedFromIngame_ = false;

    std::vector<vazizo::request_match> requestsSent_;  // challenges that wait for an answer
    vazizo::Nested<vazizo::match_request> currentRequest_;
    std::string acceptedOpponentId_;
    double backFromMatchMakingTime_ = -1;
    engine::RoutineHandle stageWait_, matchingWait_;
};
