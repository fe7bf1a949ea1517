#pragma once
#include <vector>

#include "economy/bags/BagsProduct.h"
#include "economy/types.h"

// A bag won at the wheel, with a video, a lucky shot or in the shop.
struct SpinAndWinBagReward {
    BagCategory bagCategory = BagCategory::common;
    bool IsTimed = false;               // it goes into a slot instead of being opened now
    std::vector<BagsProduct> products;  // with their money held
};
