// What a ball touches within a step, and how it bounces off.
#include <algorithm>
#include <cmath>

#include "analytics/VazizoAnalyticsEvents.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "match/SceneNames.h"
#include "match/StateData.h"
#include "match/Vazizo.h"
#include "match/wall/WallManager.h"
#include "physics/ball/BallBonus.h"
#include "physics/ball/BallPhysics.h"
#include "physics/crossbar/CrossbarChallengeManager.h"
#include "physics/net/GoalNetPhysics.h"
#include "progression/minigames/LuckyShotManager.h"

using engine::Collider;
using engine::Physics;
using engine::PhysicsMaterial;
using engine::Quaternion;
using engine::RayHit;
using engine::Vector3;

static constexpr float kNetRadius = 0.166f;  // of the ball for the net, which it touches earlier than other things
static constexpr float kApart = 0.126063f;   // from the ball's middle to what it has just bounced off
static constexpr float kLeaving = -0.01f;    // speed along the normal, above which it doesn't hit at all,
static constexpr float kResting = -0.8f;     // and above which it hits, but doesn't bounce back
static constexpr float kHalfGoal = Vazizo::kGoalWidth / 2;

float BallPhysics::Collide(const Vector3& from, const Vector3& velocity, float step) {
    if (float way = Distance(from, now_.position); way > 0) {
        // Only the last contact can be solid, since the ball doesn't get any farther.
        std::vector<RayHit> contacts = canCollide ? FindContacts(from, now_.position) : std::vector<RayHit>();
        bool hitsSolid = !contacts.empty() && !contacts.back().collider->IsTrigger();
        float free = hitsSolid ? step * contacts.back().distance / way : step;
        bool caught = TouchNet(from, velocity, free, step);
        if (caught) contacts = FindContacts(from, now_.position);
        for (const RayHit& contact : contacts) step = Touch(from, contact, step);
        if (caught) firstNetHit = false;
    }
    HitForeseenWall(step);
    return step;
}

std::vector<RayHit> BallPhysics::FindContacts(const Vector3& from, const Vector3& to) const {
    float radius = replayMode && wasWallCollided_ ? 1.4f * Vazizo::kBallRadius : Vazizo::kBallRadius;
    float way = Distance(from, to);
    std::vector<RayHit> contacts =
        Physics::SphereCastAll({from, (to - from).Normalized()}, radius, way, collisionsMask);
    // Things that the ball overlaps already have no point, and are left out. FindOverlap() finds solid ones.
    std::erase_if(contacts, [&](const RayHit& contact) {
        return AlmostSame(contact.point, {}) || PassesThrough(*contact.collider);
    });
    auto solid = std::find_if(contacts.begin(), contacts.end(),
                              [](const RayHit& contact) { return !contact.collider->IsTrigger(); });
    if (solid != contacts.end()) contacts.erase(solid + 1, contacts.end());
    if (RayHit overlap; contacts.empty() && FindOverlap(from, to, radius, overlap)) contacts.push_back(overlap);
    return contacts;
}

bool BallPhysics::FindOverlap(const Vector3& from, const Vector3& to, float radius, RayHit& hit) const {
    std::array<Collider*, 4> near;
    int count = Physics::OverlapSphere(to, radius, near, collisionsMask, Physics::Triggers::Pass);
    const Vector3 way = to - from;
    for (int i = 0; i < count; ++i) {
        engine::Ray ray{near[i]->ClosestPointOnBounds(to) - way * 0.01f, way.Normalized()};
        if (!PassesThrough(*near[i]) && near[i]->Raycast(ray, std::min(radius, way.Length()), hit) &&
            Dot(hit.normal, now_.velocity) <= 0) {
            hit.distance = way.Length();
            return true;
        }
    }
    return false;
}

ColliderType BallPhysics::Classify(const Collider& collider) const {
    int layer = collider.Owner().Layer();
    return groundMask.Has(layer)       ? ColliderType::Ground
           : noFeedbackMask.Has(layer) ? ColliderType::NoFeedback
           : wallMask.Has(layer)       ? ColliderType::Wall
           : poleMask.Has(layer)       ? ColliderType::Pole
                                       : ColliderType::Other;
}

// A shot that was computed to pass the wall flies through it. One that will be saved only touches the ground.
bool BallPhysics::PassesThrough(const Collider& collider) const {
    if (collider.IsTrigger() || gkCollided) return false;
    ColliderType type = Classify(collider);
    if (type == ColliderType::Wall) return willHitWall == -1 && goalETA_ >= 0;
    return willBeBlocked && type != ColliderType::Ground;
}

// --- The contact

static void TellLuckyShot(ColliderType touched) {
    LuckyShotManager* luckyShot = LuckyShotManager::Running();
    if (!luckyShot) return;
    if (touched == ColliderType::Ground) luckyShot->HitGround = true;
    if (touched == ColliderType::Pole) luckyShot->HitPole = true;
    if (touched == ColliderType::Wall || touched == ColliderType::Net) luckyShot->ShotOnGoing = false;
}

float BallPhysics::Touch(const Vector3& from, const RayHit& contact, float step) {
    Collider& other = *contact.collider;
    // Animated targets stop the ball. It flies on through other triggers.
    if (other.IsTrigger() && !(OnTrigger(contact) && other.Owner().Tag() == tags::kAnimatedTarget)) return step;

    ColliderType type = Classify(other);
    TellLuckyShot(type);
    SetLastHit(type, &other, contact.point, contact.normal);
    other.Owner().Send("OnBallHit", this);  // for players of the wall, and boards
    if (type == ColliderType::Wall) {
        wallCollided = true;
        step = BounceOffWall(from, contact.point, contact.normal, step);
        if (auto* analytics = VazizoAnalyticsEvents::Instance()) analytics->OnMatchWallHit(isPlayerBall);
    } else {
        static const PhysicsMaterial plain;
        const PhysicsMaterial& own = material ? *material : plain;
        float friction = own.friction, bounciness = own.bounciness;
        if (const PhysicsMaterial* its = other.material.get()) {
            friction = PhysicsMaterial::Combine(its->frictionRule, friction, its->friction);
            bounciness = PhysicsMaterial::Combine(its->bounceRule, bounciness, its->bounciness);
        }
        if (type == ColliderType::Ground && goalETA_ >= 0) friction = 0;
        step = Bounce(from, contact.point, contact.normal, friction, bounciness, step);
    }
    if (Progress() < 1.05f || GetVelocity().Length() > 1.25f) SendHit();
    if (auto* crossbar = physicsEnabled ? CrossbarChallengeManager::Running() : nullptr)
        hasHitCrossbar |= crossbar->EvaluateHit(now_.position, contact.point, other);
    return step;
}

void BallPhysics::SetLastHit(ColliderType type, Collider* collider, const Vector3& point, const Vector3& normal) {
    lastHit.colliderType = type;
    lastHit.collider = collider;
    lastHit.point = point;
    lastHit.normal = normal;
    lastHit.relativeVelocity = now_.velocity;
    lastHit.thunderBonus = bonuses_ && bonuses_->thunderBonus;
    lastHit.goldBonus = bonuses_ && bonuses_->goldBonus;
}

void BallPhysics::SendHit() {
    Owner().Send("OnHit", lastHit);
}

static float TimeTo(const Vector3& way, const Vector3& velocity, float step) {
    float speed = velocity.SqrLength();
    return speed > 0 ? engine::Clamp(Dot(way, velocity) / speed, 0.0f, step) : 0;
}

float BallPhysics::Bounce(const Vector3& from, const Vector3& point, const Vector3& normal, float friction,
                          float restitution, float step) {
    if (Dot(now_.velocity, normal) >= kLeaving) return step;
    now_.position = point + normal * kApart;
    float used = TimeTo(now_.position - from, now_.velocity, step);
    now_.velocity -= (gravity_ + constAccel_) * (step - used);  // gravity acted only until the contact
    if (Dot(now_.velocity, normal) > kResting) restitution = 0;
    Reflect(normal, engine::Clamp01(friction), engine::Clamp01(restitution), step);
    if (lastHit.colliderType == ColliderType::Goalkeeper) BounceOffKeeper();
    if (lastHit.colliderType == ColliderType::Pole) BounceOffPole();
    return used;
}

// The ball comes back more slowly. It never goes on towards the goal, unless the keeper has touched it.
float BallPhysics::BounceOffWall(const Vector3& from, const Vector3& point, const Vector3& normal, float step) {
    if (Dot(now_.velocity, normal) >= kLeaving) return step;
    now_.position = point + normal * Vazizo::kBallRadius;
    float used = TimeTo(now_.position - from, now_.velocity, step);
    Reflect(normal, 0.2f, 0.4f, step);
    if (!gkCollided) now_.velocity.z = std::abs(now_.velocity.z);
    now_.velocity *= 0.5f;
    return used;
}

// The remaining speed along the surface makes the ball spin. From now on, normal gravity applies.
void BallPhysics::Reflect(const Vector3& normal, float friction, float restitution, float step) {
    Vector3 into = normal * Dot(now_.velocity, normal);
    Vector3 along = (now_.velocity - into) * std::pow(1 - friction, step);
    now_.velocity = along - into * restitution;
    Roll(along, normal);
}

void BallPhysics::Roll(const Vector3& along, const Vector3& normal) {
    now_.angularVelocity = Cross(along, normal * -Vazizo::kBallRadius) * (0.25f * Vazizo::kInvSqrBallRadius);
    gravity_ = Physics::kGravity;
    gravityState_ = GravityState::Normal;
    constAccel_ = {};
}

// --- Posts and bar

static Vector3 Turned(const Vector3& direction, float degrees) {
    return Quaternion::AngleAxis(degrees, Vector3::Up()) * direction;
}

// A ball that would run along the goal line after hitting a post is turned a little, so that it passes the other post.
void BallPhysics::BounceOffPole() {
    float x = lastHit.collider->Owner().Position().x;
    (std::abs(x) < 0.9f * kHalfGoal ? topPost : pole) = true;
    float angle = Angle(now_.velocity, Vector3::Forward());
    bool in = angle >= 90 && angle < 110;
    bool out = angle > 70 && angle < 90;
    if (x == 0 || !stateData_ || !stateData_->goalCenter || (!in && !out)) return;
    float side = now_.position.x > 0 ? 1.0f : -1.0f, depth = in ? -10 * Vazizo::kBallRadius : 10 * Vazizo::kBallRadius;
    Vector3 past{-side * kHalfGoal, now_.position.y, stateData_->goalCenter->Position().z + depth};
    float wanted = Angle(past - now_.position, Vector3::Forward());
    if (in ? wanted > angle : wanted < angle) now_.velocity = Turned(now_.velocity, (wanted - angle) * -side);
}

// --- The keeper

float BallPhysics::OnGKImpact(const Vector3& from, const Vector3& normal, float step, const Vector3& extraForce,
                              const UseBounceForce& useBounceForce) {
    Vector3 back = (GetPrevPositionTime() - GetPosition()).Normalized();
    SetLastHit(ColliderType::Goalkeeper, nullptr,
               from - normal * Vazizo::kBallRadius + back * (1.1f * Vazizo::kBallRadius), normal);
    gkCollided = disableCamera = true;
    keeperForce_ = extraForce;
    bounceFormGk_ = useBounceForce;
    justGkColided_ = isPlayerBall ? 1 : 0;
    SendHit();
    step = Bounce(from, lastHit.point, normal, 0.5f, 0.5f, step);
    states_[newest_] = now_;
    atGloves_ = now_.position;
    return step;
}

void BallPhysics::BounceOffKeeper() {
    Vector3& velocity = now_.velocity;
    if (!AlmostSame(keeperForce_, {})) {
        velocity =
            velocity * Vector3{bounceFormGk_.x ? 1.0f : 0, bounceFormGk_.y ? 1.0f : 0, bounceFormGk_.z ? 1.0f : 0};
        velocity += keeperForce_;
    }
    if (lastHit.lastShotData.directShot)
        velocity.y = engine::Clamp(velocity.y, 0.0f, 4.0f);
    else
        KeepOutOfGoal();
}

// A ball that the keeper has touched doesn't go in: it passes over the bar, or outside the post that it was shot at.
void BallPhysics::KeepOutOfGoal() {
    if (now_.velocity.z >= 0 || !stateData_ || !stateData_->goalCenter) return;
    const Vector3 from = now_.position, goal = stateData_->goalCenter->Position(), g = Physics::kGravity;
    float time = (goal.z - from.z) / now_.velocity.z;
    Vector3 there = from + now_.velocity * time + g * (0.5f * time * time);
    if (std::abs(there.x) >= kHalfGoal + 4.16f || there.y >= Vazizo::kGoalHeight + 0.5f) return;
    constexpr float overTheBar = Vazizo::kGoalHeight + 2 * Vazizo::kBallRadius;
    if (now_.velocity.y > 0 && keeperForce_.y > 0 && keeperForce_.z < 0) {
        if (there.y < overTheBar) now_.velocity.y = (overTheBar - from.y) / time - 0.5f * time * g.y;
        return;
    }
    float side = lastHit.lastShotData.finalTarget.x > 0 ? 1.0f : -1.0f;
    Vector3 past{side * (kHalfGoal + 1.5f * Vazizo::kBallRadius) - from.x, 0,
                 goal.z + 1.5f * Vazizo::kBallRadius - from.z};
    float turn = Angle(past, Vector3::Right()) - Angle(now_.velocity, Vector3::Right());
    if (turn * side < 0) now_.velocity = Turned(now_.velocity, turn);
}

// --- Net and wall

// Whether the ball touches the net within `free`, the part of the step before it hits something solid.
bool BallPhysics::TouchNet(const Vector3& from, const Vector3& velocity, float free, float step) {
    GoalNetPhysics::Hit hit;
    if (!goalNet || !canCollide) return false;
    if (!goalNet->SphereCast(from, kNetRadius, velocity, free, hit)) {
        if (!firstNetHit && (isGoal || (!wasFirstNetHitPosSide_ && !isOut)))
            now_.position = AboveGround(goalNet->FixPenetrationError(lastNetTriangle_, false, now_.position));
        return false;
    }
    lastNetTriangle_ = hit.triangleIndex;
    if (firstNetHit) wasFirstNetHitPosSide_ = goalNet->IsOnPositiveSide(hit.triangleIndex, from);
    SetLastHit(ColliderType::Net, nullptr, hit.point, hit.normal);
    lastHit.relativeVelocity = hit.relativeVelocity;
    BounceOffNet(from, velocity, hit, step);
    SendHit();
    TellLuckyShot(ColliderType::Net);
    return true;
}

// The net gives way, and the ball moves on with it.
void BallPhysics::BounceOffNet(const Vector3& from, const Vector3& velocity, const NetHit& hit, float step) {
    const Vector3& normal = hit.normal;
    Vector3 place = hit.point + normal * kNetRadius;
    if (place.y < Vazizo::kBallRadius)
        place += Vector3{normal.x, 0, normal.z} * std::min(Vazizo::kBallRadius - place.y, 0.8f * Vazizo::kBallRadius);
    const float left = step - TimeTo(place - from, velocity, step);

    const Vector3 answer = velocity - hit.j * Vazizo::kBallInvMass;
    const Vector3 into = normal * Dot(answer, normal), along = (answer - into) * std::pow(2.0f, -step);
    now_.velocity = (into + along) * (std::pow(0.08f, step) * (firstNetHit ? 0.125f : 1)) + gravity_ * step;
    now_.position = AboveGround(place) + now_.velocity * left;
    Roll(along, normal);
}

// A shot that was computed to hit the wall hits it, even if its players have moved on a little.
void BallPhysics::HitForeseenWall(float step) {
    if (willHitWall != 1 || wallCollided || !stateData_) return;
    const WallManager* walls = stateData_->wallManager;
    if (!walls || !walls->showWall || wallPlane_.Side(states_[newest_].position) > 0) return;
    wallCollided = true;
    TellLuckyShot(ColliderType::Wall);
    engine::SceneObject* nearest = nullptr;
    auto distance = [&](const engine::SceneObject& player) { return (player.Position() - now_.position).SqrLength(); };
    for (engine::SceneObject* player : walls->wallTransform->Children())
        if (player->IsActive() && (!nearest || distance(*player) < distance(*nearest))) nearest = player;
    if (nearest) nearest->Send("OnBallHit", this, true);
    BounceOffWall(now_.position, GetPrevPosition(), wallPlane_.normal, step);
}
