#pragma once
// The player's friends, and matches against them.
#include <string>
#include <vector>

#include "engine/scene/Component.h"
#include "engine/scene/DateTime.h"
#include "protocol/friend_info.h"
#include "protocol/Record.h"

class PlayWithFriendsManager : public engine::Component {
public:
    static PlayWithFriendsManager* Instance();
    void OnConfigDataParsed();

    bool ChallengeActive = false;  // the match is against a friend

    int GetFriendsOnlineNumber() const;  // -1: not known yet
    bool IsFriend(const std::string& userId) const;
    const vazizo::friend_info* GetFriend(const std::string& id) const;  // by either of his ids, or none
    bool WasFriendRecentlyOnline(const std::string& userId) const;
    const std::vector<vazizo::friend_info>& GetFriendsList() const;
    void SetFriendCooldown(const std::string& friendId, engine::DateTime end);
    void SendMatchWithFriendsRequest(const std::string& opponentId, int tierId);

    void SendFriendsRequest();
    void FriendsResponseReceived(const std::vector<vazizo::friend_info>& friends);
    void ClearFriendsList();
    void ResetPlayWithFriendsData();
    void FriendOnline(const vazizo::friend_online& data, bool recentlyOnline);
    void CheckForFriendRecentlyOnlineNotif();
    void SaveFriendsRecentlyOnlineByPlayerPrefs();

    vazizo::Nested<vazizo::match_request> currentFriendRequestData;  // of the challenge
    void PlayWithFriendReceived(const vazizo::match_request& request);
    void PlayWithFriendReceived(const vazizo::friend_challenge& challenge);
    void DeclineInviteFromFriend(const vazizo::match_request* request);
    void DeclineInviteReceived(const vazizo::match_request_declined& data);
    void CheckIfMatchedForChallenge(const std::string& oppId);
    void OnMatchAcceptedOrDeclined();
    bool IsCurrentOpponent(const std::string& userId) const;
    bool IsFriendsRequesting = false;
    bool IsAskingForPendingApprequests = false;
    std::vector<vazizo::friend_info> invitableList;
    bool CanInteractWithFriend(const std::string& friendId) const;
    void OnConnectionLost();
    void RemoveAllFriendOnlineNotices();
};
