#pragma once
#include <vector>

#include "economy/types.h"

// What the summed levels of all balls of a category give.
struct BallCategoryBonus {
    BallCategory category = BallCategory::common;
    float step = 1;
    float maxValue = 0;
    BallBonusType prize = BallBonusType::none;
    std::vector<float> levels;  // thresholds of the summed levels
    std::vector<float> values;  // the bonus for each level within a threshold's step
};
