#pragma once
// The catalogue's records. They live as long as the catalogue, but are out of date once it has been built again.
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "customization/types.h"
#include "engine/base/OrderedMap.h"
#include "engine/scene/Ref.h"

class CharacterCustomizationModelExtra1SO;
class CharacterCustomizationModelSO;
struct CustomizationItemData;

// How items of a kind combine, and how often bots wear one. Unknown ids leave nullptr in its lists.
struct CustomizationItemType {
    int id = 0;
    std::string typeTag;
    CustomizationItemTypeComboCriteria comboCriteria = CustomizationItemTypeComboCriteria::Additive;
    CustomizationItems neededItems, excludedItems;
    std::vector<const CustomizationItemType*> excludedTypes;
    const CustomizationItemData* unequipFallback = nullptr;  // worn when nothing else of the type is
    float botEquipChance = 0;
    engine::OrderedMap<int, float> botEquipChanceByLevel;  // by the id of a CustomizationBotConfiguration
    float botFullRandomChance = 0;                         // the chance that a bot ignores style in its choice
    engine::OrderedMap<int, float> chanceTempChanges;      // added to the chances of other types, once a bot wears this
    CustomizationItems itemsWithThisType;

    bool Excludes(const CustomizationItemType* other) const;
};

// A tab of the customize page.
struct CustomizationItemGroup {
    int id = 0;
    std::string groupTag;
    EquipmentUIGroups group = EquipmentUIGroups::skins;
    std::string categoryTag;
    EquipmentUICategories category = EquipmentUICategories::style;
    const CustomizationItemData* defaultItem = nullptr;
    CustomizationItems itemsInThisGroup;
};

struct CustomizationItemData {
    int id = 0;  // also its product id
    const CustomizationItemType* type = nullptr;
    const CustomizationItemGroup* group = nullptr;
    std::string tag;
    CustomizationItemRarity rarity = CustomizationItemRarity::common;
    // Worn instead when this item can't be shown, by kind of character.
    std::vector<std::pair<CharacterFilterFlag, const CustomizationItemData*>> defaultItems;
    CharacterFilterFlag availableForCharacters = CharacterFilterFlag::None;
    bool alwaysOnTop = false;
    int sortingOrderInUi = 0;
    float botEquipChanceMultiplier = 1;
    int minClientVersion = 0, maxClientVersion = 0;  // a maximum below 1 means no maximum
    std::string package;                             // of its model; empty or "none": built in
    bool foundInBags = false;
    bool ownedByDefault = false;
    bool modelInCache = false;  // on this device, loaded or not
    engine::Ref<CharacterCustomizationModelSO> model;
    engine::Ref<CharacterCustomizationModelExtra1SO> extra1;
    std::vector<std::string> associationTags;  // style tags: bots prefer items that share some
    bool unavailableIfOfficialKitEquipped = false;
    std::string officialKitTag;

    bool IsAvailableFor(CharacterFilterFlag character) const { return Overlap(availableForCharacters, character); }
    std::string ToString() const;  // "600(shirt_red)"

    bool HasOfficialKit() const { return !officialKitTag.empty(); }
    int GetOfficialKitHash() const;  // -1 without a kit
    bool IsOfOfficialKit(int officialKitHash) const { return officialKitHash == GetOfficialKitHash(); }

    // From one id for all characters, or from pairs like "ManStriker:17,Female:18".
    void ConfigureDefaultItems(std::string_view defaultItemsCfg,
                               const engine::OrderedMap<int, CustomizationItemData*>& allCustomizationItems);
    const CustomizationItemData* GetDefaultItem() const;  // the one for all characters
    const CustomizationItemData* GetDefaultItem(CharacterFilterFlag characterFilter) const;

    void BuildAssociationTagsHashesList() const;
    const std::vector<int>& GetAssociationTagHashes() const;
    int GetScore(const std::vector<int>& tagHashes) const;  // how many of its tags are among these
    int GetLastScore() const { return tagHashesLastScore_; }
    void AddTagHashes(std::vector<int>& tagHashes) const;  // adds those that aren't in the list yet

private:
    mutable std::vector<int> associationTagHashes_;
    mutable int tagHashesLastScore_ = 0;
    mutable int officialKitHash_ = -1;
};
