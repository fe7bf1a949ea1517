#pragma once
// What the categories of bags have in common.
#include "economy/types.h"

constexpr bool IsTimedBag(BagCategory category) {
    return category >= BagCategory::timedCommon;
}
// The bag of an offer is the shop's bag of the same rank.
constexpr BagCategory WithoutPromo(BagCategory category) {
    if (category < BagCategory::commonPromo || category > BagCategory::vipPromo) return category;
    return static_cast<BagCategory>(static_cast<int>(category) - static_cast<int>(BagCategory::commonPromo));
}
