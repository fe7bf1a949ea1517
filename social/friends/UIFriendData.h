#pragma once
#include <optional>

#include "protocol/friend_info.h"
#include "services/platform/FacebookManager.h"

// An entry of a list of friends; one of the three.
struct UIFriendData {
    std::optional<vazizo::friend_info> friendInfo = {};
    std::optional<FacebookUser> facebookUser = {};  // who doesn't play yet
    bool isFbSpamInvite = false;                    // a call to invite more
};
