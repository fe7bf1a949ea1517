#pragma once
#include <vector>

#include "economy/types.h"

// The bonus for a category of balls. It depends on the sum of their levels.
struct BallCategoryBonus {
    BallCategory category = BallCategory::common;
    float step = 1;
    float maxValue = 0;
    BallBonusType prize = BallBonusType::none;
    std::vector<float> levels;  // thresholds of that sum, ascending
    std::vector<float> values;  // bonus per level up to the threshold of the same index; the last is for levels above
};
