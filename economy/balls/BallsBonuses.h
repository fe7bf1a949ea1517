#pragma once
// What the player earns by collecting and upgrading the balls of a category.
#include <optional>
#include <string>

#include "config/ConfigTable.h"
#include "core/Manager.h"
#include "economy/balls/BallCategoryBonus.h"

namespace engine {
class Sprite;
}

struct BallBonusTexts {
    std::string title, description, perk;
};

class BallsBonuses : public Manager<BallsBonuses> {
public:
    using Bonuses = ConfigTable<BallCategory, BallCategoryBonus>;
    using Picture = std::shared_ptr<const engine::Sprite>;

    std::vector<Picture> perkIcons;  // set by the scene, by BallBonusType

    void Setup(const Bonuses& allBonusesByCategory);
    void UpdateBonuses();  // from the balls' levels

    // Empty, or 0, for a category without a bonus.
    std::shared_ptr<BallCategoryBonus> GetBallCategoryBonusDescription(BallCategory category) const {
        return allBonusesByCategory_.Get(category);
    }
    Picture GetBallCategoryBonusSprite(BallCategory category) const;
    std::optional<BallBonusTexts> GetBallCategoryBonusTexts(BallCategory category) const;
    float GetBallCategoryBonusValue(BallCategory category) const;
    float GetBallBonusValueByType(BallBonusType type) const;  // coins, or per cent

private:
    Bonuses allBonusesByCategory_;
    engine::OrderedMap<BallCategory, float> ballBonusesValues_;
};
