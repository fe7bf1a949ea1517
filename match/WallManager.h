#pragma once
// Decides when the defensive wall stands, where, and who stands in it. On the match manager's own object.
#include <array>
#include <vector>

#include "core/Manager.h"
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

    void ResetWallConfigTargetRace();
    void SetWallConfigTargetRace(const std::vector<int>& pattern);
    void ResetWallConfigFreeKicks();
    void SetWallConfigFreeKicks(const std::vector<int>& pattern);

    void OnStartGame(StateData& data);
    void Setup(StateData& data);
    void ShowWall();                      // in another place than before
    void ShowWall(const WallData& data);  // also what the server asks for
    void ShowServerWall(const WallData& data) { ShowWall(data); }
    void ShowWallForBotMpMatch();
    void ShowWallInGoalKeeper();
    void ResetWallCountInGK(int randomSeed);
    void HideWall();
    // In front of the ball, towards the goal.
    void PlaceWall(const engine::Vector3& ball, WallPosition position, const std::vector<int>& configuration = {});
    void UpdateWalls(StateData& data);
};
