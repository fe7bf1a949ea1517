#pragma once
#include <vector>

#include "economy/bags/BagsProduct.h"
#include "economy/types.h"

// A bag won at the wheel, with a video, a lucky shot or in the shop.
struct SpinAndWinBagReward {
    BagCategory bagCategory = BagCategory::common;
    bool IsTimed = false;               // its cards are known; otherwise the server is asked for them
    std::vector<BagsProduct> products;  // with their money held

    // All that is in it is the player's at once.
    static SpinAndWinBagReward WithCards(BagCategory category, const std::vector<vazizo::item_won>& items);
};
