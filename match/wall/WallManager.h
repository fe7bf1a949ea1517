#pragma once
// Decides when the defensive wall stands, where, and who stands in it. On the match manager's own object.
#include <array>
#include <vector>

#include "core/Manager.h"
#include "engine/base/Random.h"
#include "match/types.h"

class StateData;
class Wall;

class WallManager : public Manager<WallManager> {
public:
    using WallPosition = ::WallPosition;
    using Pattern = std::array<int, 5>;  // 1 for each player who stands there

    engine::Ref<engine::SceneObject> wallTransform;  // set by the scene
    engine::Ref<Wall> wall;
    engine::Ref<engine::SceneObject> goalCenter;  // set by the match manager

    bool showWall = false;
    int lastWallPosition = 0;

    void ResetWallConfigTargetRace() { targetRace_.clear(); }
    void SetWallConfigTargetRace(const std::vector<int>& pattern);
    void ResetWallConfigFreeKicks() { freeKicks_.clear(); }
    void SetWallConfigFreeKicks(const std::vector<int>& pattern);

    void OnStartGame(StateData& data);
    void Setup(StateData& data);          // takes the tier's WallPattern
    void ShowWall();                      // at another position than before
    void ShowWall(const WallData& data);  // also what the server asks for
    void ShowServerWall(const WallData& data) { ShowWall(data); }
    void ShowWallForTraining() { ShowWall(WallData()); }
    void ShowWallForBotMpMatch();  // shows or hides it by the tier's pattern; at each new spot of a race
    void ShowWallInGoalKeeper();   // the same for free kicks, at each change of roles
    void ResetWallCountInGK(int randomSeed);
    void HideWall();
    // In front of the ball, towards the goal.
    void PlaceWall(const engine::Vector3& ball, WallPosition position, const std::vector<int>& configuration = {});
    void UpdateWalls(StateData& data);

    void OnCreate() override;

private:
    using Patterns = std::vector<Pattern>;

    void Seed(int seed);
    void ShowTierWall(WallPosition position);  // a wall that slides as the tier says
    WallPosition NextPosition();               // at random, but not the last one again
    engine::Vector3 ShooterPosition() const;
    void SetupForMiniGame(WallPosition position, const std::vector<int>& configuration);
    Patterns& CurrentPatterns();
    void ShowPlayers(const Pattern& pattern);
    engine::Vector3 BeforeTarget(const engine::Vector3& ball);

    engine::Ref<StateData> data_;  // of the match
    Patterns targetRace_, freeKicks_;
    std::array<Patterns, 4> miniGames_;
    WallPattern pattern_;
    bool showWallFirstTime_ = true;  // none was shown yet in this match
    int wallTurn_ = 0;               // within the tier's pattern
    engine::Random rng_;             // seeded with the match: both machines show the same walls
};
