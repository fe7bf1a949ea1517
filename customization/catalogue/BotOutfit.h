#pragma once
// Draws one random outfit for a bot, by a configured rule: perhaps a club's kit, then items type by type in random
// order, preferably those whose style matches the items so far. Don't change the order in which it draws random
// numbers: the same seed must give the same bots.
#include <optional>
#include <vector>

#include "customization/types.h"
#include "engine/base/OrderedMap.h"

class CharacterCustomizationManager;
struct CustomizationBotConfiguration;

class BotOutfit {
public:
    BotOutfit(const CharacterCustomizationManager& catalogue, const CustomizationBotConfiguration& rule,
              CharacterFilterFlag characters, bool canLoadPackagesFromDisk);

    std::vector<int> Draw();  // item ids; call it once

    static bool IsAtHand(const CustomizationItemData& item, CharacterFilterFlag characters,
                         bool canLoadPackagesFromDisk);
    // Removes one item from `cids` and returns it: a forced one if there is any; else one drawn by weight, from all
    // items or from those that match best.
    static const CustomizationItemData* ExtractBestFitRandomCID(CustomizationItems& cids,
                                                                const std::vector<int>& tagHashes,
                                                                const std::vector<int>& forcedItems,
                                                                const std::vector<int>& excludedItems,
                                                                float fullRandomChance);
    static int GetRandomItemWithWeight(const CustomizationItems& list);  // an index; -1 for none
    static bool IsForced(const CustomizationItems& list, const std::vector<int>& forcedItems);
    std::vector<int> FilterOfficialKitHashesByGameSettings(std::vector<int> candidateHashes) const;

private:
    using Rarity = CustomizationItemRarity;
    struct Candidates {
        CustomizationItems common, premium, vip;
        std::optional<Rarity> forced;

        CustomizationItems& Of(Rarity rarity);
        bool IsEmpty() const { return common.empty() && premium.empty() && vip.empty(); }
    };

    bool IsUsable(const CustomizationItemData& item) const;
    void DrawOfficialKit();
    bool GoesWithKit(const CustomizationItemType& type) const;
    Candidates CandidatesOf(const CustomizationItemType& type) const;
    float ChanceOf(const CustomizationItemType& type, bool isForced) const;
    bool CanChoose(const Candidates& candidates) const;
    CustomizationItems* ChooseList(Candidates& candidates) const;
    bool DrawType(const CustomizationItemType& type);  // returns whether an item of that type was put on

    const CharacterCustomizationManager& catalogue_;
    const CustomizationBotConfiguration& rule_;
    CharacterFilterFlag characters_;
    bool canLoadPackagesFromDisk_;
    std::vector<int> forced_, excluded_;  // item ids
    std::vector<int> outfit_;
    std::vector<const CustomizationItemType*> kitTypes_;
    std::vector<int> style_;                        // tag hashes of the items chosen so far
    engine::OrderedMap<int, float> chanceChanges_;  // by type id
};
