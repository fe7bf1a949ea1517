#include "stage/camera/CameraManager.h"

#include <algorithm>
#include <cmath>

#include "core/Order.h"
#include "core/TimeManager.h"
#include "engine/animation/ClipPlayer.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Screen.h"
#include "engine/scene/Time.h"
#include "match/shooting/PlayerShots.h"
#include "match/StateData.h"
#include "match/Vazizo.h"
#include "physics/ball/BallPhysics.h"
#include "physics/keeper/GoalkeeperBehaviour.h"
#include "progression/minigames/LuckyShotManager.h"
#include "stage/camera/CameraShake.h"
#include "stage/camera/CameraUtils.h"

using engine::Quaternion;
using engine::Vector3;

DESCRIBE_RECORD(CameraManager::FovSet) {
    FIELDS(logicalFov, graphicalFov);
}

DESCRIBE_RECORD(CameraManager::PerfectTouchLengths) {
    FIELDS(near, med, far);
}

DESCRIBE_RECORD(CameraManager::CamFovByAspectRatio) {
    FIELDS(startFromAspectRatio, shootingRaceFovSet, freeKicksFovSet, perfectTouchLengths);
}

DESCRIBE(CameraManager) {
    type.Needs<engine::Camera>();
    type.Needs<CameraShake>();
    type.FrameOrder(FrameRank::Cameras);
    FIELDS(camFovByAspectRatios);
}

static constexpr const char* kBagCutscene = "OpenBagCamera@";

CameraManager* CameraManager::Instance() {
    return *engine::instanceOf<CameraManager>;
}

// --- Set-up

void CameraManager::Init(StateData& stateData) {
    data_ = &stateData;
}

void CameraManager::OnCreate() {
    *engine::instanceOf<CameraManager> = this;
    camera_ = Get<engine::Camera>();
    shake_ = Get<CameraShake>();
    clips_ = Get<engine::ClipPlayer>();
    fsm_.target = this;
    fsm_.timeSource = TimeManager::Instance()->MasterSource();
    AddStates();
    fsm_.SetState(CamStates::None);
    std::stable_sort(camFovByAspectRatios.begin(), camFovByAspectRatios.end(),
                     [](const auto& a, const auto& b) { return a.startFromAspectRatio < b.startFromAspectRatio; });
    SelectCamFovSet();
}

CameraManager::CamFovByAspectRatio CameraManager::ChooseCamFovSet(float aspectRatio) const {
    for (const CamFovByAspectRatio& set : camFovByAspectRatios)
        if (set.startFromAspectRatio >= aspectRatio) return set;
    return camFovByAspectRatios.empty() ? CamFovByAspectRatio{} : camFovByAspectRatios.back();
}

void CameraManager::SelectCamFovSet() {
    fovData_ = ChooseCamFovSet(camera_->Aspect());
}

// --- States

void CameraManager::AddStates() {
    using S = CamStates;
    auto call = [](void (CameraManager::*handler)()) {
        return [handler](CameraManager* self, double) { (self->*handler)(); };
    };
    using M = CameraManager;
    fsm_.AddState(S::BagCutscene,
                  [](CameraManager* self, double) {
                      if (self->clips_) self->clips_->Play(kBagCutscene);
                  },
                  {}, {}, {});
    fsm_.AddState(S::FinishGameCutscene, call(&M::EnterFinishGame), {}, {}, {});
    fsm_.AddState(S::SpecialEventReward, call(&M::EnterSpecialEventReward), {}, {}, call(&M::ExitSpecialEventReward));
    fsm_.AddState(S::PrepareStriker, call(&M::PrepareStriker), call(&M::FollowWindow), {}, {});
    fsm_.AddState(S::StrikerBallFollow, {}, call(&M::FollowShot), {}, {});
    fsm_.AddState(S::StrikerBallLuckyShotFollow, {}, call(&M::FollowLuckyShot), {}, {});
    fsm_.AddState(S::PrepareStrikerReplay, call(&M::PrepareReplay), {}, {}, {});
    fsm_.AddState(S::StrikerBallReplayFollow, {}, call(&M::FollowReplay), {}, {});
    fsm_.AddState(S::PrepareGoalkeeper, call(&M::PrepareGoalkeeper), call(&M::AwaitShot), {}, {});
    fsm_.AddState(S::GoalkeeperBallFollow, [](CameraManager* self, double) { self->following_ = 0; },
                  call(&M::FollowOpponentsBall), {}, {});
}

void CameraManager::SetState(CamStates state) {
    if (state != CamStates::GoalkeeperBallFollow) keeperWait_.Finish(*camera_);
    fsm_.SetState(state);
}

void CameraManager::OnFrame() {
    bool isPlayedByClip = clips_ && clips_->IsPlaying();
    if (fsm_.State() == CamStates::None || isPlayedByClip) {
        place_ = Owner().Position();
        return fsm_.Update();
    }
    Owner().SetPosition(place_);
    fsm_.Update();
    place_ = Owner().Position();
    Shake();
}

void CameraManager::Shake() {
    Owner().Translate(Owner().Rotation() * shake_->GetNoiseOffset());
    shake_->UpdateShake(TimeManager::deltaTime());
}

void CameraManager::EnterFinishGame() {
    camera_->fieldOfView = 40;
    Owner().SetPosition({0, 8, 25});
    Owner().SetAngles({15, 180, 0});
    fsm_.SetState(CamStates::None);
}

void CameraManager::EnterSpecialEventReward() {
    clearBefore_ = camera_->clear;
    camera_->clear = engine::CameraClear::Nothing;
    camera_->fieldOfView = 40;
    shake_->ResetShake();
    Owner().SetPosition({0, 0.52f, -0.83f});
    Owner().SetAngles({346, 0, 0});
    place_ = Owner().Position();
}

void CameraManager::ExitSpecialEventReward() {
    camera_->clear = clearBefore_;
}

// --- Before the player's shot

static Vector3 BallBefore(const PlayerShots& shots) {
    return shots.startPosition + Vector3::Up() * Vazizo::kBallRadius;
}

static void Place(engine::SceneObject& camera, const PlayerShots& shots, const CameraUtils::Framing& framing) {
    Quaternion shot = Quaternion::LookRotation(shots.direction);
    camera.SetPosition(BallBefore(shots) + shot * framing.offset);
    camera.LookAt(BallBefore(shots) + shot * framing.target);
}

void CameraManager::PrepareStriker() {
    SelectCamFovSet();  // the window may have another shape by now
    preparedFor_ = engine::Screen::Size();
    const StateData& data = *data_;
    bool freeKicks = data.gameType == GameType::PenaltyKicks;
    const FovSet& fov = freeKicks ? fovData_.freeKicksFovSet : fovData_.shootingRaceFovSet;
    float distance = freeKicks         ? Vazizo::PK_cameraDistance
                     : data.useStriker ? Vazizo::cameraDistanceWithStriker
                                       : Vazizo::cameraDistance;
    CameraUtils::Framing framing = CameraUtils::GetBallOffsetAndTarget(
        distance, freeKicks ? Vazizo::PK_cameraBallScreenY : Vazizo::cameraBallScreenY,
        freeKicks ? Vazizo::PK_cameraAngle : Vazizo::cameraAngle, fov.logicalFov);
    if (data.IsMiniGame(MiniGameType::TargetShoting) && data.miniGameData.useWind) framing.offset.z -= 0.3f;
    strikerFov_ = fov.graphicalFov;
    Place(Owner(), *data.playerShots, framing);
    BeginShot();
}

// The player may change the size of the window before the shot.
void CameraManager::FollowWindow() {
    if (engine::Screen::Size() == preparedFor_) return;
    State() == CamStates::PrepareStriker ? PrepareStriker() : PrepareGoalkeeper();
}

void CameraManager::PrepareReplay() {
    Place(Owner(), *data_->playerShots, CameraUtils::GetRandomReplayConfig());
    BeginShot();
}

void CameraManager::BeginShot() {
    camera_->fieldOfView = strikerFov_;
    place_ = Owner().Position();
    ballArea_ = CameraUtils::ProjectSphere(BallBefore(*data_->playerShots), Vazizo::kBallRadius, *camera_);
    velocity_ = {};
    fovVelocity_ = 0;
    shake_->ResetShake();
}

// --- The player's shot in flight

void CameraManager::FollowShot() {
    if (!Vazizo::moveCamera) return;
    if (data_->ballPhysics->shouldUpdateCamera())
        Follow(*data_->ballPhysics, Shot::Plain);
    else
        Coast();
}

void CameraManager::FollowReplay() {
    if (Vazizo::moveCamera && data_->ballPhysics->shouldUpdateCamera()) Follow(*data_->ballPhysics, Shot::Replay);
    Shake();  // a second time in this frame; this one also stays in place_
}

void CameraManager::FollowLuckyShot() {
    LuckyShotManager* luckyShot = LuckyShotManager::Instance();
    if (!Vazizo::moveCamera || !luckyShot || !luckyShot->ShotOnGoing) return;
    if (nextTimeUpdatePosition_ && data_->ballPhysics->shouldUpdateCamera()) {
        Follow(*data_->ballPhysics, Shot::Lucky);
    } else if (nextTimeUpdatePosition_) {
        const float dt = TimeManager::deltaTime();
        velocity_ = MoveTowards(velocity_, Vector3::Zero(), 40 * dt);
        Owner().Translate(Owner().Right() * (velocity_.x * dt));
        fovVelocity_ = engine::MoveTowards(fovVelocity_, 0, 40 * dt);
    }
    nextTimeUpdatePosition_ = luckyShot->GetCameraRotation(Owner());
}

// Degrees a second: hard and long shots are followed faster.
float CameraManager::ZoomSpeed(Shot shot) const {
    const PlayerShots& shots = *data_->playerShots;
    float speed = 25 + (shot == Shot::Lucky ? 25.0f : 5.0f) * engine::Clamp01(shots.lastShot.strength);
    if (shots.currDistance == ShotDistance::Far) speed *= 1.135f;
    if (shots.currDistance == ShotDistance::Mid) {
        speed *= 1.12f;
        if (data_->gameType == GameType::PenaltyKicks && shot != Shot::Replay) speed *= 0.93f;
    }
    return shot == Shot::Lucky ? 1.2f * speed : speed;
}

// The camera's sideways speed for a ball at `x`, 0 to 1 across the screen; none around the middle.
static float Drive(float x) {
    if (x < 0.2f) return -32 * (0.2f - x);
    if (x < 0.4f) return -8 * (0.4f - x);
    if (x > 0.8f) return 32 * (x - 0.8f);
    if (x > 0.6f) return 8 * (x - 0.6f);
    return 0;
}

void CameraManager::Follow(const BallPhysics& ball, Shot shot) {
    float dt = TimeManager::deltaTime();
    if (dt <= 0) return;
    const bool isReplay = shot == Shot::Replay, isLucky = shot == Shot::Lucky;
    const float closestFov = isLucky ? 16 : 23;
    Vector3 target = ball.Owner().Position();
    float fov = CameraUtils::GetFov(target, Vazizo::kBallRadius, *camera_, ballArea_);
    camera_->fieldOfView =
        engine::SmoothDamp(camera_->fieldOfView, std::max(fov, closestFov), fovVelocity_, 0.2f, ZoomSpeed(shot), dt);

    Vector3 seen = camera_->WorldToViewport(target);
    float width = std::tan(camera_->fieldOfView * engine::kDegToRad / 2) * camera_->Aspect() * seen.z;
    float rise = data_->playerShots->currDistance == ShotDistance::Mid ? 1.9f : 2;
    Vector3 wanted = {width * Drive(seen.x) * (isReplay ? 0.1f : isLucky ? 10 : 1), rise};
    velocity_ = MoveTowards(velocity_, wanted, (isLucky ? 32.0f : 12.0f) * dt);
    Move(dt);
    if (isReplay) {
        Quaternion toBall = Quaternion::LookRotation(target - Owner().Position());
        Owner().SetRotation(Slerp(Owner().Rotation(), toBall, 11.5f * engine::Time::Delta()));
    }
}

// The ball has arrived: the camera comes to rest.
void CameraManager::Coast() {
    float dt = TimeManager::deltaTime();
    velocity_ = MoveTowards(velocity_, Vector3::Zero(), 4 * dt);
    Move(dt);
    fovVelocity_ = engine::MoveTowards(fovVelocity_, 0, 40 * dt);
    camera_->fieldOfView += (data_->gameType == GameType::PenaltyKicks ? 0.85f : 1) * dt * fovVelocity_;
}

void CameraManager::Move(float dt) {
    Owner().Translate(Owner().Rotation() * velocity_ * dt);
}

// --- The opponent's shot

void CameraManager::PrepareGoalkeeper() {
    preparedFor_ = engine::Screen::Size();
    keeperDisplace_ = keeperView_.Frame(*data_, *camera_);
    wentBack_ = 0;
    keeperWait_.Begin(*camera_, std::abs(keeperDisplace_.x) < keeperView_.sidePosDisplace);
    place_ = Owner().Position();
    shake_->ResetShake();
}

// In the keeper's lesson the ball also flies in this state, until the keeper dives.
void CameraManager::AwaitShot() {
    const BallPhysics& ball = *data_->otherBallPhysics;
    ball.physicsEnabled ? keeperWait_.CloseIn(*camera_, ball.shotTime()) : FollowWindow();
}

// In degrees, seen from above.
static float HeadingOf(const Vector3& way) {
    return std::atan2(way.x, way.z) * engine::kRadToDeg;
}

// After a goal against the player, the camera turns to the ball and moves back a little.
void CameraManager::LookIntoNet(const Vector3& ball) {
    constexpr float kBack = 1.5f, kBackSpeed = 2, kTurnSpeed = 5;  // metres, and shares of the way in a second
    const float dt = TimeManager::deltaTime();
    const Vector3 ahead = Owner().Forward();
    const float aside = engine::DeltaAngle(HeadingOf(ahead), HeadingOf(ball - Owner().Position()));
    Owner().SetRotation(Quaternion::AngleAxis(aside * engine::Clamp01(kTurnSpeed * dt), Vector3::Up()) *
                        Owner().Rotation());
    const float step = (kBack - wentBack_) * engine::Clamp01(kBackSpeed * dt);
    wentBack_ += step;
    Owner().Translate(Vector3(ahead.x, 0, ahead.z).Normalized() * -step);
}

void CameraManager::FollowOpponentsBall() {
    const BallPhysics& ball = *data_->otherBallPhysics;
    if (!ball.physicsEnabled) return;
    keeperWait_.CloseIn(*camera_, ball.shotTime());
    constexpr float kEaseIn = 0.2f, kEaseOut = 0.1f;  // seconds; in the lesson, the ball is already far away
    const bool follows = ball.shouldUpdateCamera();
    following_ = engine::MoveTowards(following_, follows, TimeManager::deltaTime() / (follows ? kEaseIn : kEaseOut));
    if (!follows && ball.isGoal) LookIntoNet(ball.Owner().Position());
    if (following_ == 0) return;
    float x = camera_->WorldToViewport(ball.Owner().Position()).x;
    Vector3 place = Owner().Position();
    if (Distance(data_->goalkeeper->GKGraphics->Position(), place) < 4.31f) {  // the keeper would fill the screen
        Vector3 ahead = Owner().Forward();
        Owner().Translate(Vector3(ahead.x, 0, ahead.z).Normalized() * (-1.23f * TimeManager::deltaTime()));
    }
    float aside = keeperDisplace_.x / Distance(Owner().Position(), ball.shots->startPosition);
    if (follows) turning_ = (x + aside - 0.5f) * 20;  // the camera doesn't turn back with a ball off the post
    // It turns as far in long frames, or the lesson's save would be seen at the picture's edge. After a goal,
    // LookIntoNet() turns it the rest of the way.
    const float share = ball.isGoal ? following_ : 1 - std::pow(1 - following_, engine::Time::UnscaledStep() * 60);
    Owner().Rotate({0, turning_ * share, 0});
}
