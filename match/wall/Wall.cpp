#include "match/wall/Wall.h"

#include "core/TimeManager.h"
#include "match/clock/MotionTime.h"
#include "match/GameplayManager.h"
#include "match/wall/WallPlayer.h"
#include "physics/ball/BallPhysics.h"

using engine::SceneObject;
using engine::Vector3;

DESCRIBE(Wall) {
    FIELDS(limiter);
}

void Wall::Setup(const WallData& data) {
    movableWallData = data;
    movableWallData.isMoving = data.speed > 0 && data.displacement > 0;
}

void Wall::PlaceAt(const Vector3& anchor) {
    anchorPos = anchor;
    Owner().SetPosition(anchor);
    if (IsMoving()) Move(CurrentMotionTime());
    for (SceneObject* player : Owner().Children())
        if (auto* one = player->Get<WallPlayer>()) one->Wait();
    PlaceLimiters();
}

Vector3 Wall::GetFutureWallWorldPosition(double matchTime) const {
    if (!IsMoving()) return Owner().Position();
    const float way = movableWallData.displacement, there = way / Speed();  // metres and seconds
    const float share = engine::PingPong(std::fmod(matchTime, 2 * there) / there, 1);
    return anchorPos + Owner().Right() * (way * (0.5f - share));
}

void Wall::OnUpdate(StateData& data) {
    if (IsMoving()) Move(CurrentMotionTime());
    for (const BallPhysics* ball : {data.ballPhysics.Get(), data.otherBallPhysics.Get()})
        if (ball && ball->physicsEnabled) JumpAt(*ball);
}

// The players jump once at each shot that isn't low.
void Wall::JumpAt(const BallPhysics& ball) {
    if (ball.startShotTime <= jumpTime_ || TimeManager::time() < ball.startShotTime - WallPlayer::kCrouchTime) return;
    jumpTime_ = ball.startShotTime;
    if (ball.lastHit.lastShotData.directShot) return;
    for (SceneObject* player : Owner().Children())
        if (auto* one = player->Get<WallPlayer>()) one->Jump();
}

void Wall::Move(double matchTime) {
    Owner().SetPosition(GetFutureWallWorldPosition(matchTime));
    for (SceneObject* player : Owner().Children()) {
        SceneObject* figure = player->Child(0);
        if (!figure) continue;
        figure->SetLocalPosition({0, figure->LocalPosition().y, 0});
        figure->Translate(Offset());
    }
}

// --- Gliding after a jump of the match time

Vector3 Wall::Offset() const {
    float passed = TimeManager::time() - offsetStartTime_;
    return passed < offsetDuration_ ? displace_ * (1 - passed / offsetDuration_) : Vector3();
}

void Wall::SmothOffsetToTime(double matchTime, float seconds) {
    displace_ = Offset() + Owner().Position() - GetFutureWallWorldPosition(matchTime);
    offsetStartTime_ = TimeManager::time();
    offsetDuration_ = seconds;
}

void Wall::ResetOffset() {
    offsetDuration_ = 0;
}

// --- Marks at the ends of the wall's path

void Wall::OnEnable() {
    ShowLimiters(true);
}

void Wall::OnDisable() {
    ShowLimiters(false);
}

void Wall::ShowLimiters(bool shown) {
    for (SceneObject* mark : limiters_)
        if (mark) mark->SetActive(shown && IsMoving() && movableWallData.allowDelimiters);
}

// Places the marks beside the outer players, where the wall turns round.
void Wall::PlaceLimiters() {
    SceneObject *first = nullptr, *last = nullptr;
    for (SceneObject* player : Owner().Children()) {
        if (!player->IsActiveSelf()) continue;
        if (!first) first = player;
        last = player;
    }
    if (IsMoving() && movableWallData.allowDelimiters && limiter && first) {
        Vector3 outwards = Owner().Right() * (movableWallData.displacement / 2 + 0.25f);
        Vector3 places[] = {first->Position() + outwards, last->Position() - outwards};
        for (size_t i = 0; i < limiters_.size(); ++i) {
            if (!limiters_[i]) limiters_[i] = engine::World::Clone(*limiter, Owner().Parent());
            limiters_[i]->SetPosition(places[i] + anchorPos - Owner().Position());
        }
    }
    ShowLimiters(Owner().IsActive());
}
