#pragma once
// A friend, as a copy of what the friends' manager knows of him.
#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "engine/scene/Routine.h"
#include "protocol/forward.h"
#include "social/gifts/CoreUserDetails.h"

struct FriendStatusDetails {
    std::string FacebookId;
    bool IsInSameDataCenter = false;  // he has an id on our server
    bool IsChallengable = false;
    bool IsOnline = false;

    FriendStatusDetails Clone() const { return *this; }
};

struct FriendData {
    CoreUserDetails CoreDetails;
    FriendStatusDetails StatusDetails;
    int Level = 0;
    uint64_t TotalWinnings = 0;

    explicit FriendData(const vazizo::friend_info& info);
    static FriendStatusDetails FriendInfoToStatusDetails(const vazizo::friend_info& info);

    // There is nobody until the list of friends has arrived.
    static std::optional<FriendData> GetFriendById(const std::string& userId);
    static std::vector<FriendData> GetAllFriends();
    static int GetAllFriendsCount();

    FriendData Clone() const { return *this; }
    std::string ToString() const;
};

namespace gifts {
bool FriendsAreAwaited();          // their list, or their requests on the social network
engine::Routine WaitForFriends();  // for five seconds at most
}  // namespace gifts
