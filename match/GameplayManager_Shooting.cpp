// The player's turn: he prepares, swipes, kicks, and the ball flies.
#include "core/TimeManager.h"
#include "match/GameplayManager.h"
#include "match/shooting/PlayerInputs.h"
#include "match/shooting/PlayerShots.h"
#include "match/wall/Wall.h"
#include "match/wall/WallManager.h"
#include "net/ServerConnection.h"
#include "physics/ball/BallBonus.h"
#include "physics/ball/BallPhysics.h"
#include "physics/crossbar/CrossbarChallengeManager.h"
#include "physics/keeper/GoalkeeperAI.h"
#include "physics/keeper/GoalkeeperBehaviour.h"
#include "progression/minigames/BoxTakedownChallengeManager.h"
#include "progression/minigames/LuckyShotManager.h"
#include "screens/match/ingame/UIIngamePage.h"
#include "screens/match/ingame/UILuckyShotIngame.h"
#include "stage/camera/CameraManager.h"

// --- Touches

bool GameplayManager::IsTimeOut() {
    const ServerConnection* connection = ServerConnection::Instance();
    return connection && connection->isTimeOut;
}

void GameplayManager::OnStartTouch() {
    if (playerFsm_.State() == State::PrepareShot) ReportStep("Swiping");
}

void GameplayManager::OnExecTouch(bool good) {
    if (!good || stateData_.playerInputs->isTouchingUI || std::exchange(stateData_.swipeStarted, true)) return;
    if (ServerConnection* connection = ServerConnection::Instance()) connection->SendStartShotAnimation();
}

void GameplayManager::OnEndTouch(bool good) {
    const State state = playerFsm_.State();
    if (!good && state == State::PrepareShot) stateData_.swipeStarted = false;
    if (!gameStarted_ || !good) return;
    if (state == State::PrepareShot) {
        UseReplay = IsReplay = false;
        return playerFsm_.SetState(State::Shoot);
    }
    const bool isLate = state == State::WaitEndTurnGoalkeeper && stateData_.otherBallPhysics->physicsEnabled;
    if (state == State::GoalkeeperPrepare || state == State::GoalkeeperPlunge || (isLate && !IsTimeOut()))
        playerFsm_.SetState(State::GoalkeeperPlunge);
}

// --- Before the shot

void GameplayManager::OnPrepareShotEnter(StateData& data) {
    LuckyShotManager* luckyShot = LuckyShotManager::Running();
    PlayerShots& shots = *data.playerShots;
    const bool freeKicks = data.gameType == GameType::PenaltyKicks;
    if (UIIngamePage* page = IsReplay ? nullptr : Page()) page->SetFeintToggleOnChangeTurn(true);
    ReportStep("PrepareShot");
    data.swipeStarted = false;
    shots.PrepareNewShot(data);
    if (!luckyShot) mainCamera->SetState(IsReplay ? CamStates::PrepareStrikerReplay : CamStates::PrepareStriker);
    if (BoxTakedownChallengeManager* boxes = BoxTakedownChallengeManager::Running()) boxes->CheckSpawnCondition();
    data.goalkeeperInputs->ResetInputs();
    data.goalkeeperInputs->DisableInputs();

    if (freeKicks) data.ShowShooter(true);
    if (freeKicks && !IsReplay) {
        data.matchTimeOffset = 0;
        data.wallManager->wall->ResetOffset();
    }
    data.ballPhysics->PlaceForShot();
    if (data.useStriker || freeKicks) shots.PlaceStriker(true, data, true);
    if (freeKicks) data.otherGoalkeeper->PrepareNewShot(data, IsReplay);
    if (!IsTimeOut() && !luckyShot) data.playerInputs->EnableInputs();
    if (data.UsesFireRing() && data.ballPhysics->hasHitTarget) PlaceFireRing(false);
    ShowViewOf(false);
    if (luckyShot && luckyShot->LuckyShotIngamePageRef) luckyShot->LuckyShotIngamePageRef->SetTouchSpeed(&shots, false);
}

void GameplayManager::OnPrepareShotExit(StateData& data) {
    data.playerInputs->DisableInputs();
}

// --- The shot

// The kick waits until a remote opponent has been informed. In a race, its flight is a little slower too.
void GameplayManager::ChooseInputLag(StateData& data) {
    const bool isRemote = !IsReplay && !data.isPractice && !data.aiEnabled && data.gameType != GameType::MiniGame;
    data.inputLag = 0;
    data.timeMultiplier = 1;
    if (data.gameType == GameType::PenaltyKicks && !IsReplay) {
        data.inputLag = isRemote ? GetGoalkeeperModeLagInput() : data.otherGoalkeeperAI->GetFakeInputLag();
    } else if (const ServerConnection* connection = isRemote ? ServerConnection::Instance() : nullptr) {
        data.inputLag = connection->lastRTT_LERP * 0.001f;
        data.timeMultiplier = 1 / (1 + Vazizo::kLagMaxExtraFlyingTime * data.inputLag);
    }
    data.inputLagAtStart = data.inputLag;
}

void GameplayManager::OnShootEnter(StateData& data) {
    ReportStep("Shooting");
    ChooseInputLag(data);
    if (IsReplay) return mainCamera->SetState(CamStates::StrikerBallReplayFollow);

    PlayerShots& shots = *data.playerShots;
    BallPhysics& ball = *data.ballPhysics;
    LuckyShotManager* luckyShot = LuckyShotManager::Running();
    data.otherRecivedShot = freeKicksNoticeSent_ = UseReplay = false;
    if (UIIngamePage* page = Page()) page->DimFeints();
    shots.ComputeShotData(data);
    mainCamera->SetState(luckyShot ? CamStates::StrikerBallLuckyShotFollow : CamStates::StrikerBallFollow);

    const float runUp = shots.GetShotDurationFK();
    auto prepare = [&](const ShotData& shot) {
        ball.PrepareShot(shot, data.timeMultiplier, runUp);
        return ball.GetVelocity();
    };
    if (luckyShot) {
        luckyShot->SetInitialVelocityWithOffset(prepare(luckyShot->ShotWithOffset));
        luckyShot->SetInitialVelocityWithoutOffset(prepare(luckyShot->ShotWithForce));
    }
    prepare(shots.lastShot);
    if (data.gameType == GameType::PenaltyKicks)
        shots.lastShot.willHitWall = shots.CheckFutureWallCollsion(data, ball, shots.lastShot.start, runUp) ? 1 : -1;
    if (shots.animId > 1) data.hasUsedSpecialMove = true;

    if (ServerConnection* connection = ServerConnection::Instance()) {
        data.matchTimeOffset = 0;
        connection->SendShotTaken(shots.lastShot, GetMatchTime(), data.inputLag, data.timeMultiplier, shots.animId);
        data.ResetPlungeQueue();
    }
}

void GameplayManager::Kick(StateData& data) {
    PlayerShots& shots = *data.playerShots;
    const float delay = shots.PlayShot(data);
    if (IsReplay) SetMatchTime(ReplayShootMatchTime);
    data.ballPhysics->Shot(shots.lastShot, data.timeMultiplier, -delay, true, IsReplay, !IsReplay);
    if (data.gameType != GameType::PenaltyKicks) return;
    data.otherGoalkeeper->OnShot(data, shots.lastShot, *data.ballPhysics, delay);
    if (data.aiEnabled)
        IsReplay ? data.otherGoalkeeperAI->AwaitBall(data) : data.otherGoalkeeperAI->PreparePlunge(data);
}

void GameplayManager::OnShootExec(StateData& data) {
    if (data.inputLag >= 0) {
        data.inputLag -= TimeManager::deltaTime();
        if (data.inputLag >= 0) return;
        Kick(data);
    }
    if (data.gameType == GameType::PenaltyKicks) {
        if (NeedsReplay(data)) ReplayShoot(data);
        if (IsReplayPending()) return;
        ShowPlayerOutcome(data);
    }
    if (!data.ballPhysics->physicsEnabled) OnPlayerBallAtRest(data);
}

void GameplayManager::OnPlayerBallAtRest(StateData& data) {
    if (data.gameType == GameType::PenaltyKicks) return EndFreeKick(true);
    if (CrossbarChallengeManager* crossbar = CrossbarChallengeManager::Running()) crossbar->OnShotEnd();
    PlayerShots& shots = *data.playerShots;
    const bool isRace = data.gameType == GameType::Targets, followsWall = isRace && data.useWall;
    const bool opponentFollows = followsWall && shots.NeedToMove > 0 && !data.otherBallPhysics->physicsEnabled &&
                                 otherPlayerFsm_.State() != OtherState::Disabled;
    if (data.ballPhysics->hasHitTarget || followsWall) shots.MoveToNextPosition(data, true);
    if (opponentFollows) {
        data.otherBallPhysics->UndoShot();
        data.otherPlayerShots->MoveToNextPosition(data, true);
        AwaitOpponentShot();
    }
    const bool isLuckyShot = LuckyShotManager::Running() != nullptr;
    if (isLuckyShot) data.ballPhysics->SetPellaroPhysics(true);
    if (!isRace) data.ballBonus->UpdateParams();
    playerFsm_.SetState(isLuckyShot ? State::Wait : State::PrepareShot);
    if (!isRace) return;
    data.ballBonus->UpdateParams();
    if (UIIngamePage* page = IsTimeOut() ? Page() : nullptr) page->HideBonusSigns();  // the next ball needs extra time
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
    data.playerShots->striker->SetActive(data.useStriker);
    data.otherPlayerShots->striker->SetActive(data.useStriker && data.otherPlayerActive());
    mainCamera->SetState(CamStates::PrepareStriker);
    data.playerShots->PlaceStriker(true, data, true);
}

// --- The speed of a shot

int GameplayManager::calculateSpeed(float speedPercent, bool isPlayer, const StateData& data) const {
    const PlayerShots& shots = isPlayer ? *data.playerShots : *data.otherPlayerShots;
    float power = engine::Clamp01(static_cast<float>(shots.ballPower - 1) / 9);
    float slowest =
        data.gameType == GameType::PenaltyKicks ? static_cast<float>(26 - shots.ballAccuracy) : 25 + 12 * power;
    return engine::ToInt(engine::Lerp(slowest, 150 + 75 * power, (100 - speedPercent) / 100));
}

void GameplayManager::ToggleTouchSpeed(bool visible, bool isPlayer) {
    UIIngamePage* page = Page();
    if (!page) return;
    if (!visible) return page->HideTouchSpeed();
    const PlayerShots& shots = isPlayer ? *stateData_.playerShots : *stateData_.otherPlayerShots;
    page->ShowTouchSpeed(isPlayer, shots.RealSpeed, 100 - shots.speedPercent);
}
