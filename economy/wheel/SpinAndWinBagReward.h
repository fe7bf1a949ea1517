#pragma once
#include <vector>

#include "economy/bags/BagsProduct.h"
#include "economy/types.h"

// A bag that the wheel has given. A timed one is opened at once, and has its cards here.
struct SpinAndWinBagReward {
    BagCategory bagCategory = BagCategory::common;
    bool IsTimed = false;
    std::vector<BagsProduct> products;
};
