#pragma once
#include <algorithm>
#include <memory>
#include <string>
#include <vector>

#include "economy/types.h"
#include "engine/base/Math.h"
#include "match/types.h"

struct OtherProductData;
namespace engine {
class Sprite;
}

// A skill as the configuration describes it.
struct SkillData {
    int ID = 0;          // its product id, 9000 to 9499
    int QuantityId = 0;  // product id of its cards, 9500 to 9999
    SkillTypes Type = SkillTypes::POWER;
    std::string MaxValuePerLevelString = "1,1,1,1,1";  // total number of cards needed for each level
    std::string Icon;
    std::string TitleTag, DescTag;  // text keys
    engine::Color SkillColor;
    std::shared_ptr<OtherProductData> productData;
    std::vector<int> UpgradeCosts;  // from each level to the next
    CurrencyType CostType = CurrencyType::SoftCurrency;
    int sortingOrder = 0;

    std::vector<int> getLevelValueList() const;  // the numbers in MaxValuePerLevelString; 0 for anything else
    int UISortingOrder() const { return sortingOrder; }
    std::string SkillTitle() const;  // translated
    std::shared_ptr<const engine::Sprite> SkillIcon() const;
    int MaxLevel() const {
        return 1 + static_cast<int>(std::count(MaxValuePerLevelString.begin(), MaxValuePerLevelString.end(), ','));
    }
};

// What the player has of a skill.
struct Skill {
    std::shared_ptr<SkillData> skillData;
    int ID = 0;
    SkillTypes Type = SkillTypes::POWER;
    int PrevQuantity = 0;  // cards before the last change
    int Quantity = 0;
    int Level = 1;
    bool IsUpgrading = false;
    float skillValue = 0;  // of each card

    SkillTypes Skilltype() const { return skillData->Type; }
    float SkillValue() const { return skillValue; }
    int getCurrentLevel() const { return Level; }
    int getLevelFromQuantity() const;  // the level that its cards allow; upgrades don't use them up
    bool CanLevelUp() const { return Level < getLevelFromQuantity(); }

    // Cards beyond the number that its current level needed.
    int getQuantity(bool usePrev) const;
    int getQuantityForTheNextLevel() const;
    int getQuantityForLevel(int level) const;
    int getMaxQuantity() const;

    int UpgradeCost() const;  // to the next level
    CurrencyType CostType() const;
    std::string toString() const;

private:
    int CardsOfLevel() const;
};
