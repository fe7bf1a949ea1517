#pragma once
// Helpers for the categories of bags.
#include <string_view>

#include "economy/types.h"

constexpr bool IsTimedBag(BagCategory category) {
    return category >= BagCategory::timedCommon;
}
// Finds the category in the type of a video's prize, like "premium_bag".
constexpr BagCategory VideoBagOf(std::string_view prizeType) {
    return prizeType.find("premium") != prizeType.npos ? BagCategory::timedPremium
           : prizeType.find("vip") != prizeType.npos   ? BagCategory::timedVip
                                                       : BagCategory::timedCommon;
}
// Turns the category of a promotion into the shop's category, like premiumPromo into premium.
constexpr BagCategory WithoutPromo(BagCategory category) {
    if (category < BagCategory::commonPromo || category > BagCategory::vipPromo) return category;
    return static_cast<BagCategory>(static_cast<int>(category) - static_cast<int>(BagCategory::commonPromo));
}
