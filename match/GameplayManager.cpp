// Creation, the frame and the match's time.
#include "match/GameplayManager.h"

#include "app/resources/FrameDelayer.h"
#include "app/state/AppStateManager.h"
#include "core/Order.h"
#include "core/TimeManager.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Material.h"
#include "engine/draw/MeshRenderer.h"
#include "engine/scene/Time.h"
#include "engine/ui/Text.h"
#include "match/bot/PlayerAI.h"
#include "match/FireRing.h"
#include "match/shooting/InputUtils.h"
#include "match/shooting/PlayerInputs.h"
#include "match/shooting/PlayerShots.h"
#include "match/wall/WallManager.h"
#include "physics/ball/BallBonus.h"
#include "physics/ball/BallGraphics.h"
#include "physics/ball/BallPhysics.h"
#include "physics/keeper/GoalkeeperAI.h"
#include "physics/keeper/GoalkeeperBehaviour.h"
#include "physics/net/GoalNetPhysics.h"
#include "physics/targets/TargetsManager.h"
#include "screens/match/ingame/UIIngamePage.h"
#include "stage/camera/CameraManager.h"
#include "stage/lighting/LightingManager.h"
#include "stage/render/MeshRendererDeactivator.h"
#include "ui/Show.h"
#include "ui/UIRoot.h"

using engine::SceneObject;

DESCRIBE(GameplayManager) {
    type.FrameOrder(FrameRank::MatchManager);
    FIELDS(fieldCenter, goalCenter, goal, goalKeeperModeMats, shooterModeMats, net, player, otherPlayer, mainCamera,
           lightManager, fireRing, playerBalls, opponentBalls, disableObjectsInGame, cheatText, IsReplay,
           lastMinigameResult);
    METHODS(GetMatchTime, GetPlayerState, GetOtherPlayerState, IsGameStarted, ChangeCheatMode, ChangeUseStriker,
            ShowEndMinigame, SwitchToGoalkeeper, SwitchToStriker, OnOpponentLeaveReceived);
}

static constexpr float kFixedStep = 1.0f / 60;

UIIngamePage* GameplayManager::Page() {
    return UIRoot::Instance() ? UIRoot::Instance()->IngamePage.Get() : nullptr;
}

// --- Creation

void GameplayManager::OnCreate() {
    TimeSource* clock = TimeManager::Instance()->MasterSource();
    clock->fixedDeltaTime = kFixedStep;  // slow motion scales this
    engine::Time::SetFixedDelta(kFixedStep);
    InputUtils::SetBaseScreenInches(5);

    MakeStateData();
    playerFsm_.target = otherPlayerFsm_.target = &stateData_;
    playerFsm_.timeSource = otherPlayerFsm_.timeSource = clock;
    AddStates();
    stateData_.DisablePlayerModels();
}

void GameplayManager::AddStates() {
    using M = GameplayManager;
    using Handler = void (M::*)(StateData&);
    auto call = [this](Handler handler) {
        return [this, handler](StateData* data, double) {
            if (handler) (this->*handler)(*data);
        };
    };
    auto add = [&](auto& machine, auto state, Handler enter = {}, Handler frame = {}, Handler step = {},
                   Handler exit = {}) { machine.AddState(state, call(enter), call(frame), call(step), call(exit)); };

    add(playerFsm_, State::PrepareShot, &M::OnPrepareShotEnter, {}, {}, &M::OnPrepareShotExit);
    add(playerFsm_, State::Shoot, &M::OnShootEnter, &M::OnShootExec, {}, &M::OnShootExit);
    add(playerFsm_, State::GoalkeeperPrepare, &M::OnGoalkeeperPrepareEnter, &M::OnGoalkeeperPrepareExec);
    add(playerFsm_, State::GoalkeeperPlunge, &M::OnGoalkeeperPlungeEnter, {}, &M::OnGoalkeeperPlungeFixedExec);
    for (State idle : {State::WaitEndTurnStriker, State::WaitEndTurnGoalkeeper, State::Wait}) add(playerFsm_, idle);

    using enum OtherState;
    auto& other = otherPlayerFsm_;
    add(other, Think, &M::OnOtherPlayerThinkEnter, &M::OnOtherPlayerThinkExec, {}, &M::OnOtherPlayerThinkExit);
    add(other, Shoot, &M::OnOtherPlayerShootEnter, &M::OnOtherPlayerShootExec, {}, &M::OnOtherPlayerShootExit);
    add(other, GoalkeeperThink, &M::OnOtherGoalkeeperThinkEnter, &M::OnOtherGoalkeeperThinkExec);
    add(other, GoalkeeperPlunge, &M::OnOtherGoalkeeperPlungeEnter, {}, &M::OnOtherGoalkeeperPlungeFixedExec,
        &M::OnOtherGoalkeeperPlungeExit);
    add(other, WaitShotData, &M::OnOtherPlayerWaitShotDataEnter, &M::OnOtherPlayerWaitShotDataExec);
    add(other, WaitGoalkeeperData, &M::OnOtherWaitGoalkeeperDataEnter, &M::OnOtherWaitGoalkeeperDataFixedExec);
    for (OtherState idle : {Disabled, WaitEndTurnStriker, WaitEndTurnGoalkeeper}) add(other, idle);
    other.SetState(Disabled);
}

void GameplayManager::MakeStateData() {
    StateData& data = stateData_;
    data.fieldCenter = fieldCenter;
    data.goalCenter = goalCenter;
    data.goalNet = net;
    data.lightManager = lightManager;
    data.fireRing = fireRing;
    data.fireRingShadow = fireRing->FindChild("ShadowPlane");

    data.playerInputs = player->GetBelow<PlayerInputs>(true);
    data.playerShots = player->GetBelow<PlayerShots>(true);
    data.goalkeeperInputs = player->GetBelow<GoalkeeperInputs>(true);
    data.goalkeeper = player->GetBelow<GoalkeeperBehaviour>(true);
    data.playerBalls = playerBalls;
    data.ballPhysics = playerBalls.front();
    data.ballBonus = data.ballPhysics->Get<BallBonus>();
    for (const auto& ball : playerBalls) ball->shots = data.playerShots;

    data.otherPlayerAI = otherPlayer->GetBelow<PlayerAI>(true);
    data.otherPlayerShots = otherPlayer->GetBelow<PlayerShots>(true);
    data.otherGoalkeeperAI = otherPlayer->GetBelow<GoalkeeperAI>(true);
    data.otherGoalkeeper = otherPlayer->GetBelow<GoalkeeperBehaviour>(true);
    data.otherPlayerBalls = opponentBalls;
    data.otherBallPhysics = opponentBalls.front();
    data.otherBallBonus = data.otherBallPhysics->Get<BallBonus>();
    for (const auto& ball : opponentBalls) ball->shots = data.otherPlayerShots;

    data.targetsManager = Owner().Get<TargetsManager>();
    data.wallManager = Owner().Get<WallManager>();
    data.targetsManager->goalCenter = data.wallManager->goalCenter = goalCenter;
    data.cameraManager = mainCamera;
    mainCamera->Init(data);
    mainCamera->Get<engine::Camera>()->SetEnabled(false);
}

// --- Updates

void GameplayManager::OnFrame() {
    if (!gameStarted_) return;
    StateData& data = stateData_;
    if (!data.UsesFireRing()) {
        data.ballBonus->UpdateBonusProgress(Vazizo::FireMode(data.playerShots->ballFire).decreaseMultiplier);
        data.otherBallBonus->UpdateBonusProgress(Vazizo::FireMode(data.otherPlayerShots->ballFire).decreaseMultiplier);
    }
    playerFsm_.Update();
    otherPlayerFsm_.Update();
    if (data.gameType == GameType::Targets && data.otherPlayerActive()) ShowOpponentBesidePlayer(data);
    data.targetsManager->UpdateTargets(data);
    data.wallManager->UpdateWalls(data);
    if (data.gameType == GameType::MiniGame && data.miniGameType != MiniGameType::LuckyShot) {
        checkMinigameEnded();
        if (data.UsesFireRing() && data.miniGameData.fireRingConfig.moving) fireRing->Get<FireRing>()->Swing();
    }
    if (data.isPractice && data.useStriker && !data.HasKeepers()) data.playerShots->striker->SetActive(true);
}

void GameplayManager::OnFixedStep() {
    if (!gameStarted_) return;
    playerFsm_.FixedUpdate();
    otherPlayerFsm_.FixedUpdate();
}

// Reports the kind of match and the step to AppStateManager.
void GameplayManager::ReportStep(const char* step) const {
    using enum StateManagement::State;
    constexpr StateManagement::State miniGames[] = {Ingame_Minigame_Striker, Ingame_Minigame_Crossbar,
                                                    Ingame_Minigame_Goalkeeper, Ingame_Minigame_BoxTakedown,
                                                    Ingame_LuckyShot};
    const GameType game = stateData_.gameType;
    const bool keeps = GetActiveGoalkeeper() == stateData_.goalkeeper;
    const auto mode = game == GameType::Targets    ? Ingame_ShootingRace
                      : game == GameType::MiniGame ? miniGames[static_cast<size_t>(stateData_.miniGameType)]
                      : keeps                      ? Ingame_FreeKicks_Goalkeeper
                                                   : Ingame_FreeKicks_Striker;
    StateManagement::AppStateManager::Report(mode, step);
}

// --- Time

float GameplayManager::GetMatchTime() {
    int frame = engine::Time::FrameCount();
    if (frame != timeFrame_ || stateData_.matchTimeOffset != timeOffset_) {
        timeFrame_ = frame;
        timeOffset_ = stateData_.matchTimeOffset;
        time_ = static_cast<float>(stateData_.matchTime.ElapsedMilliseconds() * 0.001) + timeOffset_;
    }
    return time_;
}

void GameplayManager::SetMatchTime(float time) {
    stateData_.matchTimeOffset -= GetMatchTime() - time;
}

void GameplayManager::PauseMatchTime() {
    stateData_.matchTime.Stop();
}

void GameplayManager::UnPauseMatchTime() {
    if (!stateData_.matchTime.IsRunning()) stateData_.matchTime.Start();
}

bool GameplayManager::Rollback(BallPhysics& ball, GoalkeeperBehaviour& keeper, float newMatchTime) {
    const float back = GetMatchTime() - newMatchTime;
    float more = 0;
    if (!ball.Rollback(back, more)) return false;
    stateData_.matchTimeOffset -= back + more;
    keeper.OnRollback(back + more);
    return true;
}

// --- Visible objects, and their materials

void GameplayManager::ShowViewOf(bool keeper) {
    ChangeGoalMaterials(keeper ? goalKeeperModeMats : shooterModeMats);
    if (lightManager) lightManager->SetState(keeper ? LightStates::Goalkeeper : LightStates::Striker);
    ToggleTouchSpeed(false, true);
    if (SceneObject* object = meshRendererDeactivator_ ? nullptr : engine::World::Find("MeshRendererDeactivator"))
        meshRendererDeactivator_ = object->Get<MeshRendererDeactivator>();
    if (!meshRendererDeactivator_) return;
    meshRendererDeactivator_->ActivateSet(keeper ? 1 : 0);
    meshRendererDeactivator_->DeactivateSet(keeper ? 0 : 1);
}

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

void GameplayManager::FillInFrameDelayer(FrameDelayer& frameDelayer, const SceneObject& camera) {
    std::vector<engine::Ref<SceneObject>> objects;
    for (const auto& ball : opponentBalls) {
        ball->Owner().SetPosition(camera.ToWorld({0.5f * static_cast<float>(objects.size()), 0, 20}));
        ball->Get<BallGraphics>()->SetRedAndBlueBall(objects.empty());
        objects.emplace_back(&ball->Owner());
    }
    frameDelayer.AddRequest(std::make_shared<FrameDelayedObjectActivationRequest>(std::move(objects)));
}

void GameplayManager::OnFrameDelayerEnded() {
    for (const auto& ball : opponentBalls) Show(ball, false);
}
