#pragma once
#include <string>

// A new player's bonus, for the levels from minLevel to maxLevel.
struct WelcomeBonusData {
    int id = 0;
    int prizeAmount = 0;
    std::string prizeType;  // "cash", or anything else for coins
    float cooldown = 0;     // seconds
    int minLevel = 0;
    int maxLevel = 1;
};
