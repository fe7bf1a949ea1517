// The goalkeeper's turn: the player's, the bot's or a remote opponent's. And replays of kicks whose dive arrived late.
#include "analytics/VazizoAnalyticsEvents.h"
#include "core/TimeManager.h"
#include "match/Converters.h"
#include "match/GameplayManager.h"
#include "match/shooting/PlayerInputs.h"
#include "match/shooting/PlayerShots.h"
#include "net/ServerConnection.h"
#include "physics/ball/BallPhysics.h"
#include "physics/keeper/GoalkeeperAI.h"
#include "physics/keeper/GoalkeeperBehaviour.h"
#include "protocol/goalkeeper_outcome.h"
#include "screens/match/ingame/UIIngamePage.h"
#include "stage/camera/CameraManager.h"
#include "ui/UIFader.h"

static void ShowKeeper(const StateData& data, bool ofPlayer) {
    data.goalkeeper->GKGraphics->SetActive(ofPlayer);
    data.otherGoalkeeper->GKGraphics->SetActive(!ofPlayer);
}

GoalkeeperBehaviour* GameplayManager::GetActiveGoalkeeper() const {
    const State own = playerFsm_.State();
    const OtherState other = otherPlayerFsm_.State();
    if (own == State::GoalkeeperPrepare || own == State::GoalkeeperPlunge) return stateData_.goalkeeper;
    const bool keeps = other == OtherState::GoalkeeperThink || other == OtherState::WaitGoalkeeperData ||
                       other == OtherState::GoalkeeperPlunge;
    return keeps ? stateData_.otherGoalkeeper.Get() : nullptr;
}

// --- The player keeps goal

void GameplayManager::OnGoalkeeperPrepareEnter(StateData& data) {
    ReportStep("GoalkeeperWait");
    data.plungeEnded = true;
    ShowKeeper(data, true);
    data.goalkeeper->PrepareNewShot(data, false);
    mainCamera->SetState(CamStates::PrepareGoalkeeper);
    data.playerInputs->ResetInputs();
    data.playerInputs->DisableInputs();
    ShowViewOf(true);
    if (UIIngamePage* page = Page()) page->SetFeintToggleOnChangeTurn(false);
}

void GameplayManager::OnGoalkeeperPrepareExec(StateData& data) {
    GoalkeeperBehaviour& keeper = *data.goalkeeper;
    if (keeper.CheckAutoPlunge(*this, data)) {
        data.nextPlungeIsAuto = true;
        return playerFsm_.SetState(State::GoalkeeperPlunge);
    }
    const BallPhysics& ball = *data.otherBallPhysics;
    if (ball.physicsEnabled && ball.shotTime() > keeper.gkPlaneBallIntersectTime - 0.16f && !keeper.hasSendedPlunge)
        keeper.sendNullPlunge(*this, data);
}

void GameplayManager::OnGoalkeeperPlungeEnter(StateData& data) {
    ReportStep("GoalkeeperPlunge");
    data.plungeEnded = false;
    data.goalkeeperInputs->DisableInputs();
    if (!std::exchange(data.nextPlungeIsAuto, false)) data.goalkeeper->Plunge(data);
}

void GameplayManager::OnGoalkeeperPlungeFixedExec(StateData& data) {
    if (!data.plungeEnded) data.plungeEnded = data.goalkeeper->CheckPlunge(*data.otherBallPhysics);
}

engine::Routine GameplayManager::ShowGKMistakeFeedback(double time, std::string infoString) {
    while (Page() && TimeManager::time() < time) co_await engine::NextFrame();
    if (UIIngamePage* page = Page()) page->ShowGKMistakeNotice(infoString);
}

// --- The opponent keeps goal

void GameplayManager::AwaitOpponentKeeper() {
    stateData_.plungeEnded = true;
    stateData_.ResetPlungeQueue();
    otherPlayerFsm_.SetState(stateData_.aiEnabled ? OtherState::GoalkeeperThink : OtherState::WaitGoalkeeperData);
}

void GameplayManager::OnOtherGoalkeeperThinkEnter(StateData& data) {
    ShowKeeper(data, false);
    data.plungeEnded = true;
}

void GameplayManager::OnOtherGoalkeeperThinkExec(StateData& data) {
    if (data.otherGoalkeeperAI->ShouldPlunge(data)) otherPlayerFsm_.SetState(OtherState::GoalkeeperPlunge);
}

void GameplayManager::OnOtherWaitGoalkeeperDataEnter(StateData& data) {
    ShowKeeper(data, false);
}

// Called every frame, not in fixed steps.
void GameplayManager::OnOtherWaitGoalkeeperDataFixedExec(StateData& data) {
    if (data.ballPhysics->physicsEnabled && data.ShouldDequeuePlunge(GetMatchTime()))
        otherPlayerFsm_.SetState(OtherState::GoalkeeperPlunge);
}

void GameplayManager::OnOtherGoalkeeperPlungeEnter(StateData& data) {
    data.plungeEnded = data.nextPlungeIsAuto = false;
    if (data.aiEnabled) return data.otherGoalkeeper->PlungeAi(data);
    const StateData::PlungeData dive = data.DequeuePlunge();
    data.otherGoalkeeper->PlungeMP(data, dive.animationId, dive.hitboxId, dive.deltaMovement, dive.speed, dive.mirrored,
                                   dive.ballSaved, dive.target);
}

void GameplayManager::OnOtherGoalkeeperPlungeFixedExec(StateData& data) {
    if (!data.plungeEnded) data.plungeEnded = data.otherGoalkeeper->CheckPlunge(*data.ballPhysics);
}

void GameplayManager::OnOtherGoalkeeperPlungeExit(StateData& data) {
    if (data.aiEnabled) data.otherGoalkeeperAI->EndPlunge(data);
}

engine::Routine GameplayManager::OnOpponentPlunge(const vazizo::goalkeeper_outcome& data) {
    return QueuePlunge({data.animation_id, data.hitbox_id, ToVector3(data.target), static_cast<float>(data.timestamp),
                        ToVector2(data.delta_movement), static_cast<float>(data.speed), data.mirrored,
                        data.ball_saved});
}

engine::Routine GameplayManager::QueuePlunge(StateData::PlungeData plunge) {
    StateData& data = stateData_;
    if (playerFsm_.State() != State::Shoot && playerFsm_.State() != State::WaitEndTurnStriker) co_return;
    while (gameStarted_ && data.inputLag >= 0) co_await engine::NextFrame();  // until the kick is played
    data.otherRecivedShot = true;
    if (!gameStarted_ || plunge.animationId == -1 || !data.otherGoalkeeper->GKGraphics->IsActive()) co_return;
    const std::optional<float> start = data.EnqueuePlunge(plunge);
    if (start && (playerFsm_.State() == State::WaitEndTurnStriker || (GetMatchTime() > *start && !UseReplay)))
        otherPlayerFsm_.SetState(OtherState::GoalkeeperPlunge);
}

// --- Replays

float GameplayManager::RoundTrip() {
    const ServerConnection* connection = ServerConnection::Instance();
    return connection ? connection->GetConnectionRTTTotalSumMS() : 0;
}

float GameplayManager::GetGoalkeeperModeLagInput() const {
    return RoundTrip() * 1.35f + Vazizo::kStrikerFKInputLagMin;
}

// True when the ball is about to pass a remote keeper whose dive hasn't arrived yet. The bot can imitate that.
bool GameplayManager::NeedsReplay(const StateData& data) const {
    const OtherState other = otherPlayerFsm_.State();
    const BallPhysics& ball = *data.ballPhysics;
    if (IsReplayPending()) return false;
    if (data.aiEnabled) {
        const GoalkeeperAI& bot = *data.otherGoalkeeperAI;
        return other == OtherState::GoalkeeperThink && bot.replayShowCount < bot.replaysToShow &&
               ball.normalizedShotTime() > 0.5f;
    }
    return other == OtherState::WaitGoalkeeperData && !data.isPractice && !data.otherRecivedShot &&
           ball.willHitWall != 1 && data.IsShotOnTarget() &&
           data.otherGoalkeeper->gkPlaneBallIntersectTime - ball.shotTime() < 0.08f;
}

void GameplayManager::ReplayShoot(StateData& data) {
    if (IsReplayPending()) return;
    BallPhysics& ball = *data.ballPhysics;
    ReplayShootMatchTime = ball.startShotMatchTime + ball.lastTimeOffset;
    UseReplay = true;
    IsReplay = ball.canCollide = false;
    if (auto* analytics = VazizoAnalyticsEvents::Instance()) analytics->OnMatchReplay();
    UIFader::FadeInAndOut(0, 0.05f, 0.15f);
    StartRoutine(StartReplay());
}

// Starts the replay while the screen is dark. It waits by itself, since the fader does nothing while another fade runs.
engine::Routine GameplayManager::StartReplay() {
    co_await engine::Seconds(0.15);
    if (!gameStarted_ || !IsReplayPending()) co_return;
    StateData& data = stateData_;
    BallPhysics& ball = *data.ballPhysics;
    data.otherGoalkeeperAI->OnReplay(ball.shotTime() - ball.lastTimeOffset);
    ++data.otherGoalkeeperAI->replayShowCount;
    IsReplay = true;
    SetMatchTime(ReplayShootMatchTime);
    ball.DisableTrail();
    playerFsm_.SetState(State::PrepareShot);
    playerFsm_.SetState(State::Shoot);
    if (!data.aiEnabled) otherPlayerFsm_.SetState(OtherState::WaitGoalkeeperData);
}
