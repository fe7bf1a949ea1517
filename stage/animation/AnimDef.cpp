#include "stage/animation/AnimDef.h"

#include "core/TimeManager.h"
#include "engine/animation/Animator.h"
#include "engine/draw/Camera.h"
#include "engine/input/Input.h"
#include "engine/scene/Type.h"
#include "match/GameplayManager.h"
#include "match/shooting/PlayerShots.h"
#include "physics/ball/BallPhysics.h"
#include "physics/keeper/GoalkeeperBehaviour.h"
#include "stage/camera/CameraManager.h"
#include "stage/lighting/LightingManager.h"

using engine::Vector3;

DESCRIBE(AnimDef) {
    FIELDS(cameras);
    METHODS(Shoot, NextSpot, LookFromFront, LookAsKeeper, ToggleSlowMotion);
}

static constexpr float kLead = 0.48f;  // seconds from the keeper's dive to the ball's arrival

// The player's keeper against the opponent's ball, as in free kicks.
void AnimDef::OnStart() {
    data_ = &GameplayManager::Get()->GetStateData();
    StateData& data = *data_;
    keeper_ = data.goalkeeper;
    data.gameType = GameType::PenaltyKicks;
    data.positioningType = PositioningType::MiddleLeft;
    data.ballPhysics->Owner().SetActive(false);
    data.otherBallPhysics->Owner().SetActive(true);
    data.otherBallPhysics->OnStartGame(data);
    data.otherPlayerShots->OnStartGame(data);
    keeper_->OnStartGame(data);
    data.lightManager->SetState(LightStates::Striker);
    cameras->SetEnabled(true);
    Prepare();
    LookFromFront(0, 8);
}

void AnimDef::Prepare() {
    StateData& data = *data_;
    PlayerShots& shots = *data.otherPlayerShots;
    BallPhysics& ball = *data.otherBallPhysics;
    shots.PrepareNewShot(data);
    shots.PlaceStriker(false, data, true);
    ball.UndoShot();
    ball.goalPlane = shots.goalPlane;
    ball.goalArea = shots.goalArea;
    ball.SetPosition(shots.startPosition + Vector3::Up() * Vazizo::kBallRadius);
    data.plungeEnded = true;
    plungeTime_ = -1;
    keeper_->PrepareNewShot(data, false);
    SetCamera(CamStates::PrepareGoalkeeper);
}

void AnimDef::NextSpot() {
    data_->otherPlayerShots->MoveToNextPosition(*data_, false);
    Prepare();
}

// --- The shot

void AnimDef::Shoot(float x, float y, float seconds) {
    Prepare();
    StateData& data = *data_;
    PlayerShots& shots = *data.otherPlayerShots;
    ShotData& shot = shots.lastShot = {};
    shot.distance = shots.currDistance;
    shot.positionIndex = shots.shotStartPosition->index;
    shot.start = data.otherBallPhysics->GetPosition();
    shot.target = shot.finalTarget = data.goalCenter->ToWorld({x, std::max(y, Vazizo::kBallRadius), 0});
    shot.flyingTime = seconds > 0 ? seconds : 0.8f;
    shot.exitAngle = -4;
    shot.strength = 0.6f;
    shots.PrepareAnim(data, shots.animId, shot.strength);
    const float delay = shots.PlayShot(data);
    data.otherBallPhysics->Shot(shot, 1, -delay, false, false, false);
    keeper_->OnShot(data, shot, *data.otherBallPhysics, delay);
    plungeTime_ = keeper_->ballETA - kLead;
    SetCamera(CamStates::GoalkeeperBallFollow);
}

void AnimDef::OnFixedStep() {
    if (!data_->plungeEnded) data_->plungeEnded = keeper_->CheckPlunge(*data_->otherBallPhysics);
}

void AnimDef::OnFrame() {
    if (plungeTime_ >= 0 && TimeManager::time() >= plungeTime_) {
        plungeTime_ = -1;
        data_->plungeEnded = false;
        keeper_->computePlungeTargetAi(true, keeper_->perfectPlungeTarget);
        keeper_->PlungeAi(*data_);
    }
    const bool isOver = keeper_->strikerHasShot && !data_->otherBallPhysics->physicsEnabled;
    if (isOver && keeper_->GKGraphics->Get<engine::Animator>()->Current().Is("Idle")) Prepare();
    if (engine::Input::PointerWentDown()) OnClick(engine::Input::PointerPosition());
    if (engine::Input::DeveloperKeyWentDown('r')) ToggleSlowMotion();
}

void AnimDef::OnClick(engine::Vector2 point) {
    const engine::Ray ray = cameras->ScreenRay(point);
    float distance = 0;
    if (!data_->otherPlayerShots->goalPlane.Raycast(ray, distance)) return;
    const Vector3 place = data_->goalCenter->ToLocal(ray.At(distance));
    if (std::abs(place.x) < Vazizo::kGoalWidth / 2 && place.y > 0 && place.y < Vazizo::kGoalHeight)
        Shoot(place.x, place.y, 0);
}

// --- Cameras and slow motion

void AnimDef::SetCamera(CamStates asKeeper) {
    data_->cameraManager->SetState(looksAsKeeper_ ? asKeeper : CamStates::None);
}

void AnimDef::LookFromFront(float x, float width) {
    looksAsKeeper_ = false;
    SetCamera(CamStates::None);
    cameras->Owner().SetPosition(Owner().Position());
    const Vector3 middle = {x, 1.3f, keeper_->GKCenter().z};
    cameras->Owner().LookAt(middle);
    const float half = width / 2 / cameras->Aspect() / Distance(cameras->Owner().Position(), middle);
    cameras->fieldOfView = 2 * std::atan(half) * engine::kRadToDeg;
}

void AnimDef::LookAsKeeper() {
    looksAsKeeper_ = true;
    Prepare();
}

void AnimDef::ToggleSlowMotion() {
    TimeSource& clock = *TimeManager::Instance()->MasterSource();
    clock.SetTimeMultiplier(clock.TimeMultiplier() < 1 ? 1 : 0.05f);
}
