#include "physics/ball/BallPhysics.h"

#include <algorithm>
#include <limits>
#include <utility>

#include "analytics/VazizoAnalyticsEvents.h"
#include "config/ConfigurationManager.h"
#include "core/Order.h"
#include "core/TimeManager.h"
#include "engine/base/Log.h"
#include "engine/draw/effects/TrailRenderer.h"
#include "engine/draw/Material.h"
#include "engine/physics/Physics.h"
#include "engine/physics/PhysicsMaterial.h"
#include "engine/scene/Time.h"
#include "engine/scene/Type.h"
#include "match/GameplayManager.h"
#include "match/SceneNames.h"
#include "match/shooting/PlayerShots.h"
#include "match/Vazizo.h"
#include "match/wall/WallManager.h"
#include "physics/ball/BallBonus.h"
#include "physics/ball/BallEffects.h"
#include "physics/ball/BallSounds.h"
#include "physics/crossbar/CrossbarChallengeManager.h"
#include "physics/net/GoalNetPhysics.h"
#include "physics/targets/TargetsManager.h"
#include "progression/minigames/BoxTakedownChallengeManager.h"
#include "progression/minigames/LuckyShotManager.h"

using engine::Physics;
using engine::Quaternion;
using engine::Time;
using engine::Vector3;

DESCRIBE(BallPhysics) {
    type.FrameOrder(FrameRank::Balls);
    FIELDS(collisionsMask, groundMask, wallMask, poleMask, noFeedbackMask, material, trailColor, trailColor2,
           bouncinessCoeff, physicsEnabled, isGoal, isOut, hasHitTarget, gkCollided, wallCollided, pole, topPost);
}

static constexpr int kMaxStuckSteps = 4;
static constexpr float kMaxSpeed = 1000;  // metres a second
static const engine::Bounds kWorld{{0, 50, 0}, {100, 50, 100}};

void BallPhysics::OnCreate() {
    isPlayerBall = Owner().Tag() == tags::kBall;
    bonuses_ = Get<BallBonus>();
    targetsManager_ = TargetsManager::Get();
    trail_ = Owner().GetBelow<engine::TrailRenderer>(true);
    trailCurrentColor_ = trailColor;
    now_.position = Owner().Position();
    states_.fill(now_);
}

void BallPhysics::OnEnable() {
    UndoShot();
}

void BallPhysics::OnStartGame(StateData& data) {
    stateData_ = &data;
    if (const ConfigurationManager* configuration = ConfigurationManager::Instance())
        useGoalCheckFix_ = configuration->GetBool("goalCheckFixEnabled");
    hasHitTarget = false;
    playerStats.OnStartGame();
}

bool BallPhysics::IsPenalty() const {
    return stateData_ && stateData_->gameType == GameType::PenaltyKicks;
}

// --- The shot

// Limits a number that an opponent may have sent, so that every flight ends. NaN becomes the lowest.
static float Bounded(float value, float lowest = 0.1f) {
    return value > lowest ? std::min(value, 10.0f) : lowest;
}

void BallPhysics::PrepareShot(const ShotData& shot, float timeMult, double startShotT) {
    timeMultiplier = Bounded(timeMult);
    startShotTime = startShotT;
    lastHit.lastShotData = shot;
    flyingTime_ = Bounded(shot.flyingTime);
    gravityState_ = GravityState::Fake;
    shot.directShot ? SetDirectShot(shot) : SetCurvedShot(shot);
    now_.position = shot.start;
    ballInterpolationOffset = shot.ballInterpolationOffset;
    Vector3 all = now_.position + now_.velocity + constAccel_ + ballInterpolationOffset;
    if (!(all.SqrLength() < kMaxSpeed * kMaxSpeed)) {  // also true for NaN
        engine::Log::Error(engine::Str(Description(), ": no ball flies like this, it stays where it is"));
        now_.position = Owner().Position();
        now_.velocity = now_.angularVelocity = gravity_ = constAccel_ = ballInterpolationOffset = {};
    }
    newest_ = 0;
    states_[0] = now_;
}

void BallPhysics::SetDirectShot(const ShotData& shot) {
    now_.velocity = (shot.finalTarget - shot.start) / flyingTime_;
    now_.velocity.y = shot.strength * Vazizo::directShotParabolaStrength * -Physics::kGravity.y * flyingTime_ /
                      (1 + Vazizo::directShotSlowdown);
    now_.angularVelocity =
        Cross(now_.velocity, Vector3::Up() * (-Vazizo::kBallRadius * (0.08f + 0.11f * shot.strength))) *
        Vazizo::kInvSqrBallRadius;
    gravity_ = Physics::kGravity * Vazizo::directShotGravityMultiplier;
    constAccel_ = {};
}

// How much a shot spins, depending on its strength and curve. `side`: about the vertical axis.
static void GetSpin(const ShotData& shot, bool penalty, float& spin, float& side) {
    float curve = shot.lateralForce.Length();
    switch (shot.distance) {
        case ShotDistance::Near:
            spin = 0.165f - 0.091f * shot.strength - 0.005f * curve;
            side = 0.0015f;
            break;
        case ShotDistance::Mid:
            spin = penalty ? 0.19f - 0.081f * shot.strength - 0.009f * curve
                           : 0.17f - 0.091f * shot.strength - 0.009f * curve;
            side = penalty ? 0.002f : 0.0017f;
            break;
        case ShotDistance::Far:
            spin = 0.1f - 0.075f * shot.strength - 0.01f * curve;
            side = 0.0017f;
            break;
        default:
            spin = side = 0;
    }
    spin = engine::Clamp01(spin);
}

// The ball starts towards `shot.target`, and `shot.lateralForce` bends it away from there. It arrives after
// `flyingTime_`, falling or rising by `shot.exitAngle`.
void BallPhysics::SetCurvedShot(const ShotData& shot) {
    Vector3 way = (shot.target - shot.start) / flyingTime_;
    float rise = std::hypot(way.x, way.z) * std::sin(shot.exitAngle * engine::kDegToRad);
    now_.velocity = {way.x, 2 * way.y - rise, way.z};
    gravity_ = {0, (rise - now_.velocity.y) / flyingTime_, 0};
    constexpr float error = Vazizo::shotMaxStrengthError;
    now_.velocity *= (1 - error) + 2 * error * engine::Clamp01(shot.strength);
    constAccel_ = shot.lateralForce;

    float spin, side;
    GetSpin(shot, IsPenalty(), spin, side);
    now_.angularVelocity =
        Cross(now_.velocity, shot.lateralForce * side - Vector3::Up() * (Vazizo::kBallRadius * spin)) *
        Vazizo::kInvSqrBallRadius;
}

void BallPhysics::Shot(const ShotData& shot, float timeMult, float timeOffset, bool isPlayer, bool isReplay,
                       bool prepared) {
    if (CrossbarChallengeManager* crossbar = CrossbarChallengeManager::Running()) crossbar->OnShotStart();
    if (BoxTakedownChallengeManager* boxes = BoxTakedownChallengeManager::Running()) boxes->OnShotStart();
    if (LuckyShotManager* luckyShot = LuckyShotManager::Running()) luckyShot->OnShotStart(shot.start);
    if (auto* analytics = VazizoAnalyticsEvents::Instance()) analytics->OnMatchShot(isPlayerBall, shot);
    playerStats.AddShoot();
    if (!prepared) PrepareShot(shot, 1, std::numeric_limits<float>::max());
    shotByPlayer = isPlayer;
    replayMode = isReplay;
    wasWallCollided_ = wallCollided;
    canCollide = firstNetHit = true;
    hasFireRing = gkCollided = wallCollided = isGoal = isOut = hasHitTarget = hasHitCrossbar = false;
    topPost = pole = canUseLerp = lerpToPos_ = willBeBlocked = disableCamera = false;
    shotOutcomeSent_ = hasPassGoal_ = false;
    justGkColided_ = stuckSteps_ = 0;
    atGloves_.reset();
    willHitWall = shot.willHitWall;
    lastTargetHitData.id = -1;
    startLerpPos_ = {};
    if (stateData_ && stateData_->wallManager && stateData_->wallManager->wallTransform) {
        const engine::SceneObject& wall = *stateData_->wallManager->wallTransform;
        wallPlane_ = {wall.Forward(), wall.Position() - wall.Forward() * 0.4f};
    }
    EnableTrail();
    SetTrailColor(trailColor);

    timeMult = Bounded(timeMult);
    timeOffset = Bounded(timeOffset, -10);
    physicsEnabled = true;
    lastTimeOffset = timeOffset;
    startShotTime = kickTime_ = TimeManager::time() - timeOffset;
    endShotTime = startShotTime + flyingTime_ / timeMult;
    GameplayManager* match = GameplayManager::Get();
    startShotMatchTime = match ? match->GetMatchTime() - timeOffset : 0;
    if (auto* sounds = Get<BallSounds>()) sounds->StartRoutine(sounds->OnShot(-timeOffset));
    if (auto* effects = Get<BallEffects>()) effects->StartRoutine(effects->OnShot(-timeOffset));

    goalETA_ = flyingTime_;
    now_.time = 0;
    now_.rotation = Owner().Rotation();
    states_.fill(now_);
    newest_ = 0;
    timeMultiplier = 1;
    accumulator_ = std::max(timeOffset, 0.0f);
    Move();
    timeMultiplier = timeMult;
}

engine::Routine BallPhysics::ShotDelayed(ShotData shot, float timeMult, float timeOffset) {
    co_await engine::Seconds(timeOffset);
    Shot(shot, timeMult, true, false);
}

void BallPhysics::PlaceForShot() {
    goalPlane = shots->goalPlane;
    goalArea = shots->goalArea;
    SetPosition(shots->startPosition + Vector3::Up() * Vazizo::kBallRadius);
    if (bonuses_) bonuses_->ResetBonusParticles();
}

void BallPhysics::UndoShot() {
    DisableTrail();
    physicsEnabled = false;
    startShotTime = endShotTime = 0;
    GameplayManager* match = GameplayManager::Get();
    if (!match || !match->IsGameStarted()) disableTime_ = 0;
}

void BallPhysics::SetPosition(const Vector3& position) {
    disableTime_ = 0;
    Owner().SetPosition(position);
    now_.position = states_[newest_].position = position;
}

void BallPhysics::LerpToPosition(const Vector3& target, double startTime, double endTime) {
    lerpToPos_ = true;
    lerpToTarget_ = target;
    lerpStartTime_ = startTime;
    lerpEndTime_ = endTime;
}

// --- The flight

void BallPhysics::OnFrame() {
    const float dt = TimeManager::deltaTime();
    const double time = TimeManager::time();
    if (!stopEffectEnable) disableTime_ -= dt;
    if (Time::Scale() == 0 || isRigid_ || (!physicsEnabled && disableTime_ <= 0) || time < startShotTime) return;
    if (stopEffectEnable)
        endShotTime += dt;
    else
        accumulator_ += dt * timeMultiplier;
    Move();
    if (auto* crossbar = physicsEnabled && time > endShotTime ? CrossbarChallengeManager::Running() : nullptr)
        crossbar->OnFlyingTimeEnded();
    if (physicsEnabled && time > endShotTime + WaitAfterFlight()) EndFlight();
    Draw();
    FadeTrail();
}

void BallPhysics::Move() {
    while (accumulator_ > 0) {
        float step = Time::Scale() * Vazizo::kTimestep;
        if (step <= 0) return;  // the clock stands still; the ball catches up later
        accumulator_ -= Step(step);
    }
}

// Moves the ball by one step. Returns how much of the step was used: a contact ends it early.
float BallPhysics::Step(float step) {
    const BallState before = now_;
    Advance(step);
    const Vector3 unhindered = now_.position;
    float used = Collide(before.position, before.velocity, step);
    stuckSteps_ = used < 0.01f * step ? stuckSteps_ + 1 : 0;
    if (stuckSteps_ > kMaxStuckSteps) {  // it is stuck between things
        used = step;
        stuckSteps_ = 0;
    }
    Turn(used);
    const Vector3 end = useGoalCheckFix_ ? now_.position : unhindered;
    CheckGoal(before.position, end);
    CheckTargets(before.position, end);
    BendGravity(used);
    CheckPassedGoal();
    now_.time += used / timeMultiplier;
    FollowLerp();

    if (now_.position.y < 0.9f * Vazizo::kBallRadius) now_.position.y = Vazizo::kBallRadius;
    if (Vector3 inside = kWorld.ClosestPoint(now_.position); inside != now_.position) {
        now_.position = inside;
        now_.velocity = {};
    }
    if (justGkColided_ > 0) {
        --justGkColided_;
        float time = now_.time;
        now_ = states_[newest_];
        now_.time = time;
    }
    newest_ = (newest_ + 1) % kStatesCount;
    states_[newest_] = now_;
    return used;
}

// Until a lucky shot hits something, LuckyShotManager moves the ball, through a wind of its own.
void BallPhysics::Advance(float step) {
    LuckyShotManager* luckyShot = LuckyShotManager::Running();
    std::optional<Vector3> place;
    if (luckyShot && !luckyShot->HitGround && !luckyShot->HitPole)
        place = luckyShot->GetNewPosition(stopEffectEnable, gravity_, step, constAccel_, now_.velocity, flyingTime_,
                                          shotTime(), shotDuration(), lastHit);
    if (place && luckyShot->ShotOnGoing) {
        now_.position = *place;
    } else {
        now_.position += now_.velocity * step;
        now_.velocity += (gravity_ + constAccel_) * step;
    }
    if (luckyShot) luckyShot->OnBallMoved(*this);
}

void BallPhysics::Turn(float step) {
    const Vector3 half = now_.angularVelocity * (0.5f * step);
    Quaternion& q = now_.rotation;
    Quaternion change = Quaternion{half.x, half.y, half.z, 0} * q;
    q = Quaternion{q.x + change.x, q.y + change.y, q.z + change.z, q.w + change.w}.Normalized();
}

// A shot has its own gravity. After the planned arrival it changes to normal gravity.
void BallPhysics::BendGravity(float step) {
    goalETA_ -= step;
    if (gravityState_ == GravityState::Fake && goalETA_ < 0) gravityState_ = GravityState::LerpToNormal;
    if (gravityState_ != GravityState::LerpToNormal) return;
    gravity_ = Lerp(gravity_, Physics::kGravity, 24 * step);
    if (Distance(gravity_, Physics::kGravity) >= 0.01f) return;
    gravity_ = Physics::kGravity;
    gravityState_ = GravityState::Normal;
}

void BallPhysics::FollowLerp() {
    const double time = kickTime_ + now_.time;
    if (!lerpToPos_ || !canUseLerp || time <= lerpStartTime_ || time > lerpEndTime_) return;
    if (startLerpPos_ == Vector3()) startLerpPos_ = now_.position;
    now_.position = Lerp(startLerpPos_, lerpToTarget_, (time - lerpStartTime_) / (lerpEndTime_ - lerpStartTime_));
}

bool BallPhysics::Rollback(float offset, float& error) {
    error = 0;
    if (!physicsEnabled) return false;
    float time = now_.time - offset;
    for (int back = 1; back < kStatesCount; ++back) {
        int index = (newest_ + kStatesCount - back) % kStatesCount;
        if (states_[index].time > time) continue;
        newest_ = index;
        now_ = states_[index];
        error = time - now_.time;
        goalETA_ += offset + error;
        for (double* moment : {&startShotTime, &endShotTime, &kickTime_}) *moment += offset + error;
        return true;
    }
    return false;
}

// --- Drawing

int BallPhysics::FindState(float time) const {
    for (int back = 1; back < kStatesCount; ++back) {
        int index = (newest_ + kStatesCount - back) % kStatesCount;
        if (states_[index].time <= time && time < states_[(index + 1) % kStatesCount].time) return index;
    }
    return -1;
}

// The physics is up to one step ahead of the clock, so the ball is drawn between two of its recorded states.
void BallPhysics::Draw() {
    float time = TimeManager::time() - kickTime_;
    Vector3 position = now_.position;
    Quaternion rotation = now_.rotation;
    if (int index = FindState(time); index >= 0) {
        const BallState &from = states_[index], &to = states_[(index + 1) % kStatesCount];
        float share = (time - from.time) / (to.time - from.time);
        position = Lerp(from.position, to.position, share);
        rotation = Lerp(from.rotation, to.rotation, share);
    }
    position = std::exchange(atGloves_, {}).value_or(position);
    if (!isPlayerBall) {
        position += Lerp(ballInterpolationOffset, {}, time * timeMultiplier / flyingTime_);
        if (IsPenalty() && physicsEnabled && normalizedShotTime() < 1)
            Owner().SetLocalScale(Vector3::One() * (1.2f - 0.1f * normalizedShotTime()));
    }
    Owner().SetPosition(position);
    Owner().SetRotation(rotation);
}

void BallPhysics::EnableTrail() {
    if (!trail_) return;
    trail_->time = 0.5f;
    trail_->emitting = true;
}

void BallPhysics::DisableTrail() {
    if (!trail_) return;
    trail_->time = 0;
    trail_->emitting = false;
    trail_->Clear();
}

void BallPhysics::ClearTrail() {
    if (trail_) trail_->Clear();
}

void BallPhysics::SetTrailColor(const engine::Color& color) {
    static const engine::PropertyName tint("_TintColor");
    trailCurrentColor_ = color;
    if (auto material = trail_ ? trail_->OwnMaterial() : nullptr) material->Set(tint, color);
}

void BallPhysics::FadeTrail() {
    if (!isPlayerBall && gkCollided && IsPenalty())
        SetTrailColor(Lerp(trailCurrentColor_, trailColor2, Time::Delta() * 1.25f));
}

// --- Positions: now, before and later

Vector3 BallPhysics::AboveGround(Vector3 position) {
    position.y = std::max(position.y, Vazizo::kBallRadius);
    return position;
}

Vector3 BallPhysics::GetPosition() const {
    return now_.position;
}

Vector3 BallPhysics::GetPrevPosition() const {
    return states_[std::max(newest_ - 1, 0)].position;
}

Vector3 BallPhysics::GetPrevPositionTime() const {
    float dt = Time::SmoothDelta();
    return now_.position - GetVelocity() * dt + (gravity_ + GetConstantAcceleration()) * (0.5f * dt * dt);
}

Vector3 BallPhysics::GetVelocity() const {
    return now_.velocity * timeMultiplier;
}

Vector3 BallPhysics::GetGravity() const {
    return gravity_ * timeMultiplier;
}

Vector3 BallPhysics::GetConstantAcceleration() const {
    return constAccel_ * timeMultiplier;
}

Vector3 BallPhysics::GetNextPosition(float seconds) const {
    float dt = seconds == -1 ? Time::SmoothDelta() : seconds;
    return AboveGround(now_.position + GetVelocity() * dt + (gravity_ + GetConstantAcceleration()) * (0.5f * dt * dt));
}

Vector3 BallPhysics::Predict(const Vector3& from, float seconds) const {
    bool direct = lastHit.lastShotData.directShot;
    Vector3 velocity{now_.velocity.x, direct ? 0 : now_.velocity.y, now_.velocity.z};
    Vector3 acceleration = direct ? gravity_ : gravity_ + constAccel_;
    return AboveGround(from + velocity * seconds + acceleration * (0.5f * seconds * seconds));
}

Vector3 BallPhysics::GetFuturePositionInTime(float seconds) const {
    return Predict(now_.position, seconds - std::max(startShotTime - TimeManager::time(), 0.0));
}

Vector3 BallPhysics::GetFuturePositionInTimeUnClamped(float seconds) const {
    return Predict(Owner().Position(), seconds);
}

Vector3 BallPhysics::GetHistoryPositionInTime(float secondsAgo) const {
    int index = FindState(TimeManager::time() - kickTime_ - secondsAgo);
    return index < 0 ? Vector3() : states_[index].position;
}

float BallPhysics::shotTime() const {
    return TimeManager::time() - startShotTime;
}

float BallPhysics::normalizedShotTime() const {
    return shotDuration() > 0 ? std::max(shotTime() / shotDuration(), 0.0f) : 0;
}

bool BallPhysics::shouldUpdateCamera() const {
    float time = normalizedShotTime();
    return time >= 0.01f && time <= 1 && !disableCamera;
}
