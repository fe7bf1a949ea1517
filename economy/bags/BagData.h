#pragma once
#include <string>

#include "economy/types.h"

// A kind of bag of item cards.
struct BagData {
    using BagCategory = ::BagCategory;

    int id = 0;  // its product id
    std::string tag;
    BagCategory category = BagCategory::common;
    int ItemNumber = 0;    // cards in the bag
    int premiumCards = 0;  // how many of them are guaranteed to be premium
    int vipCards = 0;      // how many are guaranteed to be VIP
};
