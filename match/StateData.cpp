// What each kind of match shows and starts. StateData_Plunges.cpp has the queue of dives.
#include "match/StateData.h"

#include "analytics/VazizoAnalyticsEvents.h"
#include "app/AssetBundleDownloadsManager.h"
#include "app/GameManager.h"
#include "career/CareerStageData.h"
#include "career/tiers/TierData.h"
#include "core/TimeManager.h"
#include "engine/scene/Time.h"
#include "match/bot/DressBot.h"
#include "match/bot/PlayerAI.h"
#include "match/GameplayManager.h"
#include "match/shooting/LookAtShotPos.h"
#include "match/shooting/PlayerInputs.h"
#include "match/shooting/PlayerShots.h"
#include "match/wall/Wall.h"
#include "match/wall/WallManager.h"
#include "physics/ball/BallBonus.h"
#include "physics/ball/BallGraphics.h"
#include "physics/ball/BallPhysics.h"
#include "physics/ball/BallSounds.h"
#include "physics/keeper/GoalkeeperAI.h"
#include "physics/keeper/GoalkeeperBehaviour.h"
#include "physics/keeper/LookAtTarget.h"
#include "physics/targets/TargetsManager.h"
#include "screens/match/ingame/UIIngamePage.h"
#include "stage/camera/CameraManager.h"
#include "ui/Show.h"

// --- Who is shown

engine::SceneObject* StateData::GetActiveBall() const {
    return ballPhysics->Owner().IsActive() ? &ballPhysics->Owner() : &otherBallPhysics->Owner();
}

BallPhysics* StateData::DecoyBall() const {
    const bool hasTwo = IsMiniGame(MiniGameType::Goalkeeper) && miniGameData.redBlueConfig.useRedBlue;
    return hasTwo && otherPlayerBalls.size() > 1 ? otherPlayerBalls[1].Get() : nullptr;
}

void StateData::DisablePlayerModels() {
    for (PlayerShots* shots : {playerShots.Get(), otherPlayerShots.Get()}) Show(shots->striker, false);
    for (GoalkeeperBehaviour* keeper : {goalkeeper.Get(), otherGoalkeeper.Get()}) Show(keeper->GKGraphics, false);
}

void StateData::ShowShooter(bool isPlayer) {
    Show(ballPhysics, isPlayer);
    Show(playerShots->striker, isPlayer);
    Show(otherBallPhysics, !isPlayer);
    Show(otherPlayerShots->striker, !isPlayer);
}

void StateData::HideOpponent() {
    Show(otherPlayerShots->striker, false);
    for (BallPhysics* ball : otherPlayerBalls) Show(ball, false);
}

void StateData::HideBalls() {
    for (BallPhysics* ball : playerBalls) Show(ball, false);
    for (BallPhysics* ball : otherPlayerBalls) Show(ball, false);
    Show(fireRing, false);
}

double StateData::MotionTime() const {
    return gameType == GameType::MiniGame ? TimeManager::time() : GameplayManager::Get()->GetMatchTime();
}

// --- The start of a match

void StateData::StartGameTimer(double startUnixTime, float delay) {
    matchTime.Reset();
    matchTime.StartFromServerTime(startUnixTime + static_cast<double>(delay) * 1000);
}

void StateData::TakeRules(GameType type, GameStartFlags flags, const TierData& tierData) {
    gameType = type;
    miniGameType = tierData.miniGameType;
    miniGameData = tierData.miniGameData ? *tierData.miniGameData : MiniGameData();
    useWall = tierData.wallsRate == Rate::Always;
    useMovingWall = tierData.movingWallSpeed > 0;
    useMovingTargets = tierData.movingTargetsRate > Rate::None;
    useSpecialMove = tierData.tricks;
    hasUsedSpecialMove = false;
    aiEnabled = Has(flags, GameStartFlags::AgainstBot);
    isPractice = Has(flags, GameStartFlags::Practice);
    isSinglePlayer = Has(flags, GameStartFlags::SinglePlayer);
    if (!isSinglePlayer) *GameManager::WaveModeEnabled = useWall;
    if (aiEnabled || isPractice || isSinglePlayer) {  // no remote player needs the same random numbers
        randomSeed = engine::Time::TickCount();
        universalRandom.Seed(static_cast<uint64_t>(randomSeed));
    }
}

void StateData::OnStartGame(GameType type, GameStartFlags flags, const TierData& tierData) {
    *GameManager::RewardHasBeenBlocked = false;
    AssetBundleDownloadsManager::PauseAssetBundles();
    if (GameManager* game = GameManager::Instance()) game->SetupForOffgame(false, true);
    if (!matchTime.IsRunning()) matchTime.Start();
    matchTimeOffset = 0;
    playerInputs->SetEnabled(true);
    playerInputs->RemoveAllEvents();
    goalkeeperInputs->RemoveAllEvents();
    HideBalls();
    for (BallPhysics* ball : otherPlayerBalls) ball->Get<BallGraphics>()->ResetMaterial();
    for (BallBonus* bonus : {ballBonus.Get(), otherBallBonus.Get()}) {
        bonus->Enable();
        bonus->SetThunderBonus(false, true);
        bonus->SetGoldBonus(false);
    }

    TakeRules(type, flags, tierData);
    StartSide(true);
    isPractice && !aiEnabled ? HideOpponent() : StartSide(false);
    wallManager->wall->ResetOffset();
    StartKeepers();
    if (gameType == GameType::Targets) SetupRace();
    if (gameType == GameType::PenaltyKicks) SetupFreeKicks();
    if (gameType == GameType::MiniGame) SetupMiniGame();
    if (auto* analytics = isPractice ? nullptr : VazizoAnalyticsEvents::Instance())
        analytics->OnGameStart(type, flags, tierData);
}

void StateData::StartSide(bool isPlayer) {
    BallPhysics* ball = isPlayer ? ballPhysics : otherBallPhysics;
    Show(ball, true);
    ball->OnStartGame(*this);
    (isPlayer ? playerShots : otherPlayerShots)->OnStartGame(*this);
}

// OnStartGame() shows the keepers if the match has any. The figures then also turn their heads towards aim and ball.
void StateData::StartKeepers() {
    for (GoalkeeperBehaviour* keeper : {goalkeeper.Get(), otherGoalkeeper.Get()}) keeper->OnStartGame(*this);
    if (!HasKeepers()) return;
    goalkeeperInputs->DisableInputs();
    for (PlayerShots* side : {playerShots.Get(), otherPlayerShots.Get()}) {
        for (auto* head : side->Owner().GetAllBelow<LookAtShotPos>(true)) head->SetEnabled(true);
        for (auto* head : side->Owner().GetAllBelow<LookAtTarget>(true)) head->SetEnabled(true);
    }
}

void StateData::SetupRace() {
    targetsManager->OnStartGame(*this);
    wallManager->OnStartGame(*this);
    if (aiEnabled) otherPlayerAI->InitPlayerAI(gameType);
}

void StateData::SetupFreeKicks() {
    targetsManager->OnQuitGame();
    wallManager->HideWall();
    if (!aiEnabled) return;
    otherPlayerAI->InitPlayerAI(gameType);
    otherGoalkeeperAI->InitGoalkeeperAI();
}

void StateData::SetupMiniGame() {
    GameplayManager& manager = *GameplayManager::Get();
    UIIngamePage* page = miniGameType == MiniGameType::LuckyShot ? nullptr : GameplayManager::Page();
    matchTime.Stop();  // until the countdown is over
    playerInputs->DisableInputs();
    if (page) page->ShowTimeCountdown();
    useMovingTargets = miniGameData.useMovingTargets;
    useWall = miniGameData.useWall;
    useMovingWall = miniGameData.wallConfig.moving;
    *GameManager::WaveModeEnabled = miniGameData.useWaves;
    targetsManager->OnQuitGame();
    wallManager->HideWall();
    if (miniGameType == MiniGameType::Goalkeeper) return SetupKeeperGame();

    if (page) page->SetupUiForTargetShootingMiniGame(*this);
    HideOpponent();
    if (HasTargets()) SetupRace();
    playerShots->PrepareNewShot(*this);
    if (UsesFireRing()) {
        ballBonus->Disable();
        Show(fireRing, true);
        manager.PlaceFireRing(true);
    }
    if (miniGameData.useWind && (HasTargets() || miniGameType == MiniGameType::BoxTakedown)) manager.DrawWind(true);
}

void StateData::SetupKeeperGame() {
    StartSide(false);
    if (const auto& stage = GameManager::Instance()->CurrentCareerStageData)
        otherPlayerAI->skillLevel = stage->AiSkillLevel;
    otherPlayerAI->InitPlayerAI(gameType);
    DressBot(otherPlayerAI->skillLevel, miniGameData.redBlueConfig.useRedBlue);
    if (UIIngamePage* page = GameplayManager::Page()) page->SetupUiForRedBlueMiniGame(*this);
    ballBonus->Disable();
    if (BallPhysics* decoy = DecoyBall()) {
        decoy->Get<BallBonus>()->Disable();
        decoy->OnStartGame(*this);
    }
    StartMiniGameWall();
    aiEnabled = true;
}

void StateData::StartMiniGameWall() {
    if (useWall) wallManager->OnStartGame(*this);  // in a single player's game, this shows it at once
}

// --- The end of a match

void StateData::OnQuitGame() {
    matchTime.Reset();
    for (BallPhysics* ball : {ballPhysics.Get(), otherBallPhysics.Get()}) ball->Get<BallSounds>()->StopThunderLoop();
    HideBalls();
    wallManager->HideWall();
    DisablePlayerModels();
    ResetPlungeQueue();
    targetsManager->OnQuitGame();
    cameraManager->SetState(CamStates::None);
    playerInputs->DisableInputs();
    goalkeeperInputs->DisableInputs();
}
