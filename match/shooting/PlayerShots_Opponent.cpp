// The opponent's shots: from the bot's aim, or from a message.
#include <cmath>

#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "match/bot/PlayerAI.h"
#include "match/Converters.h"
#include "match/GameplayManager.h"
#include "match/shooting/PlayerShots.h"
#include "match/wall/Wall.h"
#include "match/wall/WallManager.h"
#include "physics/ball/BallPhysics.h"

using engine::SceneObject;
using engine::Vector3;

// --- The bot

ShotsUtils::FlyingTime PlayerShots::FarthestFlight(const StateData& data) const {
    return ShotsUtils::GetPerfectTouchSpeed(data.gameType, currDistance, CurrentKick(data), SpotIndex(), 1, ballPower,
                                            ballCurve, ballAccuracy, 0);
}

float PlayerShots::GetFlyingTime(StateData& data, const Vector3& start, const Vector3& target, float strength,
                                 float lateralInput, ShotData& shot) {
    const PlayerAI& bot = *data.otherPlayerAI;
    const Vazizo::ShotAnim& kick = CurrentKick(data);
    const Vector3 way = ShotsUtils::Level(target - start);
    const Aim aim = ClampDirection(*data.goalCenter, way == Vector3() ? direction : way, true);
    float toGoal = 0;
    goalPlane.Raycast({start, aim.direction}, toGoal);

    const ShotsUtils::FlyingTime window =
        ShotsUtils::GetPerfectTouchSpeed(data.gameType, currDistance, kick, SpotIndex(), aim.DistanceRatio(toGoal),
                                         bot.powerBallStat, bot.curveBallStat, bot.accuracyBallStat, 0);
    speedPercent = 100 * (1 - engine::Clamp01(strength));
    float time = engine::Lerp(window.max, window.min, strength);

    // A curved path is longer.
    const float curve = ShotsUtils::GetLateralForce(bot.curveBallStat, data.gameType, kick,
                                                    Vazizo::lateralInputPower * lateralInput, currDistance);
    if (toGoal > 0) time *= std::hypot(toGoal, curve * time * time) / toGoal;
    time = engine::Clamp(time, window.min, window.max);

    const float directHeight = ShotsUtils::HeightForDirectShot(data.gameType);
    shot.directShot = directHeight > 0 && target.y - start.y < directHeight;
    shot.finalTarget = start + aim.direction * toGoal;
    shot.finalTarget.y = shot.directShot ? start.y : target.y;
    shot.lateralForce = Lateral() * curve;
    shot.target = shot.finalTarget - shot.lateralForce * (0.5f * time * time);
    const ShotsUtils::ExitAngles angles = ShotsUtils::GetExitAngles(data.gameType, currDistance, kick, target.y);
    shot.exitAngle = engine::Lerp(angles.max, angles.min, engine::InverseLerp(window.min, window.max, time));
    return shot.directShot ? time * (1 + Vazizo::directShotSlowdown) : time;
}

void PlayerShots::ComputeAIShotData(StateData& data, const Vector3& target, float strength, float lateralInput,
                                    bool willHit, float extraTime) {
    lastDestination = target;
    PrepareAnimBot(data, strength);
    ShotData shot;
    shot.distance = currDistance;
    shot.positionIndex = SpotIndex();
    shot.start = startPosition + Vector3::Up() * Vazizo::kBallRadius;
    shot.strength = strength;
    shot.isSpecial = animId > 1;
    shot.flyingTime = GetFlyingTime(data, shot.start, target, strength, lateralInput, shot);
    const bool isLob = target.y > 2 && shot.flyingTime > 1.3f;
    if (data.useWall && willHit && !isLob) AvoidWall(data, shot, target, extraTime);
    lastShotTarget = shot.target;
    lastShot = shot;
    RealSpeed = GameplayManager::Get()->calculateSpeed(speedPercent, false, data);
}

// The player of the wall who stands right beside `member`, or nullptr. `side`: 1 towards +x, -1 towards -x.
static const SceneObject* NeighbourInWall(const SceneObject& member, float side) {
    const SceneObject* nearest = nullptr;
    float gap = 0.75f;
    for (const SceneObject* other : member.Parent()->Children()) {
        const Vector3 way = other->Position() - member.Position();
        if (!other->IsActive() || way.x * side < 0.005f || way.Length() >= gap) continue;
        gap = way.Length();
        nearest = other;
    }
    return nearest;
}

// A place where the ball gets past the wall, when it would otherwise hit `member` at the point `hit`.
static Vector3 GapInWall(const SceneObject& member, const Vector3& hit) {
    const SceneObject *left = NeighbourInWall(member, -1), *right = NeighbourInWall(member, 1);
    const float side = hit.x - member.Position().x;
    float aside = engine::Random::Shared().Range(0.55f, 0.7f);
    if (side < 0 ? left : right) aside += 1.5f * std::abs(side);
    if (left && !right) return member.Position() + member.Right() * aside;
    const SceneObject& outer = left ? *left : member;
    return outer.Position() - outer.Right() * aside;
}

// Shoots straight if the way is free, else through a gap in the wall and back in a curve.
void PlayerShots::AvoidWall(StateData& data, ShotData& shot, const Vector3& target, float extraTime) const {
    const Wall& wall = *data.wallManager->wall;
    SceneObject& object = wall.Owner();
    const float toWall = shot.flyingTime * Vazizo::kWallDistMid / (shot.finalTarget - shot.start).Length();
    const Vector3 place = object.Position();
    object.SetPosition(
        wall.GetFutureWallWorldPosition(data.MotionTime() + toWall + Vazizo::kKickAnimationTime + extraTime));

    const float radius = data.otherBallPhysics->Owner().Scale().x * Vazizo::kBallRadius * 1.5f;
    const Vector3 way = target - shot.start;
    const std::vector<engine::RayHit> hits = engine::Physics::SphereCastAll({shot.start, way.Normalized()}, radius,
                                                                            way.Length(), data.ballPhysics->wallMask);
    if (hits.empty()) {
        shot.target = shot.finalTarget = target;
        shot.lateralForce = {};
    } else if (const Vector3 gap = GapInWall(hits[0].collider->Owner(), hits[0].point); LinePlaneIntersection(
                   shot.target, shot.start, (gap - shot.start).Normalized(), ballPlane.normal, shot.finalTarget)) {
        // At the wall, the curve has already brought the ball some of the way back. So it must aim farther out.
        const float far =
            Dot(gap - shot.start, ballPlane.normal) / Dot(shot.finalTarget - shot.start, ballPlane.normal);
        if (far > 0 && far < 0.9f) shot.target = shot.finalTarget + (shot.target - shot.finalTarget) / (1 - far);
        shot.target.y = shot.finalTarget.y;
        shot.lateralForce = (shot.finalTarget - shot.target) / (0.5f * shot.flyingTime * shot.flyingTime);
    }
    object.SetPosition(place);
}

bool PlayerShots::LinePlaneIntersection(Vector3& intersection, const Vector3& linePoint, const Vector3& lineVec,
                                        const Vector3& planeNormal, const Vector3& planePoint) {
    const float slope = Dot(lineVec, planeNormal);
    const bool meets = std::abs(slope) > 0.05f;
    intersection =
        meets ? linePoint + lineVec.Normalized() * (Dot(planePoint - linePoint, planeNormal) / slope) : Vector3();
    return meets;
}

// --- A remote opponent

void PlayerShots::SetupLastShotFromNetwork(StateData& data, const vazizo::shot_taken& message) {
    const ShotDistance distance = ConvertDistance(message.distance);
    if (distance != currDistance || message.position_index != SpotIndex())
        MoveTo(data, distance, message.position_index);
    RealSpeed = message.speed;
    lastShot = {.distance = currDistance,
                .positionIndex = SpotIndex(),
                .start = ToVector3(message.start),
                .target = ToVector3(message.target),
                .lateralForce = ToVector3(message.lateral_force),
                .flyingTime = static_cast<float>(message.flyingTime),
                .exitAngle = static_cast<float>(message.exitAngle),
                .strength = static_cast<float>(message.strength),
                .directShot = message.directShot,
                .speed = RealSpeed,
                .finalTarget = ToVector3(message.final_target),
                .willHitWall = message.compute_hit_wall,
                .isSpecial = message.animation_id > 1};
}
