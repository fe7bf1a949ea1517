#pragma once
// What the player earns by collecting and upgrading the balls of a category.
#include "config/ConfigTable.h"
#include "core/Manager.h"
#include "economy/balls/BallCategoryBonus.h"

class BallsBonuses : public Manager<BallsBonuses> {
public:
    using Bonuses = ConfigTable<BallCategory, BallCategoryBonus>;

    void Setup(const Bonuses& allBonusesByCategory) { allBonusesByCategory_ = allBonusesByCategory; }
    std::shared_ptr<BallCategoryBonus> GetBallCategoryBonusDescription(BallCategory category) const {
        return allBonusesByCategory_.Get(category);
    }

private:
    Bonuses allBonusesByCategory_;
};
