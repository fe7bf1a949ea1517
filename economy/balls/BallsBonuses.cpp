#include "economy/balls/BallsBonuses.h"

#include <algorithm>

#include "app/Translate.h"
#include "economy/balls/BallsManager.h"
#include "engine/draw/Sprite.h"

using namespace engine;

DESCRIBE(BallsBonuses) {
    FIELDS(perkIcons);
}

// Each level adds the value of the range that it lies in; the last range has no upper end.
static float BonusForLevels(const BallCategoryBonus& bonus, float levels) {
    if (bonus.levels.empty()) return 0;
    float sum = 0, from = 0;
    for (size_t i = 0; i <= bonus.levels.size() && i < bonus.values.size() && from < levels; ++i) {
        float to = i < bonus.levels.size() ? std::min(bonus.levels[i], levels) : levels;
        sum += (to - from) * bonus.values[i];
        from = to;
    }
    return std::clamp(sum, std::min(bonus.maxValue, 0.0f), std::max(bonus.maxValue, 0.0f));
}

void BallsBonuses::Setup(const Bonuses& allBonusesByCategory) {
    allBonusesByCategory_ = allBonusesByCategory;
    UpdateBonuses();
}

void BallsBonuses::UpdateBonuses() {
    ballBonusesValues_.clear();
    const BallsManager* balls = BallsManager::Get();
    if (!balls) return;
    for (const auto& [category, bonus] : allBonusesByCategory_) {
        int levels = 0;
        for (const auto& ball : balls->GetBallListByCategory(category)) levels += ball->Level;
        ballBonusesValues_.Set(category, BonusForLevels(*bonus, static_cast<float>(levels)));
    }
}

float BallsBonuses::GetBallCategoryBonusValue(BallCategory category) const {
    const float* value = ballBonusesValues_.Find(category);
    return value ? *value : 0;
}

float BallsBonuses::GetBallBonusValueByType(BallBonusType type) const {
    if (type == BallBonusType::none) return 0;
    for (const auto& [category, bonus] : allBonusesByCategory_)
        if (bonus->prize == type) return GetBallCategoryBonusValue(category);
    return 0;
}

BallsBonuses::Picture BallsBonuses::GetBallCategoryBonusSprite(BallCategory category) const {
    auto bonus = GetBallCategoryBonusDescription(category);
    size_t place = bonus ? static_cast<size_t>(bonus->prize) : perkIcons.size();
    return place < perkIcons.size() ? perkIcons[place] : nullptr;
}

std::optional<BallBonusTexts> BallsBonuses::GetBallCategoryBonusTexts(BallCategory category) const {
    auto bonus = GetBallCategoryBonusDescription(category);
    const float* value = ballBonusesValues_.Find(category);
    if (!bonus || !value) return std::nullopt;
    std::string key = Str("balls_", NameOf(bonus->prize), "_bonus");
    return BallBonusTexts{.title = Translate(key + "_title"),
                          .description = Translate(key + "_descr", bonus->step),
                          .perk = Replace(Translate(key, *value), "-", "")};
}
