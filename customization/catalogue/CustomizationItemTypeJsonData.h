#pragma once
#include <optional>
#include <string>
#include <vector>

#include "customization/types.h"

// How items of a type combine with others, as configured.
struct CustomizationItemTypeJsonData {
    int id = 0;
    std::string typeTag;
    CustomizationItemTypeComboCriteria comboCriteria = CustomizationItemTypeComboCriteria::Additive;
    std::vector<int> neededItemsIds, excludedItemsIds, excludedTypesIds;
    int unequipFallback = -1;  // the item worn when nothing else of the type is; negative: none
    std::string botEquipChance;
    std::string chanceTempChanges;
    float botFullRandomChance = 0.4f;
};

// A group of items on the customize page, as configured.
struct CustomizationItemGroupJsonData {
    int id = 0;
    std::string groupTag;
    std::string categoryTag;
    std::optional<int> defaultItemId;
};
