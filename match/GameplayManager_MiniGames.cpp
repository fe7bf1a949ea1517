// Mini-games: their start, wind and fire ring, their limits, stars and end.
#include <algorithm>

#include "app/GameManager.h"
#include "app/sound/GameAudioManager.h"
#include "career/CareerStageData.h"
#include "engine/scene/Time.h"
#include "match/FireRing.h"
#include "match/GameplayManager.h"
#include "match/shooting/PlayerInputs.h"
#include "match/shooting/PlayerShots.h"
#include "net/ServerConnection.h"
#include "physics/ball/BallPhysics.h"
#include "physics/ball/BallSounds.h"
#include "physics/crossbar/CrossbarChallengeManager.h"
#include "physics/keeper/GoalkeeperInputs.h"
#include "physics/targets/TargetsManager.h"
#include "progression/minigames/BoxTakedownChallengeManager.h"
#include "screens/match/ingame/UIIngamePage.h"
#include "screens/match/pause/UIContinuePlayPanel.h"
#include "ui/UIFader.h"
#include "ui/UIManager.h"
#include "ui/UIRoot.h"

void GameplayManager::StartMiniGame(StateData& data) {
    const MiniGameType game = data.miniGameType;
    const bool keeps = game == MiniGameType::Goalkeeper;
    lastMinigameResult = 0;
    otherPlayerFsm_.SetState(keeps ? OtherState::Think : OtherState::Disabled);
    playerFsm_.SetState(keeps ? State::GoalkeeperPrepare : State::PrepareShot);
    if (game == MiniGameType::Crossbar) {
        CrossbarChallengeManager& crossbar = *Owner().GetBelow<CrossbarChallengeManager>(true);
        crossbar.Configure(data.miniGameData.crossbarChallengeConfig);
        crossbar.StartChallenge();
        data.StartMiniGameWall();
    }
    if (auto* boxes = game == MiniGameType::BoxTakedown ? BoxTakedownChallengeManager::Instance() : nullptr) {
        boxes->Configure(data.miniGameData);
        boxes->StartChallenge();
    }
    if (ServerConnection* connection = game == MiniGameType::LuckyShot ? nullptr : ServerConnection::Instance())
        connection->SetPendingMatch(ServerConnection::PendingMatch::Minigame);
}

// --- Wind and fire ring

void GameplayManager::OnSpawnTargets() {
    const StateData& data = stateData_;
    bool mayTurn = data.IsMiniGame(MiniGameType::TargetShoting) && data.miniGameData.useWind;
    if (mayTurn && data.ballPhysics->hasHitTarget) NewWind();
}

void GameplayManager::NewWind() {
    DrawWind(false);
}

void GameplayManager::DrawWind(bool isFirst) {
    StateData& data = stateData_;
    using Directions = Vazizo::WindDirectionCriteria;
    const bool noUpwards = data.IsMiniGame(MiniGameType::BoxTakedown);
    const WindConfig& config = data.miniGameData.windConfig;
    if (isFirst) windAngle.reset();
    windForce = engine::Random::Shared().Range(config.accelerationMin, config.accelerationMax);
    windAngle = Vazizo::GetRandomWindDirection(noUpwards ? Directions::NoUpwards : Directions::All, windAngle);
    const auto angle = static_cast<float>(*windAngle);
    data.ballPhysics->windAcceleration = windForce;
    data.ballPhysics->windDir = engine::Quaternion::Euler(0, 0, -angle) * engine::Vector3::Right();
    if (UIIngamePage* page = Page()) page->UpdateWindUi(windForce, angle, !isFirst);
}

void GameplayManager::PlaceFireRing(bool isFirst) {
    const StateData& data = stateData_;
    const std::vector<TargetBase*> targets = data.targetsManager->GetActiveTargets();
    FireRing& ring = *fireRing->Get<FireRing>();
    ring.Place(data.playerShots->startPosition, (targets.empty() ? *goalCenter : targets[0]->Owner()).Position());
    if (!isFirst) ring.DrawSwing(data.miniGameData.fireRingConfig);
}

// --- The keeper's mini-game

// The next shot is set up while the screen is dark. With a popup open there is no fade, since it would cover the popup.
void GameplayManager::OnKeeperGameShotOver(StateData& data) {
    const float rested = data.otherBallPhysics->shotTime() - data.otherBallPhysics->shotDuration();
    const UIManager* screens = UIManager::Get();
    const bool isInMenu = screens && screens->FrontPopup();
    if (rested > 1.48f && !isInMenu && !UIFader::IsActive()) UIFader::FadeToBlack(0.25f);
    if (rested <= 1.8f) return;
    UIFader::FadeToTransparent(0.25f);
    data.otherPlayerShots->MoveToNextPosition(data, false);
    data.ResetPlungeQueue();
    otherPlayerFsm_.SetState(OtherState::Think);
    playerFsm_.SetState(State::GoalkeeperPrepare);
    if (UIIngamePage* page = Page()) page->UpdateShotCount(-1);
}

// --- Stars and limits

int GameplayManager::checkStars(int score) const {
    const GameManager* game = GameManager::Instance();
    const CareerStageData* stage = game ? game->CurrentCareerStageData.get() : nullptr;
    if (!stage || stage->StarsDataList.size() < 2) return 0;
    const std::vector<CareerStarsData>& rows = stage->StarsDataList;
    if (stateData_.gameType == GameType::PenaltyKicks)
        return rows.size() > 2 && score <= rows[2].value ? 3 : score <= rows[1].value ? 2 : 1;
    const auto missed = std::ranges::find_if(rows, [&](const CareerStarsData& row) { return score < row.value; });
    return static_cast<int>(missed - rows.begin());
}

void GameplayManager::checkMinigameEnded() {
    StateData& data = stateData_;
    MiniGameData& game = data.miniGameData;
    const int stars = lastMinigameResult = MedalsCountLives(game) ? 0 : checkStars(data.score.hitShot);
    if (stars >= 3) return ShowEndMinigame(stars);

    if (data.miniGameType == MiniGameType::Goalkeeper) {
        if (game.redBlueConfig.shotCount > 0 || data.otherBallPhysics->physicsEnabled) return;
        data.goalkeeperInputs->inputsEnabled = false;
        return OnMiniGameLimit(stars, UIContinuePlayPanel::LifeLimit);
    }
    if (game.useTimeLimit) {
        // In a very long frame, the match time moves on by more than the game. The player doesn't pay for the
        // difference, but gains no time either if his has only just started.
        const float lost = engine::Time::UnscaledDelta() - engine::Time::UnscaledStep();
        if (data.matchTime.IsRunning()) game.timeOffset += std::min(lost, GetMatchTime() - game.timeOffset);
        game.timeRemaining = game.timeLimit - (GetMatchTime() - game.timeOffset);
    }
    const bool hasBoxes = data.miniGameType == MiniGameType::BoxTakedown;  // it checks the lives itself
    const bool isOutOfTime = game.useTimeLimit && game.timeRemaining <= 0;
    const bool isOutOfLives = game.useLifesLimit && game.lifesRemaining <= 0 && !hasBoxes;
    if (!(isOutOfTime || isOutOfLives) || data.ballPhysics->physicsEnabled || data.swipeStarted) return;
    if (hasBoxes) data.playerInputs->DisableInputs();
    data.playerInputs->inputsEnabled = false;
    OnMiniGameLimit(stars, isOutOfTime ? UIContinuePlayPanel::TimeLimit : UIContinuePlayPanel::LifeLimit);
}

// Time or lives have run out. Without a star, the player may buy more of them.
void GameplayManager::OnMiniGameLimit(int stars, int loseReason) {
    if (stars >= 1) return ShowEndMinigame(stars);
    UIRoot& root = *UIRoot::Instance();
    if (root.continuePlayPanel.IsActive()) return;
    PauseMatchTime();
    Page()->HideBonusSigns();
    if (loseReason == UIContinuePlayPanel::TimeLimit) {
        GameAudioManager::Instance()->PlaySound("single_whistle", 0.4f);
        GameAudioManager::Instance()->PlayGoalPostExultSoundFK();
    }
    root.ShowContinuePlayPanel(loseReason);
}

// --- The end of a mini-game

void GameplayManager::ShowEndMinigame(int playerWin) {
    showEndMinigameRoutine_.Stop();
    showEndMinigameRoutine_ = StartRoutine(EndMinigame(playerWin));
}

engine::Routine GameplayManager::EndMinigame(int stars) {
    ServerConnection& connection = *ServerConnection::Instance();
    GameManager& game = *GameManager::Instance();
    const std::shared_ptr<CareerStageData> stage = *GameManager::isInCareerMode ? game.CurrentCareerStageData : nullptr;
    minigameEnded_ = true;
    lastMinigameResult = stars;  // SetPendingMatch() saves it
    connection.SetPendingMatch(ServerConnection::PendingMatch::Minigame);

    if (gameStarted_ || isWinningShotShown_) {
        isWinningShotShown_ = true;
        SetPlaying(false);
        Page()->HideBonusSigns();
        stateData_.ballPhysics->Get<BallSounds>()->StopThunderLoop();  // it announces the next ball, but none comes
        if (stars >= 3) co_await engine::Seconds(1.2);
        while (stateData_.ballPhysics->physicsEnabled) co_await engine::NextFrame();
        // The match has stopped, so nothing else calls this after the winning shot.
        if (CrossbarChallengeManager* crossbar = CrossbarChallengeManager::Running()) crossbar->OnShotEnd();
        QuitGame(false);

        const int score = stateData_.score.hitShot;
        if (stars >= 1) Page()->SetOpponentHits(0);
        stars >= 1 ? connection.CurrentEndGameStatus.SetMatchWon(score, 0)
                   : connection.CurrentEndGameStatus.SetMatchLost(score, 0);
        if (stage) stage->starsWon = std::max(stars, 0);
        engine::Routine reward = game.Reward({});
        co_await reward;
        UIManager::Get()->PopPopup();
        game.OnChangingToPage("RewardPage", true);
        UIManager::Get()->GoToPage("RewardPage");
    }
    if (stage && stage->ID >= 0) connection.CheckForPendingMatch(ServerConnection::PendingMatch::Minigame);
    connection.state = ClientState::Offgame;
}
