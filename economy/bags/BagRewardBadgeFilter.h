#pragma once
// What the build's settings keep out of bags: badges, and items for women alone.
#include <vector>

#include "economy/bags/BagsProduct.h"

struct CustomizationItemData;

class BagRewardBadgeFilter {
public:
    static bool IsEnabled();  // for badges
    static bool ExcludeFemaleOnlyFromBags();
    static bool HasActiveExclusionFilters() { return IsEnabled() || ExcludeFemaleOnlyFromBags(); }

    static bool IsBadgeCustomizationItem(const CustomizationItemData* item);
    static bool IsFemaleOnlyCustomizationItem(const CustomizationItemData* item);
    static bool ShouldExcludeCustomizationItemFromBagPool(const CustomizationItemData* item);  // also none at all

    static bool IsBadgeProductId(int productId);
    static bool IsFemaleOnlyProductId(int productId);
    static bool ShouldExcludeBagProduct(int productId, int duplicateId);
    static bool ShouldExcludeBagsProduct(const BagsProduct& card) {
        return ShouldExcludeBagProduct(card.id, card.duplicateId);
    }

    static std::vector<int> FilterProductPool(std::vector<int> pool);
    static std::vector<BagsProduct> FilterBagsProducts(std::vector<BagsProduct> cards);
};
