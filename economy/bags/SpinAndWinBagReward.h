#pragma once
#include <vector>

#include "economy/bags/BagsProduct.h"
#include "economy/types.h"

// A bag won at the wheel, with a video, a lucky shot or in the shop.
struct SpinAndWinBagReward {
    BagCategory bagCategory = BagCategory::common;
    bool IsTimed = false;               // its cards are known; otherwise the server is asked for them
    std::vector<BagsProduct> products;  // their money isn't in the shown balance yet

    // Also adds the cards to the player's data at once.
    static SpinAndWinBagReward WithCards(BagCategory category, const std::vector<vazizo::item_won>& items);
};
