#include "match/skills/Skill.h"

#include <numeric>

#include "app/Translate.h"
#include "economy/goods/ProductData.h"
#include "ui/shell/UIData.h"

// The entry for a level, which counts from 1. Beyond the list, its last entry.
template <class T>
static T AtLevel(const std::vector<T>& list, int level) {
    return list.empty() ? T{} : list[static_cast<size_t>(engine::Clamp(level, 1, static_cast<int>(list.size())) - 1)];
}

std::vector<int> SkillData::getLevelValueList() const {
    std::vector<int> cards;
    for (const std::string& part : engine::Split(MaxValuePerLevelString, ',')) {
        int number = 0;
        cards.push_back(engine::Parse(part, number) ? number : 0);
    }
    return cards;
}

std::string SkillData::SkillTitle() const {
    return Translate(TitleTag);
}

std::shared_ptr<const engine::Sprite> SkillData::SkillIcon() const {
    return UIData::Get()->GetSkillIcon(Icon);
}

// --- Cards

int Skill::getLevelFromQuantity() const {
    const std::vector<int> cards = skillData->getLevelValueList();
    return static_cast<int>(std::ranges::find_if(cards, [&](int needed) { return Quantity < needed; }) - cards.begin());
}

int Skill::CardsOfLevel() const {
    return Level < 1 ? 0 : AtLevel(skillData->getLevelValueList(), Level);
}

int Skill::getQuantity(bool usePrev) const {
    return (usePrev ? PrevQuantity : Quantity) - CardsOfLevel();
}

int Skill::getQuantityForTheNextLevel() const {
    const std::vector<int> cards = skillData->getLevelValueList();
    return (Level < std::ssize(cards) ? AtLevel(cards, Level + 1) : 0) - CardsOfLevel();
}

int Skill::getQuantityForLevel(int level) const {
    const std::vector<int> cards = skillData->getLevelValueList();
    return (level < std::ssize(cards) ? AtLevel(cards, level + 1) : -1) - CardsOfLevel();
}

int Skill::getMaxQuantity() const {
    const std::vector<int> cards = skillData->getLevelValueList();
    return std::accumulate(cards.begin(), cards.end(), 0);
}

// --- Upgrades

int Skill::UpgradeCost() const {
    return AtLevel(skillData->UpgradeCosts, Level);
}

CurrencyType Skill::CostType() const {
    const bool isCash = skillData->productData && AtLevel(skillData->productData->currencyList, Level) == "cash";
    return isCash ? CurrencyType::HardCurrency : CurrencyType::SoftCurrency;
}

std::string Skill::toString() const {
    return engine::Str("[SKILL] owned t:", engine::NameOf(Type), " q:", Quantity, " l:", Level,
                       " n:", getQuantityForTheNextLevel());
}
