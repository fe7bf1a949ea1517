#include "economy/bags/BagRewardBadgeFilter.h"

#include "app/PlayerData.h"
#include "app/settings/GameSettings.h"
#include "customization/catalogue/CharacterCustomizationManager.h"
#include "customization/catalogue/CustomizationItemData.h"
#include "customization/types.h"

static const CustomizationItemData* CatalogueItemOf(int productId) {
    const auto* catalogue = CharacterCustomizationManager::Get();
    if (!catalogue || !PlayerData::ProductIsCustomizationItem(productId)) return nullptr;
    return catalogue->GetCustomizationItem(productId);
}

bool BagRewardBadgeFilter::IsEnabled() {
    return GameSettings::NoBadgesFromBags();
}

bool BagRewardBadgeFilter::ExcludeFemaleOnlyFromBags() {
    return !GameSettings::IncludeWomen();
}

bool BagRewardBadgeFilter::IsBadgeCustomizationItem(const CustomizationItemData* item) {
    return item && item->group && item->group->group == EquipmentUIGroups::badges;
}

bool BagRewardBadgeFilter::IsFemaleOnlyCustomizationItem(const CustomizationItemData* item) {
    using enum CharacterFilterFlag;
    return item && (item->availableForCharacters & Male) == None && (item->availableForCharacters & Female) != None;
}

bool BagRewardBadgeFilter::ShouldExcludeCustomizationItemFromBagPool(const CustomizationItemData* item) {
    return !item || (IsEnabled() && IsBadgeCustomizationItem(item)) ||
           (ExcludeFemaleOnlyFromBags() && IsFemaleOnlyCustomizationItem(item));
}

bool BagRewardBadgeFilter::IsBadgeProductId(int productId) {
    return IsBadgeCustomizationItem(CatalogueItemOf(productId));
}

bool BagRewardBadgeFilter::IsFemaleOnlyProductId(int productId) {
    return IsFemaleOnlyCustomizationItem(CatalogueItemOf(productId));
}

bool BagRewardBadgeFilter::ShouldExcludeBagProduct(int productId, int duplicateId) {
    auto isExcluded = [](int id) {
        return (IsEnabled() && IsBadgeProductId(id)) || (ExcludeFemaleOnlyFromBags() && IsFemaleOnlyProductId(id));
    };
    return isExcluded(productId) || (duplicateId > 0 && isExcluded(duplicateId));
}

std::vector<int> BagRewardBadgeFilter::FilterProductPool(std::vector<int> pool) {
    std::erase_if(pool, [](int id) { return ShouldExcludeBagProduct(id, 0); });
    return pool;
}

std::vector<BagsProduct> BagRewardBadgeFilter::FilterBagsProducts(std::vector<BagsProduct> cards) {
    std::erase_if(cards, ShouldExcludeBagsProduct);
    return cards;
}
