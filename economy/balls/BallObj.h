#pragma once
#include <memory>

struct BallJsonData;
namespace engine {
class Sprite;
}

// What the player has of one ball of the catalogue. Levels outside of a table read its first or last entry.
struct BallObj {
    int ID = 0;
    std::shared_ptr<BallJsonData> BallData;
    int PrevQuantity = 0;  // cards before the last change
    int Quantity = 0;      // all cards collected
    int Level = 0;         // 0: not owned
    int SkillPower = 0, SkillAccuracy = 0, SkillCurve = 0;

    int getCurrentLevel() const { return Level; }
    bool IsOwned() const { return Level > 0; }
    bool IsUnLoked() const { return IsOwned(); }
    bool IsUnactive() const { return false; }

    // ==== Upgrades
    int UpgradeCost() const;
    bool CostType() const;  // true: cash; false: coins
    bool CanLevelUp() const { return IsOwned() && Level < getLevelFromQuantity(); }
    void updateSkillValues();
    int NextUpgradePower(int extra = 0) const;  // `extra`: levels beyond the next one
    int NextUpgradeCurve(int extra = 0) const;
    int NextUpgradeAccuracy(int extra = 0) const;
    float getStatsSum() const;  // for sorting: 0.5 more if the ball can be upgraded

    // ==== Cards
    int getLevelFromQuantity() const;             // the level that its cards allow
    int getQuantity(bool usePrev = false) const;  // cards beyond the number that its level needed
    int getQuantityForTheNextLevel(int plusExtra = 0) const;
    int getQuantityForLevel(int level) const;  // cards needed to get from that level to the next

    bool IsBallIconAvailable() const;
    std::shared_ptr<const engine::Sprite> GetBallIconForUi() const;  // or the icon of its category
};
