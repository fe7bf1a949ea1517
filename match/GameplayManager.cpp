// The frame of every match. GameplayManager_Shooting.cpp has the player's turn to shoot, _Keeper the goal's keeper.
#include "match/GameplayManager.h"

#include "app/GameplaySounds.h"
#include "core/Order.h"
#include "core/TimeManager.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Material.h"
#include "engine/draw/MeshRenderer.h"
#include "engine/scene/Time.h"
#include "match/shooting/InputUtils.h"
#include "match/shooting/PlayerInputs.h"
#include "match/shooting/PlayerShots.h"
#include "match/shooting/ShootPosition.h"
#include "match/shooting/ShootPositionsGroup.h"
#include "match/Vazizo.h"
#include "match/wall/WallManager.h"
#include "physics/ball/BallBonus.h"
#include "physics/ball/BallPhysics.h"
#include "physics/keeper/GoalkeeperAI.h"
#include "physics/keeper/GoalkeeperBehaviour.h"
#include "physics/net/GoalNetPhysics.h"
#include "physics/targets/TargetsManager.h"
#include "screens/match/ingame/UIIngamePage.h"
#include "stage/camera/CameraManager.h"
#include "stage/lighting/LightingManager.h"
#include "ui/UIRoot.h"

using engine::SceneObject;
using engine::Vector3;

DESCRIBE(GameplayManager) {
    type.FrameOrder(FrameRank::MatchManager);
    FIELDS(fieldCenter, goalCenter, goal, goalKeeperModeMats, shooterModeMats, net, player, otherPlayer, mainCamera,
           lightManager, fireRing, playerBalls, opponentBalls, disableObjectsInGame);
    METHODS(GetMatchTime, GetPlayerState);
}

static constexpr float kFixedStep = 1.0f / 60;

// --- Creation

void GameplayManager::OnCreate() {
    TimeSource* clock = TimeManager::Instance()->MasterSource();
    clock->fixedDeltaTime = kFixedStep;  // slow motion goes out from it
    engine::Time::SetFixedDelta(kFixedStep);
    InputUtils::SetBaseScreenInches(5);

    MakeStateData();
    playerFsm_.target = otherPlayerFsm_.target = &stateData_;
    playerFsm_.timeSource = otherPlayerFsm_.timeSource = clock;
    auto call = [this](void (GameplayManager::*handler)(StateData&)) {
        return [this, handler](StateData* data, float) { (this->*handler)(*data); };
    };
    using M = GameplayManager;
    playerFsm_.AddState(State::PrepareShot, call(&M::OnPrepareShotEnter), {}, {}, call(&M::OnPrepareShotExit));
    playerFsm_.AddState(State::Shoot, call(&M::OnShootEnter), call(&M::OnShootExec), {}, call(&M::OnShootExit));
    playerFsm_.AddState(State::WaitEndTurnStriker, {}, {}, {}, {});
    otherPlayerFsm_.AddState(OtherState::Disabled, {}, {}, {}, {});
    otherPlayerFsm_.AddState(OtherState::GoalkeeperThink, call(&M::OnOtherGoalkeeperThinkEnter),
                             call(&M::OnOtherGoalkeeperThinkExec), {}, {});
    otherPlayerFsm_.AddState(OtherState::GoalkeeperPlunge, call(&M::OnOtherGoalkeeperPlungeEnter), {},
                             call(&M::OnOtherGoalkeeperPlungeFixedExec), call(&M::OnOtherGoalkeeperPlungeExit));
    otherPlayerFsm_.AddState(OtherState::WaitEndTurnGoalkeeper, {}, {}, {}, {});

    stateData_.DisablePlayerModels();
}

UIIngamePage* GameplayManager::Page() {
    return UIRoot::Instance() ? UIRoot::Instance()->IngamePage.Get() : nullptr;
}

void GameplayManager::MakeStateData() {
    StateData& data = stateData_;
    data.fieldCenter = fieldCenter;
    data.goalCenter = goalCenter;
    data.goalNet = net;
    data.lightManager = lightManager;
    data.fireRing = fireRing;
    if (fireRing) data.fireRingShadow = fireRing->FindChild("ShadowPlane");
    if (player) {
        data.playerInputs = player->GetBelow<PlayerInputs>(true);
        data.playerShots = player->GetBelow<PlayerShots>(true);
        data.goalkeeperInputs = player->GetBelow<GoalkeeperInputs>(true);
        data.goalkeeper = player->GetBelow<GoalkeeperBehaviour>(true);
    }
    if (otherPlayer) {
        data.otherPlayerShots = otherPlayer->GetBelow<PlayerShots>(true);
        data.otherGoalkeeperAI = otherPlayer->GetBelow<GoalkeeperAI>(true);
        data.otherGoalkeeper = otherPlayer->GetBelow<GoalkeeperBehaviour>(true);
    }

    data.playerBalls = playerBalls;
    data.otherPlayerBalls = opponentBalls;
    for (const auto& ball : playerBalls) ball->shots = data.playerShots;
    for (const auto& ball : opponentBalls) ball->shots = data.otherPlayerShots;
    if (!playerBalls.empty()) {
        data.ballPhysics = playerBalls.front();
        data.ballBonus = playerBalls.front()->Get<BallBonus>();
    }
    if (!opponentBalls.empty()) {
        data.otherBallPhysics = opponentBalls.front();
        data.otherBallBonus = opponentBalls.front()->Get<BallBonus>();
    }

    data.targetsManager = Owner().Get<TargetsManager>();
    data.wallManager = Owner().Get<WallManager>();
    if (data.targetsManager) data.targetsManager->goalCenter = goalCenter;
    if (data.wallManager) data.wallManager->goalCenter = goalCenter;
    data.cameraManager = mainCamera;
    if (mainCamera) {
        mainCamera->Init(data);
        mainCamera->Get<engine::Camera>()->SetEnabled(false);
    }
}

// --- Start and end

void GameplayManager::StartGame(GameType gameType, GameStartFlags flags, const TierData& tierData) {
    UIIngamePage* page = Page();
    if (page) page->ResetFeintsToggle();
    SetupWeather(gameType, tierData);
    gameStarted_ = true;
    minigameEnded_ = UseReplay = IsReplay = false;
    if (page) page->SetVisibleHitShotOppDest(false, 0);
    mainCamera->Get<engine::Camera>()->SetEnabled(true);
    mainCamera->SetState(CamStates::None);
    for (const auto& object : disableObjectsInGame) object->SetActive(false);
    for (ShotDistance distance : {ShotDistance::Near, ShotDistance::Mid, ShotDistance::Far})
        for (ShootPositionsGroup* group : ShootPositionsGroup::Of(distance))
            if (group->gameType == gameType)
                for (ShootPosition* spot : group->Spots()) spot->ResetFlags();

    StateData& data = stateData_;
    data.OnStartGame(gameType, flags, tierData);
    for (BallPhysics* ball : {data.ballPhysics.Get(), data.otherBallPhysics.Get()})
        if (ball) ball->UndoShot();
    if (data.isPractice)
        for (BallBonus* bonus : {data.ballBonus.Get(), data.otherBallBonus.Get()})
            if (bonus) bonus->ResetParams();
    playerFsm_.SetState(State::PrepareShot);
    const bool botKeeps = gameType == GameType::PenaltyKicks && data.aiEnabled;
    otherPlayerFsm_.SetState(botKeeps ? OtherState::GoalkeeperThink : OtherState::Disabled);
    if (botKeeps && data.useWall && data.wallManager) {
        data.wallManager->ResetWallCountInGK(data.randomSeed);
        data.wallManager->Setup(data);
        data.wallManager->ShowWallInGoalKeeper();
    }
    if (auto* sounds = Owner().Get<GameplaySounds>()) {
        sounds->PlayAmbientSound();
        sounds->StartRandomSounds();
    }
}

void GameplayManager::QuitGame(bool /*aborted*/) {
    StateData& data = stateData_;
    if (auto* sounds = Owner().Get<GameplaySounds>()) {
        sounds->StopAmbientSound();
        sounds->StopRandomSounds();
    }
    data.OnQuitGame();
    for (BallBonus* bonus : {data.ballBonus.Get(), data.otherBallBonus.Get()})
        if (bonus) bonus->ResetParams();
    if (fireRing) fireRing->SetActive(false);
    if (data.ballPhysics) data.ballPhysics->Owner().SetActive(false);
    gameStarted_ = false;
    minigameEnded_ = true;
    data.DisablePlayerModels();
    for (PlayerShots* shots : {data.playerShots.Get(), data.otherPlayerShots.Get()})
        if (shots) shots->StopAllRoutines();
    for (GoalkeeperBehaviour* keeper : {data.goalkeeper.Get(), data.otherGoalkeeper.Get()}) keeper->StopAllRoutines();
    data.otherGoalkeeperAI->EndPlunge(data);
}

// --- The frame

void GameplayManager::OnFrame() {
    if (!gameStarted_) return;
    StateData& data = stateData_;
    if (!data.miniGameData.useFireRing) {
        auto decay = [](BallBonus* bonus, const PlayerShots* shots) {
            if (bonus && shots) bonus->UpdateBonusProgress(Vazizo::FireMode(shots->ballFire).decreaseMultiplier);
        };
        decay(data.ballBonus, data.playerShots);
        decay(data.otherBallBonus, data.otherPlayerShots);
    }
    playerFsm_.Update();
    otherPlayerFsm_.Update();
    if (data.targetsManager) data.targetsManager->UpdateTargets(data);
    if (data.wallManager) data.wallManager->UpdateWalls(data);
    if (data.isPractice && data.useStriker) data.playerShots->striker->SetActive(true);
}

void GameplayManager::OnFixedStep() {
    if (!gameStarted_) return;
    playerFsm_.FixedUpdate();
    otherPlayerFsm_.FixedUpdate();
}

float GameplayManager::GetMatchTime() {
    int frame = engine::Time::FrameCount();
    if (frame != timeFrame_ || stateData_.matchTimeOffset != timeOffset_) {
        timeFrame_ = frame;
        timeOffset_ = stateData_.matchTimeOffset;
        time_ = static_cast<float>(stateData_.matchTime.ElapsedMilliseconds() * 0.001) + timeOffset_;
    }
    return time_;
}

void GameplayManager::PauseMatchTime() {
    stateData_.matchTime.Stop();
}

void GameplayManager::UnPauseMatchTime() {
    if (!stateData_.matchTime.IsRunning()) stateData_.matchTime.Start();
}

// --- Wind

void GameplayManager::OnSpawnTargets() {
    const StateData& data = stateData_;
    bool mayTurn = data.IsMiniGame(MiniGameType::TargetShoting) && data.miniGameData.useWind;
    if (mayTurn && data.ballPhysics->hasHitTarget) NewWind();
}

void GameplayManager::NewWind() {
    StateData& data = stateData_;
    using Directions = Vazizo::WindDirectionCriteria;
    bool noUpwards = data.IsMiniGame(MiniGameType::BoxTakedown);
    const WindConfig& config = data.miniGameData.windConfig;
    float force = engine::Random::Shared().Range(config.accelerationMin, config.accelerationMax);
    windAngle = Vazizo::GetRandomWindDirection(noUpwards ? Directions::NoUpwards : Directions::All, windAngle);
    auto angle = static_cast<float>(*windAngle);
    data.ballPhysics->windAcceleration = force;
    data.ballPhysics->windDir = engine::Quaternion::Euler(0, 0, -angle) * Vector3::Right();
    if (UIIngamePage* page = Page()) page->UpdateWindUi(force, angle, true);
}

// --- What is seen

void GameplayManager::ChangeGoalMaterials(const std::vector<std::shared_ptr<engine::Material>>& materials) {
    constexpr const char* parts[] = {"Goal", "Goal/GoalNet"};
    for (size_t i = 0; i < std::size(parts) && i < materials.size() && goal; ++i) {
        SceneObject* part = goal->FindChild(parts[i]);
        auto* renderer = part ? part->Get<engine::Renderer>() : nullptr;
        if (renderer) renderer->SetSharedMaterial(materials[i]);
    }
}

void GameplayManager::IngameElementsHandling(bool isInGame) {
    if (!net || !net->Parent()) return;
    auto* cloth = net->Get<GoalNetPhysics>();
    net->Parent()->SetActive(isInGame || (cloth && !cloth->IsInited()));
}
