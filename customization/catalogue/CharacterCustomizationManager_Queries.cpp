// Lists of items, for screens.
#include <algorithm>
#include <tuple>

#include "app/PlayerData.h"
#include "customization/catalogue/CharacterCustomizationManager.h"
#include "customization/Lists.h"

namespace {

struct ItemQuery {
    CharacterFilterFlag character;
    bool ownedByPlayer, sortByUIOrder, includeNotLoaded;

    CustomizationItems Select(CustomizationItems items) const {
        const PlayerData* player = PlayerData::Instance();
        std::erase_if(items, [&](const CustomizationItemData* item) {
            return !item->IsAvailableFor(character) || (!includeNotLoaded && !item->model) ||
                   (ownedByPlayer && !(player && player->OwnProduct(item->id)));
        });
        if (sortByUIOrder) CharacterCustomizationManager::SortDataForUI(items);
        return items;
    }
};

CustomizationItems OfRarity(CustomizationItems items, CustomizationItemRarity rarity) {
    std::erase_if(items, [&](const CustomizationItemData* item) { return item->rarity != rarity; });
    return items;
}

}  // namespace

CustomizationItems CharacterCustomizationManager::AllItems() const {
    CustomizationItems items;
    for (const auto& [id, item] : allCustomizationItems_) items.push_back(item);
    return items;
}

CustomizationItems CharacterCustomizationManager::GetFilteredItems(EquipmentUIGroups uiGroup) const {
    const CustomizationItemGroup* group = ValueAt(allCustomizationItemGroupsByTag_, uiGroup);
    return group ? group->itemsInThisGroup : CustomizationItems();
}

CustomizationItems CharacterCustomizationManager::GetFilteredItems(CharacterFilterFlag character, bool sortByUIOrder,
                                                                   bool includeNotLoaded) const {
    return ItemQuery{character, false, sortByUIOrder, includeNotLoaded}.Select(AllItems());
}

CustomizationItems CharacterCustomizationManager::GetFilteredItems(CharacterFilterFlag character,
                                                                   EquipmentUIGroups uiGroup, bool ownedByPlayer,
                                                                   bool sortByUIOrder, bool includeNotLoaded,
                                                                   std::string_view searchString) const {
    CustomizationItems items =
        ItemQuery{character, ownedByPlayer, sortByUIOrder, includeNotLoaded}.Select(GetFilteredItems(uiGroup));
    std::erase_if(items, [](const CustomizationItemData* item) { return !item->type; });
    FilterItemListBySearchString(items, searchString, false);
    return items;
}

CustomizationItems CharacterCustomizationManager::GetFilteredItems(CharacterFilterFlag character,
                                                                   CustomizationItemRarity rarity, bool ownedByPlayer,
                                                                   bool sortByUIOrder, bool includeNotLoaded) const {
    return ItemQuery{character, ownedByPlayer, sortByUIOrder, includeNotLoaded}.Select(OfRarity(AllItems(), rarity));
}

CustomizationItems CharacterCustomizationManager::GetFilteredItems(CharacterFilterFlag character,
                                                                   std::string_view typeTag,
                                                                   CustomizationItemRarity rarity, bool ownedByPlayer,
                                                                   bool sortByUIOrder, bool includeNotLoaded) const {
    const CustomizationItemType* type = GetCustomizationItemType(typeTag);
    if (!type) return {};
    return ItemQuery{character, ownedByPlayer, sortByUIOrder, includeNotLoaded}.Select(
        OfRarity(type->itemsWithThisType, rarity));
}

void CharacterCustomizationManager::SortDataForUI(CustomizationItems& dataList) {
    std::ranges::sort(dataList, std::greater(), [](const CustomizationItemData* item) {
        return std::tuple(item->alwaysOnTop, item->rarity, item->sortingOrderInUi, item->id);
    });
}

void CharacterCustomizationManager::FilterItemListBySearchString(CustomizationItems& list,
                                                                 std::string_view searchString, bool caseSensitive) {
    auto comparable = [&](std::string_view text) { return caseSensitive ? std::string(text) : engine::Lower(text); };
    const std::string wanted = comparable(engine::Trim(searchString));
    int number = 0;
    const bool isNumber = engine::Parse(wanted, number);
    std::erase_if(list, [&](const CustomizationItemData* item) {
        return isNumber ? !engine::ToText(item->id).starts_with(engine::ToText(number))
                        : comparable(item->tag).find(wanted) == std::string::npos;
    });
}
