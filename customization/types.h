#pragma once
// Small types of the customization. They are here so that headers needn't include a whole class for them. Some classes
// have aliases, such as CharacterCustomizationModelSO::EquipmentUIGroups.
#include <string_view>
#include <vector>

#include "core/collections/Tuple.h"
#include "engine/base/EnumNames.h"
#include "engine/base/Hash.h"

struct CustomizationItemData;
struct CustomizationItemType;
using CustomizationItems = std::vector<const CustomizationItemData*>;
using CustomizationFallbacks = std::vector<Vosk::Core::Tuple<int, int>>;  // type id, id of the item to put back on

// The hash of a kit's name or of a style tag. Never 0 or -1, which mean "none".
constexpr int CustomizationHash(std::string_view name) {
    const int hash = engine::Hash32(name);
    return hash == 0 || hash == -1 ? 1 : hash;
}

// False for built-in items and balls: their package is empty or "none".
inline bool NamesPackage(std::string_view package) {
    return !package.empty() && !engine::SameIgnoringCase(package, "none");
}

enum class CustomizationItemRarity { common, premium, vip };
enum class CustomizationItemTypeComboCriteria { Additive, Exclusive, Single, Multiple };

// The categories and the tabs under which the customize page shows an item.
enum class EquipmentUICategories { style, outfit, addon };
enum class EquipmentUIGroups { skins, hairs, beards, shirts, trousers, shoes, socks, gloves, tattoos, misc, badges };

// Kinds of characters, as a set of bits.
enum class CharacterFilterFlag {
    None = 0,
    ManStriker = 1,
    ManGoalkeeper = 2,
    Male = 3,
    WomanStriker = 4,
    Striker = 5,
    WomanGoalkeeper = 8,
    Goalkeeper = 10,
    Female = 12,
    All = 15
};
constexpr CharacterFilterFlag operator|(CharacterFilterFlag a, CharacterFilterFlag b) {
    return static_cast<CharacterFilterFlag>(static_cast<int>(a) | static_cast<int>(b));
}
constexpr CharacterFilterFlag operator&(CharacterFilterFlag a, CharacterFilterFlag b) {
    return static_cast<CharacterFilterFlag>(static_cast<int>(a) & static_cast<int>(b));
}
constexpr bool Overlap(CharacterFilterFlag a, CharacterFilterFlag b) {
    return (a & b) != CharacterFilterFlag::None;
}

template <>
struct engine::EnumNames<EquipmentUICategories> {
    using Category = EquipmentUICategories;
    static constexpr EnumName<Category> names[] = {
        {"style", Category::style}, {"outfit", Category::outfit}, {"addon", Category::addon}};
};
template <>
struct engine::EnumNames<EquipmentUIGroups> {
    using Group = EquipmentUIGroups;
    static constexpr EnumName<Group> names[] = {
        {"skins", Group::skins},       {"hairs", Group::hairs}, {"beards", Group::beards}, {"shirts", Group::shirts},
        {"trousers", Group::trousers}, {"shoes", Group::shoes}, {"socks", Group::socks},   {"gloves", Group::gloves},
        {"tattoos", Group::tattoos},   {"misc", Group::misc},   {"badges", Group::badges}};
};
template <>
struct engine::EnumNames<CustomizationItemRarity> {
    using Rarity = CustomizationItemRarity;
    static constexpr EnumName<Rarity> names[] = {
        {"common", Rarity::common}, {"premium", Rarity::premium}, {"vip", Rarity::vip}};
};
template <>
struct engine::EnumNames<CustomizationItemTypeComboCriteria> {
    using Criteria = CustomizationItemTypeComboCriteria;
    static constexpr EnumName<Criteria> names[] = {{"Additive", Criteria::Additive},
                                                   {"Exclusive", Criteria::Exclusive},
                                                   {"Single", Criteria::Single},
                                                   {"Multiple", Criteria::Multiple}};
};
template <>
struct engine::EnumNames<CharacterFilterFlag> {
    using Flag = CharacterFilterFlag;
    static constexpr EnumName<Flag> names[] = {
        {"None", Flag::None},
        {"ManStriker", Flag::ManStriker},
        {"ManGoalkeeper", Flag::ManGoalkeeper},
        {"Male", Flag::Male},
        {"WomanStriker", Flag::WomanStriker},
        {"Striker", Flag::Striker},
        {"WomanGoalkeeper", Flag::WomanGoalkeeper},
        {"Goalkeeper", Flag::Goalkeeper},
        {"Female", Flag::Female},
        {"All", Flag::All},
    };
};
