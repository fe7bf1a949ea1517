#pragma once
// Turns the configuration's tables of stage prizes into rewards.
#include <string>

#include "events/SpecialEventReward.h"

class SpecialEventLoopPrizeParser {
public:
    static constexpr int kDefaultLevel = 10;  // replaces a level below 1

    // Uses the table's first row that matches. Without one, the prize is empty.
    static SpecialEventPrize GetPrizeFromConfiguration(const std::string& rewardId, int attemptCounter,
                                                       int playerLevel);
};
