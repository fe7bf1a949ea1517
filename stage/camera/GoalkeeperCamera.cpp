#include "stage/camera/GoalkeeperCamera.h"

#include <algorithm>

#include "core/TimeManager.h"
#include "engine/draw/Camera.h"
#include "engine/scene/Time.h"
#include "match/GameplayManager.h"
#include "match/shooting/PlayerShots.h"
#include "physics/ball/BallPhysics.h"
#include "physics/keeper/GoalkeeperBehaviour.h"
#include "stage/camera/CameraShake.h"

using engine::Vector3;
using Config = GoalkeeperCamera::CamConfig;

DESCRIBE_RECORD(Config) {
    FIELDS(camPosDir, camPosUp, camLookDir, camFovValue, sidePosDisplace, centerPosDisplace, netAlpha, endAnimSpeed,
           endAnimDisplace, endAnimRotSpeed);
}

DESCRIBE(GoalkeeperCamera) {
    type.Needs<engine::Camera>();
    type.Needs<CameraShake>();
    FIELDS(camConfigs, rotationSpeed);
    METHODS(ChangeCamConfig);
}

void GoalkeeperCamera::OnCreate() {
    camera_ = Get<engine::Camera>();
    shake_ = Get<CameraShake>();
    if (camConfigs.empty()) camConfigs.emplace_back();
}

void GoalkeeperCamera::PrepareNewShot(StateData& data) {
    data_ = &data;
    gliding_.Stop();
    followed_ = false;
    displace_ = camConfigs[config_].Frame(data, *camera_);
    place_ = startPlace_ = Owner().Position();
    shake_->ResetShake();
}

void GoalkeeperCamera::ChangeCamConfig() {
    followed_ = false;
    config_ = (config_ + 1) % camConfigs.size();
    const GameplayManager* match = GameplayManager::Get();
    if (data_ && match && match->GetActiveGoalkeeper() == data_->goalkeeper.Get()) PrepareNewShot(*data_);
}

// --- The opponent's ball

float GoalkeeperCamera::SeenAt(const Vector3& place) const {
    return camera_->WorldToViewport(place).x;
}

float GoalkeeperCamera::Aside() const {
    return displace_.x / Distance(Owner().Position(), data_->otherPlayerShots->startPosition);
}

void GoalkeeperCamera::TurnBy(float degrees) {
    Owner().Rotate({0, degrees, 0});
}

void GoalkeeperCamera::FollowBall(const StateData& data, bool rotate) {
    Owner().SetPosition(place_);
    const Vector3 noise = shake_->GetNoiseOffset();
    shake_->UpdateShake(engine::Time::Delta());
    const BallPhysics& ball = *data.otherBallPhysics;
    if (!rotate || !ball.shouldUpdateCamera()) return Owner().Translate(Owner().Rotation() * noise);
    TurnBy((SeenAt(ball.Owner().Position()) + Aside() - 0.5f) * rotationSpeed * TimeManager::deltaTime());
    followed_ = true;
}

engine::Routine GoalkeeperCamera::Glide() {
    const CamConfig view = camConfigs[config_];
    while (followed_ && !data_->otherBallPhysics->gkCollided) {
        const Vector3 place = Owner().Position();
        const float left = std::max(view.endAnimDisplace - Distance(place, startPlace_), 0.0f);
        if (left < 1e-5f) break;
        const float dt = TimeManager::deltaTime();
        const float keeper = SeenAt(data_->goalkeeper->GKGraphics->Position());
        const float ball = SeenAt(data_->otherBallPhysics->Owner().Position());
        const Vector3 back = Owner().Forward() * -left;
        TurnBy(((keeper + ball) / 2 + Aside() - 0.5f) * view.endAnimRotSpeed * dt);
        Owner().SetPosition(place + back * engine::Clamp01(dt * view.endAnimSpeed));
        place_ = Owner().Position();
        co_await engine::NextFrame();
    }
    followed_ = false;
}
