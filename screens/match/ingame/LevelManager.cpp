#include "screens/match/ingame/LevelManager.h"

#include "engine/draw/Camera.h"
#include "match/clock/TurnManager.h"

DESCRIBE(LevelManager) {
    FIELDS(PlayerStriker, OpponentStriker, PlayerGoalkeeper, OpponentGoalkeeper, RewardPos_Player, RewardPos_Opponent);
    METHODS(OnInitSession, OnStartGameplay);
}

engine::Camera* LevelManager::Camera() {
    if (camera_) return camera_;
    const engine::SceneObject* tagged = engine::World::FindWithTag("MainCamera");
    camera_ = tagged ? tagged->Get<engine::Camera>() : nullptr;
    return camera_;
}

LevelManager::shotDistances LevelManager::CurrentDistanceType(PlayerRole role) const {
    return role == PlayerRole::Player ? currentDistanceType_ : currentOppDistanceType_;
}

void LevelManager::SetCurrentDistanceType(PlayerRole role, shotDistances distance) {
    (role == PlayerRole::Player ? currentDistanceType_ : currentOppDistanceType_) = distance;
}

float LevelManager::GetPerfectForward(PlayerRole role) const {
    const shotDistances distance = CurrentDistanceType(role);
    return distance == shotDistances::far ? 0.72f : distance == shotDistances::mid ? 0.58f : 0.45f;
}

void LevelManager::ResetPositions() {
    OnInitSession();
    currentOppDistanceType_ = shotDistances::close;
}

void LevelManager::OnInitSession() {
    currentLateralIdx = currentOppLateralIdx = 0;
    currentDistanceType_ = shotDistances::close;
}

void LevelManager::OnStartGameplay() {
    engine::SceneObject* ball = TurnManager::Instance()->OpponentBallGO();
    if (!ball) return;
    ball->SetActive(true);
    ball->Broadcast("SetupNewShotOpponent", currentPosition);
}
