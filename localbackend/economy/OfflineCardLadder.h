#pragma once
// What balls and skills have in common: the player collects cards, which are never spent, and open one level after
// another. The inventory holds the level under one id and the cards under another; it has no entry for a 0.
#include <vector>

struct BallObj;
struct OfflineBackendState;
struct Skill;

struct OfflineCardLadder {
    struct Standing {
        int level = 0, cards = 0;
    };

    explicit OfflineCardLadder(const BallObj& ball);
    explicit OfflineCardLadder(const Skill& skill);

    int id = 0, cardsId = 0;
    std::vector<int> thresholds;  // all cards that each level needs, from level 1

    int MaxLevel() const { return static_cast<int>(thresholds.size()); }
    int Threshold(int level) const;

    // Cards without a level count as level 1, and a level without cards counts as having the cards that it needs.
    Standing Read(const OfflineBackendState& state) const;
    void Write(OfflineBackendState& state, Standing standing) const;

    void AddCards(OfflineBackendState& state, int count) const;
    void SetLevel(OfflineBackendState& state, int level) const;  // with at least the cards that it needs

private:
    Standing Completed(Standing standing) const;
};
