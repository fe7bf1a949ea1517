#pragma once
#include <string>

// What a stage gives at these levels and attempts. Without a prizeId it never applies.
struct SpecialEventLoopPrizeConfigurationInformations {
    std::string rewardId;
    int fromLevel = 0, toLevel = 0;
    int fromAttempt = 0, toAttempt = 0;
    std::string prizeId;
    int coins = 0, cash = 0;
    int commonCards = 0, premiumCards = 0, vipCards = 0, randomCards = 0;
    int extraItemId = 0, extraItemQuantity = 0;
    std::string infoPopupTextId;

    std::string ToString() const;
};
