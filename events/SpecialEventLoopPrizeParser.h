#pragma once
// Turns the configuration's tables of stage prizes into rewards.
#include <string>

#include "events/SpecialEventReward.h"

class SpecialEventLoopPrizeParser {
public:
    static constexpr int kDefaultLevel = 10;  // stands for a level below 1

    // Of the table's first row that fits.
    static SpecialEventPrize GetPrizeFromConfiguration(const std::string& rewardId, int attemptCounter,
                                                       int playerLevel);
};
