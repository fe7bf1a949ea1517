// From a swipe to a shot.
#include <algorithm>
#include <cmath>

#include "app/PlayerData.h"
#include "config/ConfigurationManager.h"
#include "economy/balls/BallsManager.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Screen.h"
#include "engine/physics/Physics.h"
#include "match/GameplayManager.h"
#include "match/shooting/InputUtils.h"
#include "match/shooting/PlayerInputs.h"
#include "match/shooting/PlayerShots.h"
#include "match/shooting/RefereeAdditionalData.h"
#include "match/wall/Wall.h"
#include "match/wall/WallManager.h"
#include "physics/ball/BallPhysics.h"
#include "physics/crossbar/CrossbarChallengeManager.h"
#include "physics/targets/TargetsManager.h"
#include "progression/minigames/LuckyShotManager.h"
#include "screens/match/ingame/UILuckyShotIngame.h"
#include "stage/camera/CameraManager.h"

using engine::Clamp;
using engine::Clamp01;
using engine::Vector2;
using engine::Vector3;

static Vector3 Meet(const engine::Plane& plane, const engine::Ray& ray) {
    float distance = 0;
    plane.Raycast(ray, distance);
    return ray.At(distance);
}

// --- The aim

// The point on the pitch or on the goal's plane at which a swipe from the ball to `end` on the screen points.
static Vector3 PointedAt(const engine::Camera& camera, const PlayerShots& shots, const Vector3& ball, Vector2 end) {
    engine::Ray toEnd = camera.ScreenRay(end);
    engine::Ray toBall = camera.ScreenRay(static_cast<Vector2>(camera.WorldToScreen(ball)));
    Vector3 aside = Meet(shots.ballPlane, toBall) - ball;
    engine::Ray ray = {toEnd.origin, (Meet(shots.ballPlane, toEnd) - aside - toEnd.origin).Normalized()};

    float goal = 0, field = 0;
    shots.goalPlane.Raycast(ray, goal);
    bool onField = shots.fieldPlane.Raycast(ray, field) && field > 0 && field < goal;
    return ray.At(onField ? field : goal);
}

PlayerShots::Aim PlayerShots::ClampDirection(const engine::SceneObject& goalCenter, const Vector3& way,
                                             bool aiEnabled) {
    GameplayManager* manager = GameplayManager::Get();
    Vector3 spot = manager ? SpotPosition(manager->GetStateData()) : startPosition;
    return ShotsUtils::ClampDirection(goalCenter, spot, currDistance, way, !aiEnabled && *UseCorrection);
}

Vector3 PlayerShots::Lateral() const {
    return Cross(ballPlane.normal, Vector3::Up()).Normalized();
}

// --- Speed and error

// From 0 for the softest swipe to 1 for the hardest.
static float Hardness(const PlayerInputs::TouchData& touch, bool atTargets) {
    constexpr float softest = 0.73f, quick = 0.3f;  // speed; seconds
    float speed = quick / touch.duration;
    if (touch.duration < quick) speed += 2 * touch.length + 0.038f * std::abs(touch.lateralInput);
    if (touch.length < 0.7f) speed *= 0.85f;

    float inches = InputUtils::screenInches(), hardest = atTargets ? 9.5f : 9.54f;
    if (inches > 5)
        hardest = std::max(hardest - 0.5f * (inches - 5), 2.0f);
    else if (touch.duration > quick)
        hardest = 2;
    return speed < softest ? 0 : (std::min(speed, hardest) - softest) / (hardest - softest);
}

// How a ball's accuracy from 2 to 10 helps in free kicks: a smaller random error; and shots up to `atPost` metres
// beside a post or `atBar` metres over the bar are moved into the goal.
struct Accuracy {
    float error, atPost, atBar;
};
static constexpr Accuracy kAccuracies[] = {{0.85f, 0, 0},         {0.74f, 0, 0},           {0.65f, 0, 0},
                                           {0.54f, 0.04f, 0.03f}, {0.44f, 0.09f, 0.06f},   {0.31f, 0.19f, 0.11f},
                                           {0.19f, 0.27f, 0.14f}, {0.09f, 0.345f, 0.195f}, {0, 0.435f, 0.245f}};

void PlayerShots::AddAimError(ShotData& shot, float lateralForce) const {
    auto& chance = engine::Random::Shared();
    float aside = chance.Range(0.368f, 0.52f), upwards = chance.Range(0.158f, 0.25f);
    Accuracy accuracy = {1, 0, 0};
    if (ballAccuracy >= 2 && ballAccuracy <= 10) accuracy = kAccuracies[ballAccuracy - 2];
    float hardness = 100 - speedPercent;
    if (hardness >= 85) accuracy.error *= 1 + 0.0056f * hardness;
    const PlayerData* player = PlayerData::Instance();
    int level = player ? player->userData.Level() : 0;
    if (level >= 12) accuracy.error *= level < 20 ? 1.03f : 1.05f;

    aside *= accuracy.error * (shot.directShot ? 1 + Vazizo::directShotSlowdown : 1);
    upwards *= shot.directShot ? 0 : accuracy.error;
    if (chance.Range(0, 100) <= 49) aside = -aside;
    if (chance.Range(0, 100) <= 49) upwards = -upwards;
    shot.finalTarget.x += aside;
    shot.target.x += aside;

    // A shot just outside a post is moved just inside it.
    struct Posts {
        float left, right, perForce;
    };
    constexpr Posts spots[] = {
        {3.57f, 3.57f, 0.1255f}, {3.45f, 3.58f, 0.117f}, {3.58f, 3.45f, 0.117f}, {3.5f, 3.5f, 0.125f}};
    const Posts& posts = spots[shot.positionIndex >= 0 && shot.positionIndex < 3 ? shot.positionIndex : 3];
    float post = shot.finalTarget.x < 0 ? posts.left : posts.right, x = std::abs(shot.finalTarget.x);
    if (x > post && x < post + accuracy.atPost) {
        float curve = std::abs(lateralForce) < 2 ? 0 : Clamp(lateralForce, 0.0f, 7.0f);
        float share = (post - posts.perForce * curve) / x;
        shot.finalTarget.x *= share;
        shot.target.x *= share;
    }
    float height = shot.finalTarget.y + upwards, bar = hardness >= 77 ? 2.285f : 2.187f;
    if (std::abs(shot.finalTarget.x) < 4 && height > bar && height < bar + accuracy.atBar) height = bar;
    shot.finalTarget.y = shot.target.y = height;
}

// Moves the aim towards the nearest target.
Vector3 PlayerShots::AimHelp(const StateData& data, const ShotData& shot) const {
    const float kick = Vazizo::Kick(false, IsFastShot(shot.strength) ? 1 : 0).impactTime;
    const double arrival = kick + shot.flyingTime + data.MotionTime();
    if (data.HasTargets()) return data.targetsManager->GetAutoAimOffset(ballAccuracy, shot.finalTarget, arrival);
    const CrossbarChallengeManager* crossbar = CrossbarChallengeManager::Running();
    return crossbar ? crossbar->GetAutoAimOffset(shot.finalTarget, ballAccuracy, arrival) : Vector3();
}

static void Blow(ShotData& shot, const Vector3& wind) {
    shot.target += wind;
    shot.finalTarget += wind;
}

// In mini-games the wind moves the shot; in free kicks it gets a random error. The lucky shot has a wind of its own.
void PlayerShots::Correct(const StateData& data, ShotData& shot, const BallPhysics& ball, float lateralForce) const {
    if (data.HasTargets() || data.IsMiniGame(MiniGameType::BoxTakedown)) {
        if (data.miniGameData.useWind) Blow(shot, ball.windDir * (0.6f * ball.windAcceleration));
    } else if (!data.IsMiniGame(MiniGameType::Crossbar) && !LuckyShotManager::Running()) {
        AddAimError(shot, lateralForce);
    }
}

void PlayerShots::TellLuckyShot(const ShotData& shot) const {
    LuckyShotManager* luckyShot = LuckyShotManager::Running();
    if (!luckyShot) return;
    luckyShot->isFastShot = speedPercent <= 20;
    luckyShot->ShotWithForce = luckyShot->ShotWithOffset = shot;
    Blow(luckyShot->ShotWithOffset,
         luckyShot->WindDir * (luckyShot->WindAcceleration * (luckyShot->isFastShot ? 0.85f : 1)));
    if (luckyShot->LuckyShotIngamePageRef) luckyShot->LuckyShotIngamePageRef->SetTouchSpeed(this, true);
}

void PlayerShots::RecordForReferee(const StateData& data, float belowBall, const Vector3& help) const {
    const BallsManager* balls = BallsManager::Get();
    const BallObj* ball = balls ? balls->CurrentBall.get() : nullptr;
    *RefereeAdditionalData::LastRefereeAdditionalData = {
        .screenSize = engine::Screen::Size(),
        .screenInches = InputUtils::screenInches(),
        .screenToUnits = InputUtils::screenToUnits(),
        .adjustYval = std::min(belowBall * InputUtils::screenToUnits(), 0.0f),
        .lastDestination = lastDestination,
        .autoAimOffset = help,
        .gameType = data.gameType,
        .ballId = ball ? ball->ID : Vazizo::kDefaultBallId,
        .ballLevel = ball ? ball->Level : 1};
}

// --- The shot

static ShotData FakeShot(ShotData shot) {
    constexpr float startsAt[] = {-3.58f, -3.41f, -3.711f};  // for each spot
    if (shot.positionIndex < 0 || shot.positionIndex > 2) return shot;
    shot.target = {startsAt[shot.positionIndex], 2.1f, -20};
    shot.finalTarget = {-3, 2.1f, -20};
    shot.lateralForce = {-0.3f, 0, 0};
    shot.flyingTime = 0.504863f;
    shot.exitAngle = 1;
    shot.strength = 0.8065857f;
    shot.speed = 0;
    shot.directShot = shot.isSpecial = false;
    return shot;
}

// A ball that still rolls is taken from where it was when the swipe began.
static Vector3 PlaceOf(const BallPhysics& ball, float secondsAgo) {
    Vector3 place = ball.physicsEnabled ? ball.GetHistoryPositionInTime(secondsAgo) : Vector3();
    return place == Vector3() ? ball.Owner().Position() : place;
}

// How many pixels a swipe goes up. If it began below the ball or only a little above it, this counts from the ball.
static float RiseOf(const PlayerInputs::TouchData& touch, float ballOnScreen) {
    float belowBall = ballOnScreen - touch.startPostion.y;
    bool fromBall = belowBall * InputUtils::screenToUnits() > -0.65f;
    return touch.endPosition.y - (fromBall ? ballOnScreen : touch.startPostion.y);
}

// Twice the distance in metres between `target`, towards which the ball starts, and `finalTarget`, where it arrives.
// Hard shots with a strong bend lose some of it.
float PlayerShots::CurveOf(const StateData& data, const Vazizo::ShotAnim& kick, float lateralInput) const {
    float curve = ShotsUtils::GetLateralForce(ballCurve, data.gameType, kick, lateralInput, currDistance);
    if (std::abs(lateralInput) <= 40) return curve;
    float lost = 0.55f * Clamp01((30 - speedPercent) / 15) - 0.035f * static_cast<float>(ballCurve);
    return curve * (1 - std::max(lost, 0.0f));
}

void PlayerShots::ComputeShotData(StateData& data, BallPhysics* ball) {
    if (!ball) ball = data.ballPhysics;
    const PlayerInputs::TouchData& touch = data.playerInputs->lastTouch;
    const engine::Camera& camera = *data.cameraManager->cam();
    int spot = SpotIndex();

    Vector3 from = PlaceOf(*ball, touch.duration);
    lastDestination = PointedAt(camera, *this, from, touch.endPosition);
    Vector3 way = ShotsUtils::Level(lastDestination - from);
    Aim aim = ClampDirection(*data.goalCenter, way == Vector3() ? direction : way, false);
    float toGoal = 0;
    goalPlane.Raycast({from, aim.direction}, toGoal);

    float hardness = Hardness(touch, data.HasTargets());
    PrepareAnim(data, animId, hardness);
    const Vazizo::ShotAnim& kick = CurrentKick(data);
    speedPercent = 100 * (1 - hardness);
    ShotsUtils::FlyingTime window =
        ShotsUtils::GetPerfectTouchSpeed(data.gameType, currDistance, kick, spot, aim.DistanceRatio(toGoal), ballPower,
                                         ballCurve, ballAccuracy, touch.lateralInput);
    float flyingTime = engine::Lerp(window.max, window.min, hardness);

    float ballOnScreen = camera.WorldToScreen(from).y;
    float height = ShotsUtils::GetShotHeight(currDistance, RiseOf(touch, ballOnScreen));
    if (kick.specialMove == Vazizo::specialMoves::panenka) height = std::max(height, 1.3f);
    ShotsUtils::ExitAngles angles = ShotsUtils::GetExitAngles(data.gameType, currDistance, kick, height);

    // The ball starts to one side and is bent back to where the swipe ended.
    float curve = CurveOf(data, kick, touch.lateralInput), acceleration = curve / (flyingTime * flyingTime);
    Vector3 lateral = Lateral();

    float directHeight = ShotsUtils::HeightForDirectShot(data.gameType);
    bool direct = directHeight > 0 && height - from.y < directHeight;
    if (direct) {
        height = from.y;
        flyingTime *= 1 + Vazizo::directShotSlowdown;
    }

    ShotData shot;
    shot.distance = currDistance;
    shot.positionIndex = spot;
    shot.start = striker->Position() + Vector3::Up() * Vazizo::kBallRadius;
    shot.finalTarget = from + aim.direction * toGoal;
    shot.finalTarget.y = height;
    shot.target = shot.finalTarget - lateral * (0.5f * curve);
    shot.lateralForce = lateral * acceleration;
    shot.flyingTime = flyingTime;
    shot.exitAngle = engine::Lerp(angles.min, angles.max, hardness);
    shot.strength = 1 - Clamp01((flyingTime - window.min) / (window.max - window.min));
    shot.directShot = direct;
    shot.isSpecial = animId > 1;
    const Vector3 help = AimHelp(data, shot);
    shot.target += help;
    Correct(data, shot, *ball, acceleration);
    if (!data.isPractice) RecordForReferee(data, ballOnScreen - touch.startPostion.y, help);
    lastShotTarget = shot.target;

    if (GameplayManager* manager = GameplayManager::Get()) {
        RealSpeed = manager->calculateSpeed(speedPercent, true, data);
        manager->ToggleTouchSpeed(true, true);
    }
    shot.speed = RealSpeed;
    TellLuckyShot(shot);
    lastShot = usefakeshot ? FakeShot(shot) : shot;
}

// --- The wall

// Seconds until something that is `distance` in front of a plane reaches it. Speed and acceleration are negative
// towards the plane. Below 0 or not a number: never.
static float ArrivalTime(float distance, float speed, float acceleration) {
    if (std::abs(acceleration) < 1e-5f) return -distance / speed;
    float half = speed / acceleration, root = std::sqrt(half * half - 2 * distance / acceleration);
    float early = -half - root, late = -half + root;
    if (early > late) std::swap(early, late);
    return early >= 0 ? early : late;
}

bool PlayerShots::CheckFutureWallCollsion(StateData& data, const BallPhysics& ball, const Vector3& startPos,
                                          float delay) {
    if (!data.wallManager || !data.wallManager->wall || !data.wallManager->showWall) return false;
    engine::SceneObject& wall = *data.wallManager->wallTransform;
    Vector3 normal = wall.Forward(), velocity = ball.GetVelocity(), acceleration = ball.GetConstantAcceleration();
    auto along = [&](const Vector3& v) { return normal.x * v.x + normal.z * v.z; };
    float time = ArrivalTime(Dot(startPos - wall.Position(), normal), along(velocity), along(acceleration));
    if (!std::isfinite(time) || time < 0) return false;

    Vector3 place = wall.Position(), meets = ball.GetFuturePositionInTimeUnClamped(time);
    const double then = data.MotionTime() + time + delay + data.inputLag;
    wall.SetPosition(data.wallManager->wall->GetFutureWallWorldPosition(then));
    float radius = ball.Owner().Scale().x * Vazizo::kBallRadius;
    bool touches = !engine::Physics::OverlapSphere(meets, radius, ball.wallMask).empty();
    wall.SetPosition(place);
    return touches;
}
