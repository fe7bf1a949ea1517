#pragma once
// What the categories of bags have in common.
#include <string_view>

#include "economy/types.h"

constexpr bool IsTimedBag(BagCategory category) {
    return category >= BagCategory::timedCommon;
}
// The bag that a prize for videos names, like "premium_bag".
constexpr BagCategory VideoBagOf(std::string_view prizeType) {
    return prizeType.find("premium") != prizeType.npos ? BagCategory::timedPremium
           : prizeType.find("vip") != prizeType.npos   ? BagCategory::timedVip
                                                       : BagCategory::timedCommon;
}
// The bag of an offer is the shop's bag of the same rank.
constexpr BagCategory WithoutPromo(BagCategory category) {
    if (category < BagCategory::commonPromo || category > BagCategory::vipPromo) return category;
    return static_cast<BagCategory>(static_cast<int>(category) - static_cast<int>(BagCategory::commonPromo));
}
