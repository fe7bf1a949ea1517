#pragma once
#include <string>
#include <vector>

#include "customization/types.h"

// How a bot, or a new player, is dressed at random.
struct CustomizationBotConfiguration {
    struct StringPercentage {
        float percentage = 0;
        std::string value;  // slot ids, joined by ","
    };

    int id = 0;
    int fromLevel = 0;
    int toLevel = 0;  // the first level that it no longer covers; 0: no end
    CharacterFilterFlag characterMask = CharacterFilterFlag::None;
    bool usePlayerActiveSlots = false;
    std::vector<StringPercentage> activeSlotsPercentages;
    float premiumPercentage = 0, vipPercentage = 0;
    float premiumBallPercentage = 0, vipBallPercentage = 0;
    bool useOnlyDefaults = false;
    float officialKitChance = 0;                  // 0 to 1
    std::vector<int> possibleOfficialKitsHashes;  // of the kits' names
    float randomNumberChance = 0;
    float overrideFullRandomChance = -1;
    std::vector<std::vector<int>> forcedItemsConfigurations, excludedItemsConfigurations;
    std::vector<std::string> excludedTypeTags;

    bool CanBeUsed(CharacterFilterFlag characters, int level) const;
    bool CanEquipType(const CustomizationItemType& type) const;
    float GetPremiumProbability() const;  // per cent
    float GetVipProbability() const;
    float GetCommonProbability() const;

    // From a text like `40: "1,2,3"; 60: "1,2"`. A text without any such pair changes nothing; an empty text clears the
    // list.
    void ReadActiveSlotsPercentages(const std::string& activeSlotsPercentagesRaw);
};
