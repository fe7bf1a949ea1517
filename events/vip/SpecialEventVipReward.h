#pragma once
// A prize of an event's VIP track.
#include <string>

#include "events/SpecialEventReward.h"

struct SpecialEventVipReward : SpecialEventReward {
    bool canBeClaimed = false;  // the player has earned it, and only lacks the pass
    int eventId = 0;

    std::string ToString() const {
        return SpecialEventReward::ToString() + " can be claimed:" + (canBeClaimed ? "True" : "False");
    }
};
