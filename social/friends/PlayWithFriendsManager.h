#pragma once
// The player's friends, and matches against them.
#include <string>

#include "engine/scene/Component.h"
#include "engine/scene/DateTime.h"
#include "protocol/friend_info.h"

class PlayWithFriendsManager : public engine::Component {
public:
    static PlayWithFriendsManager* Instance();

    bool ChallengeActive = false;  // the match is against a friend

    int GetFriendsOnlineNumber() const;  // -1: not known yet
    bool IsFriend(const std::string& userId) const;
    const std::vector<vazizo::friend_info>& GetFriendsList() const;
    void SetFriendCooldown(const std::string& friendId, engine::DateTime end);
    void SendMatchWithFriendsRequest(const std::string& opponentId, int tierId);
};
