// The opponent's turn to shoot: the bot chooses its shot, or a remote player's shot is awaited; then the ball flies.
#include <algorithm>
#include <cmath>

#include "core/TimeManager.h"
#include "match/bot/PlayerAI.h"
#include "match/Converters.h"
#include "match/GameplayManager.h"
#include "match/shooting/PlayerInputs.h"
#include "match/shooting/PlayerShots.h"
#include "match/shooting/ShotsUtils.h"
#include "match/wall/Wall.h"
#include "match/wall/WallManager.h"
#include "net/ServerConnection.h"
#include "physics/ball/BallBonus.h"
#include "physics/ball/BallGraphics.h"
#include "physics/ball/BallPhysics.h"
#include "physics/keeper/GoalkeeperBehaviour.h"
#include "screens/match/ingame/UIIngamePage.h"
#include "stage/camera/CameraManager.h"
#include "ui/Show.h"

using engine::Quaternion;
using engine::Vector3;

// --- Before the shot

void GameplayManager::AwaitOpponentShot() {
    otherPlayerFsm_.SetState(stateData_.aiEnabled ? OtherState::Think : OtherState::WaitShotData);
}

void GameplayManager::PrepareOpponent(StateData& data) {
    PlayerShots& shots = *data.otherPlayerShots;
    BallPhysics& ball = *data.otherBallPhysics;
    shots.PrepareNewShot(data);
    if (data.HasKeepers()) {
        data.ShowShooter(false);
        shots.PlaceStriker(false, data, true);
    }
    ball.PlaceForShot();
    ball.Owner().SetLocalScale(Vector3::One() * (data.gameType == GameType::PenaltyKicks ? 1.2f : 1.1f));
    startThinkTime_ = TimeManager::time();
}

// In a race the opponent is shown beside the player, though his shots are computed from a spot of his own. He moves on
// when the player does: the camera cuts then, so nobody sees it.
void GameplayManager::ShowOpponentBesidePlayer(StateData& data) const {
    PlayerShots& shots = *data.otherPlayerShots;
    BallPhysics& ball = *data.otherBallPhysics;
    const Vector3 before = shots.striker->Position(), place = shots.PlaceBeside(*data.playerShots, data);
    if (!AlmostSame(place, before)) {
        shots.striker->SetPosition(place);
        shots.striker->SetRotation(Quaternion::LookRotation(ShotsUtils::Level(data.goalCenter->Position() - place)));
        ball.ballInterpolationOffset += place - before;
        ball.ClearTrail();
    }
    if (!ball.physicsEnabled || ball.shotTime() < 0) RollToOpponent(ball, *shots.striker);
}

// The opponent's next ball rolls to him from behind, where the camera doesn't look.
void GameplayManager::RollToOpponent(BallPhysics& ball, const engine::SceneObject& striker) const {
    constexpr float seconds = 0.6f, metres = 2;
    const float left = 1 - engine::Clamp01((TimeManager::time() - startThinkTime_) / seconds);
    const float way = metres * left * left;
    engine::SceneObject& object = ball.Owner();
    object.SetPosition(striker.Position() + Vector3::Up() * Vazizo::kBallRadius - striker.Forward() * way);
    object.SetRotation(Quaternion::AngleAxis(-way / Vazizo::kBallRadius * engine::kRadToDeg, striker.Right()));
    ball.ClearTrail();  // the trail begins at the kick, not during the run-up
}

void GameplayManager::RepositionBot(int times) {
    StateData& data = stateData_;
    for (int i = 0; i < times; ++i) data.otherPlayerShots->MoveToNextPosition(data, true);
    otherPlayerFsm_.SetState(OtherState::Think);
}

// --- The bot

void GameplayManager::OnOtherPlayerThinkEnter(StateData& data) {
    PrepareOpponent(data);
    if (BallPhysics* second = data.DecoyBall()) {
        second->UndoShot();
        second->PlaceForShot();
        for (BallPhysics* ball : {data.otherBallPhysics.Get(), second}) {
            ball->Get<BallGraphics>()->ResetMaterial();
            ball->Owner().SetLocalScale(Vector3::One() * 1.15f);
            ball->Owner().SetRotation({});  // until the kick, both lie in the same place
        }
        Show(second, false);
        data.otherPlayerShots->StartRoutine(data.otherPlayerShots->ShowRedBlueIndicator());
    }
    if (data.IsMiniGame(MiniGameType::Goalkeeper)) data.goalkeeperInputs->DisableInputs();
    data.otherPlayerAI->OnBeginThink(data);
}

void GameplayManager::OnOtherPlayerThinkExec(StateData& data) {
    const UIIngamePage* page = Page();
    const ServerConnection* connection = ServerConnection::Instance();
    if ((page && page->IsCountdownActive()) || !data.matchTime.IsRunning()) return;
    if (data.gameType == GameType::Targets && connection && !connection->CanAiShotForExtraTime()) return;

    PlayerAI& bot = *data.otherPlayerAI;
    const bool isReady = TimeManager::time() - startThinkTime_ > 0.05f || data.gameType == GameType::PenaltyKicks;
    if (!(isReady && bot.OnThink(data)) && !bot.forceShoot) return;
    bot.forceShoot = false;
    otherPlayerFsm_.SetState(OtherState::Shoot);
}

void GameplayManager::OnOtherPlayerThinkExit(StateData& data) {
    data.otherPlayerAI->OnEndThink(data);
}

// --- A remote player

void GameplayManager::OnOtherPlayerWaitShotDataEnter(StateData& data) {
    PrepareOpponent(data);
    if (data.gameType != GameType::PenaltyKicks) return;
    data.matchTimeOffset = GetGoalkeeperModeLagInput() - RoundTrip() / 2;
    data.wallManager->wall->ResetOffset();
}

void GameplayManager::OnOtherPlayerWaitShotDataExec(StateData& /*data*/) {
    if (const auto shot = std::exchange(cachedShootTaken_, {})) OnOpponentShot(*shot);
}

void GameplayManager::OnOpponentShot(const vazizo::shot_taken& shot) {
    if (stateData_.gameType == GameType::Targets)
        TakeRaceShot(shot);
    else if (gameStarted_ && otherPlayerFsm_.State() == OtherState::WaitShotData)
        TakeFreeKick(shot);
    else
        cachedShootTaken_ = std::make_shared<vazizo::shot_taken>(shot);
}

void GameplayManager::TakeShot(const vazizo::shot_taken& shot, float timeOffset, float timeMultiplier) {
    stateData_.opponentShotTimeOffset = timeOffset;
    stateData_.opponentShotTimeMultiplier = timeMultiplier;
    stateData_.otherPlayerShots->SetupLastShotFromNetwork(stateData_, shot);
    stateData_.otherPlayerShots->PrepareAnimFromNetwork(stateData_, shot.animation_id);
}

// Sets the match time to the moment of the opponent's kick, so that the wall stands where he saw it.
void GameplayManager::TakeFreeKick(const vazizo::shot_taken& shot) {
    StateData& data = stateData_;
    cachedShootTaken_.reset();
    data.inputLag = data.inputLagAtStart = 0;
    if (const auto time = static_cast<float>(shot.timestamp + shot.input_lag); std::isfinite(time)) SetMatchTime(time);
    const Vector3 expected = data.otherPlayerShots->startPosition;
    TakeShot(shot, 0, 1);
    if (!AlmostSame(data.otherPlayerShots->startPosition, expected)) {  // the keeper and his camera turn to that spot
        data.goalkeeper->PrepareNewShot(data, true);
        mainCamera->SetState(CamStates::PrepareGoalkeeper);
    }
    data.wallManager->wall->SmothOffsetToTime(GetMatchTime(), 4);
    otherPlayerFsm_.SetState(OtherState::Shoot);
}

// The shot must arrive at the same match time on both machines: so it waits, flies faster, or skips its beginning.
void GameplayManager::TakeRaceShot(const vazizo::shot_taken& shot) {
    constexpr float fastest = Vazizo::kLagMaxTimeMultiplier;
    const auto flight = static_cast<float>(shot.flyingTime);
    const float ahead =
        static_cast<float>(shot.timestamp + shot.input_lag + shot.flyingTime / shot.time_multiplier) - GetMatchTime();
    if (!gameStarted_ || toTheBitterEndOngoing || !std::isfinite(ahead) || ahead <= -Vazizo::kLagMinForShotReplay)
        return;
    const float left = std::max(ahead, 0.0f);
    delayedShot_.Stop();
    if (flight < left) {
        TakeShot(shot, 0, 1);
        delayedShot_ = StartRoutine(ShootDelayed(left - flight));
        return;
    }
    const float skipped = std::max(flight - fastest * left, 0.0f);
    TakeShot(shot, skipped, flight < fastest * left ? flight / left : fastest);
    otherPlayerFsm_.SetState(OtherState::Shoot);
}

engine::Routine GameplayManager::ShootDelayed(float seconds) {
    co_await engine::Seconds(seconds);
    otherPlayerFsm_.SetState(OtherState::Shoot);
}

void GameplayManager::OnOpponentShotOutcome(const vazizo::shot_outcome& data) {
    if (UIIngamePage* page = Page())
        page->OnOpponentScoreChanged(ConvertTargetType(data.target_type), data.total_points, data.shot_points);
}

// --- The shot

// The decoy flies to the opposite side. Both balls get their colours at the kick.
static void ShootDecoy(const StateData& data, BallPhysics& decoy, float delay) {
    ShotData mirrored = data.otherPlayerShots->lastShot;
    mirrored.target.x = -mirrored.target.x;
    mirrored.finalTarget.x = -mirrored.finalTarget.x;
    mirrored.lateralForce = -mirrored.lateralForce;
    Show(&decoy, true);
    decoy.Shot(mirrored, 1, -delay, true, false, false);
    const bool isRedToSave = data.otherPlayerShots->redBlueColor != 0;
    for (BallPhysics* ball : {data.otherBallPhysics.Get(), &decoy}) {
        BallGraphics& look = *ball->Get<BallGraphics>();
        look.StartRoutine(look.SetRedAndBlueBallWithDelay(isRedToSave != (ball == &decoy), delay));
    }
}

void GameplayManager::OnOtherPlayerShootEnter(StateData& data) {
    PlayerShots& shots = *data.otherPlayerShots;
    BallPhysics& ball = *data.otherBallPhysics;
    const float late = data.aiEnabled ? 0 : data.opponentShotTimeOffset;
    float delay = 0;
    if (data.HasKeepers()) {
        shots.PlaceStriker(false, data, false);
        ball.SetPosition(shots.startPosition + Vector3::Up() * Vazizo::kBallRadius);
    } else {
        const Vector3 foot = shots.striker->Position() + Vector3::Up() * Vazizo::kBallRadius;
        shots.lastShot.ballInterpolationOffset = foot - shots.lastShot.start;
    }
    if (data.useStriker || data.gameType == GameType::PenaltyKicks) {
        if (data.aiEnabled) shots.ComputeHeadDirectionBot(data);
        delay = shots.PlayShot(data, 0, late);
    }
    Show(&ball, true);
    ball.Shot(shots.lastShot, data.aiEnabled ? 1 : data.opponentShotTimeMultiplier, -delay, true, false, false);
    if (BallPhysics* decoy = data.DecoyBall()) ShootDecoy(data, *decoy, delay);

    if (data.HasKeepers()) {
        data.goalkeeper->OnShot(data, shots.lastShot, ball, delay);
        ReportStep("GoalkeeperPrepare");
        freeKicksNoticeSent_ = false;
        if (!IsTimeOut() || data.gameType == GameType::MiniGame) data.goalkeeperInputs->EnableInputs();
    }
    if (data.gameType != GameType::Targets) mainCamera->SetState(CamStates::GoalkeeperBallFollow);
}

void GameplayManager::OnOtherPlayerShootExec(StateData& data) {
    if (data.HasKeepers()) ShowOpponentOutcome(data);
    if (data.otherBallPhysics->physicsEnabled) return;
    if (data.gameType == GameType::Targets) OnOpponentBallAtRest(data);
    if (data.gameType == GameType::PenaltyKicks) EndFreeKick(false);
    if (data.gameType == GameType::MiniGame) OnKeeperGameShotOver(data);
}

// With a wall, both strikers move to the next spot together. The player stays if he is in the middle of a shot.
void GameplayManager::OnOpponentBallAtRest(StateData& data) {
    const PlayerInputs& inputs = *data.playerInputs;
    const bool playerWaits = !data.ballPhysics->physicsEnabled && inputs.inputsEnabled && !inputs.isTouching;
    if (data.useWall && playerWaits && data.playerShots->NeedToMove > 0) {
        data.ballPhysics->UndoShot();
        data.playerShots->MoveToNextPosition(data, true);
        playerFsm_.SetState(State::PrepareShot);
    }
    if (data.otherBallPhysics->hasHitTarget || data.useWall) data.otherPlayerShots->MoveToNextPosition(data, true);
    data.otherBallBonus->UpdateParams();
    AwaitOpponentShot();
}

void GameplayManager::OnOtherPlayerShootExit(StateData& data) {
    if (data.gameType == GameType::PenaltyKicks && playerFsm_.State() != State::PrepareShot)
        mainCamera->SetState(CamStates::None);
    data.otherBallPhysics->UndoShot();
}
