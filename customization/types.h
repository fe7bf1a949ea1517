#pragma once
// The customization's enumerations, which others need by name.
#include "engine/base/EnumNames.h"

enum class CustomizationItemRarity { common, premium, vip };
enum class CustomizationItemTypeComboCriteria { Additive, Exclusive, Single, Multiple };

// Where the locker room shows an item.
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
