// The ball's drift in the wind, its flight through the paper, and the camera that keeps the target in view.
#include <algorithm>
#include <utility>

#include "app/sound/GameAudioManager.h"
#include "app/state/AppStateManager.h"
#include "app/Translate.h"
#include "core/TimeManager.h"
#include "engine/base/Log.h"
#include "engine/base/Random.h"
#include "engine/draw/Camera.h"
#include "match/GameplayManager.h"
#include "match/shooting/GhostLineRenderer.h"
#include "net/ServerConnection.h"
#include "physics/ball/BallPhysics.h"
#include "progression/minigames/LuckyShotManager.h"
#include "progression/minigames/LuckyShotTarget.h"
#include "screens/match/ingame/UILuckyShotIngame.h"
#include "stage/camera/CameraManager.h"
#include "stage/camera/CameraShake.h"

using engine::Vector3;

static engine::Vector2 InTargetPlane(const Vector3& way) {
    return {way.x, way.y};
}

void LuckyShotManager::OnShotStart(const Vector3& startPosition) {
    if (!*ChallengeOnGoing) return;
    if (GhostLineRenderer* ghost = Ghost()) ghost->Hide();
    willGoOut_ = !target_ || InTargetPlane(ShotWithOffset.finalTarget - target_->Owner().Position()).SqrLength() >
                                 outThresholdSquared;
    AppStateManager::Report(StateManagement::State::Ingame_LuckyShot, "Waiting Result");
    previousBallPos_ = previousPosition_ = plainTrack_.position = windTrack_.position = startPosition;
    ShotOnGoing = true;
    HitGround = HitPole = alreadyCollided = useRotation_ = nextTimeSkipRotation_ = false;
    lastHitIndex_ = -1;
    ServerConnection::Instance()->SendMinigameRequest();
    planeNormal_ = GameplayManager::Get()->mainCamera->Owner().Up();
}

// --- The flight

void LuckyShotManager::Track::Step(const Vector3& acceleration, float dt) {
    velocity += acceleration * dt;
    position += velocity * dt;
}

// The ball starts on the track of the swipe, and moves over to the wind's track as the two tracks separate.
std::optional<Vector3> LuckyShotManager::GetNewPosition(bool stopEffectEnable, const Vector3& gravity, float timestep,
                                                        Vector3& constAccel, Vector3& velocity, float flyingTime,
                                                        float shotTime, float shotDuration, const BallHit& lastHit) {
    if (!*ChallengeOnGoing || stopEffectEnable) return {};
    plainTrack_.Step(gravity + constAccel, timestep);
    if (ShotOnGoing) {
        windTrack_.Step(gravity + constAccel, timestep);
        const float shift = WindAcceleration * (isFastShot ? 0.85f : 1);
        const float share = shift != 0 ? Distance(windTrack_.position, plainTrack_.position) / shift : 0;
        const Vector3 place = LerpUnclamped(plainTrack_.position, windTrack_.position, share);
        velocity = (place - std::exchange(previousPosition_, place)) / timestep;
        return place;
    }

    const Vector3 wind = WindDir * ((WindAcceleration * 2.25f + 1.5f) / (flyingTime * flyingTime) * 1.5f);
    const Vector3& curve = lastHit.lastShotData.lateralForce;
    const Vector3 combined = (curve.x >= 0) == (wind.x >= 0) ? wind + curve : wind;
    const bool isSpent = shotTime > shotDuration || lastHit.lastShotData.directShot;
    constAccel = isSpent ? wind * 0.15f : Lerp(curve, combined, shotTime / shotDuration);
    return {};
}

// --- Hits on the paper target

void LuckyShotManager::OnBallMoved(BallPhysics& ball) {
    if (!ShotOnGoing || alreadyCollided || !target_) return;
    const Vector3 now = ball.GetPosition(), step = now - std::exchange(previousBallPos_, now);
    const float plane = target_->Owner().Position().z;
    if (now.z < plane && step.z != 0) OnBallTouchedTarget(ball, now + step * ((plane - now.z) / step.z));
}

int LuckyShotManager::RingAt(const Vector3& point) const {
    constexpr float kGrace = 0.0126f, kOuterGrace = 0.1197f;  // metres; a ball that grazes the rim hits
    int outer = 0;
    for (const CircleData& ring : activeRadiuses_)
        if (!ring.collected) outer = ring.index;
    const float distance = InTargetPlane(point - target_->Owner().Position()).Length() - kGrace;
    for (const CircleData& ring : activeRadiuses_)
        if (!ring.collected && distance <= ring.radius / 2 + (ring.index == outer ? kOuterGrace : 0)) return ring.index;
    return -1;
}

void LuckyShotManager::OnBallTouchedTarget(BallPhysics& ball, const Vector3& point) {
    if (std::exchange(alreadyCollided, true)) return;
    if (activeRadiuses_.empty()) return engine::Log::Error("Ball touched target with no active circle, odd :(");
    lastHitPosition_ = {point.x, point.y, target_->Owner().Position().z};
    lastHitIndex_ = RingAt(point);
    if (lastHitIndex_ == -1) return;

    if (GhostLineRenderer* ghost = Ghost()) ghost->ClearAndHide();
    GameAudioManager::Instance()->PlaySound("lucky_shot_paper");
    LuckyShotIngamePageRef->HideWindUI();
    target_->SetHole(lastHitPosition_, holeSize);
    GameplayManager::Get()->mainCamera->shake()->RandomShake(0.185f, 4, 0.45f);
    windTrack_.velocity *= 0.7f;
    plainTrack_.velocity *= 0.7f;
    StartRoutine(AfterHit(&ball));
}

// Stops the ball at the paper for a moment, and then shows the praise.
engine::Routine LuckyShotManager::AfterHit(engine::Ref<BallPhysics> ball) {
    ball->stopEffectEnable = true;
    co_await engine::Seconds(0.1);
    ball->stopEffectEnable = false;
    if (!target_ || lastHitIndex_ == -1 || activeRadiuses_[lastHitIndex_].collected) co_return;

    target_->TriggerEffect(lastHitPosition_, lastHitIndex_);
    const bool isCentre = lastHitIndex_ == 0;
    const char* praise = isCentre                                    ? "lucky_shot_perfect"
                         : engine::Random::Shared().Range(0, 2) == 0 ? "ui_flyer_lucky_shot_amazing"
                                                                     : "ui_flyer_lucky_shot_nice";
    GameAudioManager::Instance()->PlaySound(isCentre ? "lucky_shot_center" : "lucky_shot_target");
    GameAudioManager::Instance()->PlayExultSound(true);
    target_->ShowNotice(Translate(praise), lastHitIndex_, lastHitPosition_,
                        GameplayManager::Get()->mainCamera->Owner());
}

// --- The camera

bool LuckyShotManager::GetCameraRotation(engine::SceneObject& camera) {
    if (!target_) return true;
    const Vector3 target = target_->Owner().Position();
    for (const float side : {-0.5f, 0.5f}) {
        const Vector3 seen =
            camera.Get<engine::Camera>()->WorldToViewport(target + Vector3{side * activeRadiuses_.back().radius, 0, 0});
        useRotation_ |= std::min(seen.x, seen.y) < 0 || std::max(seen.x, seen.y) > 1;
    }
    if (!useRotation_ || willGoOut_) return true;

    const Vector3 way = (target - camera.Position()).Normalized();
    const float fromSide = Angle(way, Vector3{-1, 0, 0});
    if ((fromSide <= 35 || fromSide >= 145) && std::exchange(nextTimeSkipRotation_, true)) return false;

    const BallPhysics& ball = *GameplayManager::Get()->GetStateData().ballPhysics;
    const float degreesASecond =
        15 * (ball.shotDuration() > 0 ? engine::Clamp01(ball.shotTime() / ball.shotDuration()) : 1);
    const auto look = engine::Quaternion::LookRotation(ProjectOnPlane(way, planeNormal_));
    camera.SetRotation(RotateTowards(camera.Rotation(), look, degreesASecond * TimeManager::deltaTime()));
    return true;
}
