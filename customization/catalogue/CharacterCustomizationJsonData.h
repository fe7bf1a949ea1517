#pragma once
#include <string>

#include "customization/types.h"

// An item that characters can wear, as configured.
struct CharacterCustomizationJsonData {
    int id = 0;  // also its product id
    int typeId = 0;
    int groupId = 0;
    std::string tag;
    CustomizationItemRarity rarity = CustomizationItemRarity::common;
    std::string defaultItemIdConfiguration;  // what is worn instead when it can't be shown
    CharacterFilterFlag availableForCharacters = CharacterFilterFlag::None;
    int characterMask = 0;  // the same, as a number
    bool alwaysOnTop = false;
    int sortingOrderInUi = 0;
    float botEquipChanceMultiplier = 1;
    int minClientVersion = 0;
    int maxClientVersion = 0;
    std::string package;  // the content package of its model; empty or "none": built in
    bool foundInBags = false;
    bool ownedByDefault = false;
    bool unavailableIfOfficialKitEquipped = false;
    std::string officialKitTag;
    std::string associationTagsString;  // style tags, joined by ","

    std::string TagToLower() const { return engine::Lower(tag); }  // the name of its model

    // Everything but id and tag.
    void CopyFromTemplate(const CharacterCustomizationJsonData& other) {
        int ownId = id;
        std::string ownTag = std::move(tag);
        *this = other;
        id = ownId;
        tag = std::move(ownTag);
    }
};
