// The player's turn: he prepares, swipes, kicks, and the ball flies.
#include "core/TimeManager.h"
#include "match/GameplayManager.h"
#include "match/shooting/PlayerInputs.h"
#include "match/shooting/PlayerShots.h"
#include "match/Vazizo.h"
#include "match/wall/Wall.h"
#include "match/wall/WallManager.h"
#include "physics/ball/BallBonus.h"
#include "physics/ball/BallPhysics.h"
#include "physics/keeper/GoalkeeperAI.h"
#include "physics/keeper/GoalkeeperBehaviour.h"
#include "screens/match/ingame/UIIngamePage.h"
#include "stage/camera/CameraManager.h"
#include "stage/lighting/LightingManager.h"

using engine::Clamp01;
using engine::Vector3;

// --- Touches

void GameplayManager::OnStartTouch() {}

void GameplayManager::OnExecTouch(bool good) {
    if (good && !stateData_.playerInputs->isTouchingUI) stateData_.swipeStarted = true;
}

void GameplayManager::OnEndTouch(bool good) {
    if (gameStarted_ && good && playerFsm_.State() == State::PrepareShot) playerFsm_.SetState(State::Shoot);
}

// --- States

void GameplayManager::OnPrepareShotEnter(StateData& data) {
    if (UIIngamePage* page = Page()) {
        page->OnSetupNewShot();
        page->SetFeintToggleOnChangeTurn(true);
    }
    data.swipeStarted = false;
    PlayerShots& shots = *data.playerShots;
    shots.PrepareNewShot(data);
    data.cameraManager->SetState(CamStates::PrepareStriker);
    data.goalkeeperInputs->ResetInputs();
    data.goalkeeperInputs->DisableInputs();
    BallPhysics& ball = *data.ballPhysics;
    const bool freeKicks = data.gameType == GameType::PenaltyKicks;
    if (freeKicks) {
        ball.Owner().SetActive(true);
        shots.striker->SetActive(true);
        data.otherBallPhysics->Owner().SetActive(false);
        data.otherPlayerShots->striker->SetActive(false);
        data.matchTimeOffset = 0;
        if (data.wallManager && data.wallManager->wall) data.wallManager->wall->ResetOffset();
    }
    ball.goalPlane = shots.goalPlane;
    ball.goalArea = shots.goalArea;
    ball.SetPosition(shots.startPosition + Vector3::Up() * Vazizo::kBallRadius);
    if (data.ballBonus) data.ballBonus->ResetBonusParticles();
    ChangeGoalMaterials(shooterModeMats);
    if (data.useStriker || freeKicks) shots.PlaceStriker(true, data, true);
    if (freeKicks) data.otherGoalkeeper->PrepareNewShot(data, IsReplay);
    data.playerInputs->EnableInputs();
    if (data.lightManager) data.lightManager->SetState(LightStates::Striker);
    ToggleTouchSpeed(false, true);
}

void GameplayManager::OnPrepareShotExit(StateData& data) {
    data.playerInputs->DisableInputs();
}

void GameplayManager::OnShootEnter(StateData& data) {
    PlayerShots& shots = *data.playerShots;
    shots.ComputeShotData(data);
    data.cameraManager->SetState(CamStates::StrikerBallFollow);
    const bool freeKicks = data.gameType == GameType::PenaltyKicks;
    data.inputLag = data.inputLagAtStart = freeKicks && data.aiEnabled ? data.otherGoalkeeperAI->GetFakeInputLag() : 0;
    freeKicksNoticeSent_ = false;
    data.timeMultiplier = 1;
    data.ballPhysics->PrepareShot(shots.lastShot, data.timeMultiplier, shots.GetShotDurationFK());
    if (freeKicks)
        shots.lastShot.willHitWall =
            shots.CheckFutureWallCollsion(data, *data.ballPhysics, shots.lastShot.start, shots.GetShotDurationFK())
                ? 1
                : -1;
    if (shots.animId > 1) data.hasUsedSpecialMove = true;
}

void GameplayManager::OnShootExec(StateData& data) {
    PlayerShots& shots = *data.playerShots;
    if (data.inputLag >= 0) {
        data.inputLag -= TimeManager::deltaTime();
        if (data.inputLag >= 0) return;
        float untilKick = shots.PlayShot(data);
        data.ballPhysics->Shot(shots.lastShot, data.timeMultiplier, -untilKick, true, false, true);
        if (data.gameType == GameType::PenaltyKicks) OnFreeKick(data, untilKick);
    }
    if (data.gameType == GameType::PenaltyKicks) ShowFreeKickOutcome(data);
    if (!data.ballPhysics->physicsEnabled) OnPlayerBallAtRest(data);
}

void GameplayManager::OnPlayerBallAtRest(StateData& data) {
    if (data.gameType == GameType::PenaltyKicks) {
        if (!data.plungeEnded) return;
        playerFsm_.SetState(State::WaitEndTurnStriker);
        return otherPlayerFsm_.SetState(OtherState::WaitEndTurnGoalkeeper);
    }
    if (data.ballPhysics->hasHitTarget || data.useWall) data.playerShots->MoveToNextPosition(data, true);
    playerFsm_.SetState(State::PrepareShot);
    if (data.ballBonus) data.ballBonus->UpdateParams();
}

void GameplayManager::OnShootExit(StateData& data) {
    data.ballPhysics->UndoShot();
}

// --- Practice

void GameplayManager::ForcePrepareShot() {
    playerFsm_.SetState(State::PrepareShot);
}

void GameplayManager::OnPracticeChangeDistance() {
    stateData_.ballPhysics->UndoShot();
    stateData_.playerShots->MoveToNextDistance(stateData_);
    playerFsm_.SetState(State::PrepareShot);
}

void GameplayManager::OnPracticeChangePosition() {
    stateData_.ballPhysics->UndoShot();
    stateData_.playerShots->MoveToNextPosition(stateData_, true);
    playerFsm_.SetState(State::PrepareShot);
}

void GameplayManager::SetPlayerAtDistance(ShotDistance distance) {
    stateData_.playerShots->MoveToSpecificDistance(distance);
}

void GameplayManager::SetPlayerAtPosition(PositioningType position) {
    stateData_.positioningType = position;
}

void GameplayManager::ChangeUseStriker() {
    StateData& data = stateData_;
    data.useStriker = !data.useStriker;
    for (PlayerShots* shots : {data.playerShots.Get(), data.otherPlayerShots.Get()})
        if (shots) shots->striker->SetActive(data.useStriker);
    data.cameraManager->SetState(CamStates::PrepareStriker);
    data.playerShots->PlaceStriker(true, data, true);
}

// --- The speed of a shot

int GameplayManager::calculateSpeed(float speedPercent, bool isPlayer, const StateData& data) const {
    const PlayerShots& shots = isPlayer ? *data.playerShots : *data.otherPlayerShots;
    float power = Clamp01(static_cast<float>(shots.ballPower - 1) / 9);
    float slowest =
        data.gameType == GameType::PenaltyKicks ? static_cast<float>(26 - shots.ballAccuracy) : 25 + 12 * power;
    return engine::ToInt(engine::Lerp(slowest, 150 + 75 * power, (100 - speedPercent) / 100));
}

void GameplayManager::ToggleTouchSpeed(bool visible, bool isPlayer) {
    UIIngamePage* page = Page();
    if (!page) return;
    if (!visible) return page->HideTouchSpeed();
    const PlayerShots& shots = isPlayer ? *stateData_.playerShots : *stateData_.otherPlayerShots;
    float force = 100 - shots.speedPercent;
    if (force > 9 && force < 20) force = 19;
    page->ShowTouchSpeed(isPlayer, shots.RealSpeed, std::max(force, 15.0f));
}
