#pragma once
#include <string>

#include "economy/types.h"

// A kind of bag of item cards.
struct BagData {
    using BagCategory = ::BagCategory;

    int id = 0;  // its product id
    std::string tag;
    BagCategory category = BagCategory::common;
    int ItemNumber = 0;  // cards in the bag, of which these are sure to be:
    int premiumCards = 0;
    int vipCards = 0;
};
