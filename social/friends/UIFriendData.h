#pragma once
#include <optional>

#include "protocol/friend_info.h"
#include "services/platform/FacebookManager.h"

// An entry of a list of friends. Exactly one of the three members is set.
struct UIFriendData {
    std::optional<vazizo::friend_info> friendInfo = {};
    std::optional<FacebookUser> facebookUser = {};  // somebody who doesn't play yet
    bool isFbSpamInvite = false;                    // a prompt to invite more people
};
