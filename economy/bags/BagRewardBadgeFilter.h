#pragma once
// Keeps badges, and items for women only, out of bags if the build's settings say so.
#include <vector>

#include "economy/bags/BagsProduct.h"

struct CustomizationItemData;

class BagRewardBadgeFilter {
public:
    static bool IsEnabled();  // whether badges are kept out
    static bool ExcludeFemaleOnlyFromBags();
    static bool HasActiveExclusionFilters() { return IsEnabled() || ExcludeFemaleOnlyFromBags(); }

    static bool IsBadgeCustomizationItem(const CustomizationItemData* item);
    static bool IsFemaleOnlyCustomizationItem(const CustomizationItemData* item);
    static bool ShouldExcludeCustomizationItemFromBagPool(const CustomizationItemData* item);  // also true for nullptr

    static bool IsBadgeProductId(int productId);
    static bool IsFemaleOnlyProductId(int productId);
    static bool ShouldExcludeBagProduct(int productId, int duplicateId);
    static bool ShouldExcludeBagsProduct(const BagsProduct& card) {
        return ShouldExcludeBagProduct(card.id, card.duplicateId);
    }

    static std::vector<int> FilterProductPool(std::vector<int> pool);
    static std::vector<BagsProduct> FilterBagsProducts(std::vector<BagsProduct> cards);
};
