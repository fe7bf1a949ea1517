#pragma once
// What the start and the end of a match need of the pitch: its camera, the four footballers, and where both sides
// shoot from.
#include "app/types.h"
#include "core/Manager.h"
#include "engine/base/Math.h"

namespace engine {
class Camera;
}

class LevelManager : public Manager<LevelManager> {
public:
    enum class shotDistances { close, mid, far };

    // Set by the scene
    engine::Ref<engine::SceneObject> PlayerStriker, OpponentStriker, PlayerGoalkeeper, OpponentGoalkeeper;
    engine::Ref<engine::SceneObject> RewardPos_Player, RewardPos_Opponent;  // where they stand when it is over

    int currentLateralIdx = 0, currentOppLateralIdx = 0;
    engine::Vector3 currentPosition;  // for the opponent's ball

    static LevelManager* Instance() { return Get(); }
    engine::Camera* Camera();  // of the match; nullptr when there is none

    shotDistances CurrentDistanceType(PlayerRole role) const;
    void SetCurrentDistanceType(PlayerRole role, shotDistances distance);
    float GetPerfectForward(PlayerRole role) const;
    void ResetPositions();

    void OnInitSession();
    void OnStartGameplay();

private:
    engine::Ref<engine::Camera> camera_;
    shotDistances currentDistanceType_ = shotDistances::close, currentOppDistanceType_ = shotDistances::close;
};
