#include "match/StateData.h"

#include <algorithm>

#include "app/GameManager.h"
#include "app/PlayerData.h"
#include "career/tiers/TierData.h"
#include "engine/scene/Time.h"
#include "match/GameplayManager.h"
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
#include "physics/targets/TargetsManager.h"
#include "stage/camera/CameraManager.h"

using engine::SceneObject;

static void Show(SceneObject* object, bool shown) {
    if (object) object->SetActive(shown);
}

static SceneObject* ObjectOf(const engine::Component* component) {
    return component ? &component->Owner() : nullptr;
}

SceneObject* StateData::GetActiveBall() const {
    SceneObject* ball = ObjectOf(ballPhysics);
    return ball && ball->IsActive() ? ball : ObjectOf(otherBallPhysics);
}

void StateData::DisablePlayerModels() {
    for (PlayerShots* shots : {playerShots.Get(), otherPlayerShots.Get()})
        if (shots) Show(shots->striker, false);
    for (GoalkeeperBehaviour* keeper : {goalkeeper.Get(), otherGoalkeeper.Get()})
        if (keeper) Show(keeper->GKGraphics, false);
}

void StateData::StartGameTimer(double startUnixTime, float delay) {
    double ahead = startUnixTime + static_cast<double>(delay) * 1000 - PlayerData::currentServerUnixTimestamp();
    matchTime.Reset();
    matchTime.Start(static_cast<uint64_t>(std::max(ahead, 0.0)));
}

void StateData::OnStartGame(GameType type, GameStartFlags flags, const TierData& tierData) {
    if (GameManager* game = GameManager::Instance()) game->SetupForOffgame(false, true);
    if (!matchTime.IsRunning()) matchTime.Start();
    matchTimeOffset = 0;
    playerInputs->SetEnabled(true);
    playerInputs->RemoveAllEvents();
    goalkeeperInputs->RemoveAllEvents();
    for (const Ref<BallPhysics>& ball : playerBalls) Show(ObjectOf(ball), false);
    for (const Ref<BallPhysics>& ball : otherPlayerBalls) {
        if (auto* graphics = ball->Get<BallGraphics>()) graphics->ResetMaterial();
        Show(ObjectOf(ball), false);
    }
    Show(fireRing, false);
    for (BallBonus* bonus : {ballBonus.Get(), otherBallBonus.Get()}) {
        if (!bonus) continue;
        bonus->SetThunderBonus(false, true);
        bonus->SetGoldBonus(false);
    }

    gameType = type;
    miniGameType = tierData.miniGameType;
    miniGameData = tierData.miniGameData ? *tierData.miniGameData : MiniGameData();
    useWall = tierData.wallsRate == Rate::Always;
    useMovingTargets = tierData.movingTargetsRate > Rate::None;
    useSpecialMove = tierData.tricks;
    hasUsedSpecialMove = false;
    aiEnabled = Has(flags, GameStartFlags::AgainstBot);
    isPractice = Has(flags, GameStartFlags::Practice);
    isSinglePlayer = Has(flags, GameStartFlags::SinglePlayer);
    if (!isSinglePlayer) *GameManager::WaveModeEnabled = useWall;
    if (aiEnabled || isPractice || isSinglePlayer) {  // nobody else must draw the same
        randomSeed = engine::Time::TickCount();
        universalRandom.Seed(static_cast<uint64_t>(randomSeed));
    }

    auto begin = [&](BallPhysics* ball, PlayerShots* shots, bool plays) {
        Show(ObjectOf(ball), plays);
        if (shots) Show(shots->striker, plays);
        if (!plays) return;
        ball->OnStartGame(*this);
        shots->OnStartGame(*this);
    };
    begin(ballPhysics, playerShots, true);
    begin(otherBallPhysics, otherPlayerShots, !isPractice);
    if (ballBonus) ballBonus->Enable();
    if (wallManager && wallManager->wall) wallManager->wall->ResetOffset();

    for (GoalkeeperBehaviour* keeper : {goalkeeper.Get(), otherGoalkeeper.Get()}) keeper->OnStartGame(*this);
    if (gameType == GameType::PenaltyKicks) {
        if (aiEnabled) otherGoalkeeperAI->InitGoalkeeperAI();
        goalkeeperInputs->DisableInputs();
        if (targetsManager) targetsManager->OnQuitGame();
        if (wallManager) wallManager->HideWall();
        return;
    }
    if (targetsManager) targetsManager->OnStartGame(*this);
    if (wallManager) wallManager->OnStartGame(*this);
}

void StateData::OnQuitGame() {
    matchTime.Reset();
    for (BallPhysics* ball : {ballPhysics.Get(), otherBallPhysics.Get()})
        if (auto* sounds = ball ? ball->Get<BallSounds>() : nullptr) sounds->StopThunderLoop();
    Show(ObjectOf(otherBallPhysics), false);
    if (targetsManager) targetsManager->OnQuitGame();
    if (cameraManager) cameraManager->SetState(CamStates::None);
    playerInputs->DisableInputs();
    goalkeeperInputs->DisableInputs();
}
