#include "physics/keeper/GoalkeeperBehaviour.h"

#include <algorithm>
#include <limits>
#include <utility>

#include "core/TimeManager.h"
#include "engine/animation/Animator.h"
#include "engine/base/Log.h"
#include "engine/scene/Routine.h"
#include "engine/scene/Type.h"
#include "match/GameplayManager.h"
#include "match/SceneNames.h"
#include "match/shooting/PlayerShots.h"
#include "match/shooting/RefereeGoalkeeperData.h"
#include "net/ServerConnection.h"
#include "physics/ball/BallPhysics.h"
#include "physics/keeper/KeeperAnimCreator.h"
#include "physics/keeper/LookAtTarget.h"
#include "progression/tutorial/TutorialManager.h"
#include "stage/animation/AnimatorHandler.h"

using engine::Plane;
using engine::Random;
using engine::Vector2;
using engine::Vector3;

DESCRIBE(GoalkeeperBehaviour) {
    FIELDS(GKPlaneCenter, GKGraphics, animations, plungeAnimationId);
}

static constexpr float kHalfGoal = Vazizo::kGoalWidth / 2, kBar = Vazizo::kGoalHeight;
static constexpr float kReach = Vazizo::kGoalkeeperPlaneOffset;  // in front of his plane

void GoalkeeperBehaviour::OnCreate() {
    for (GoalkeeperAnimation& dive : animations) dive.Initialize(*Handler().MasterAnimator());
}

bool GoalkeeperBehaviour::isPlayerGK() const {
    return Owner().Tag() == tags::kPlayer;
}

Vector3 GoalkeeperBehaviour::GKCenter() const {
    return GKPlaneCenter->Position();
}

PlayerShots& GoalkeeperBehaviour::Shooter(const StateData& data) const {
    return isPlayerGK() ? *data.otherPlayerShots : *data.playerShots;
}

BallPhysics& GoalkeeperBehaviour::FacedBall(const StateData& data) const {
    return isPlayerGK() ? *data.otherBallPhysics : *data.ballPhysics;
}

AnimatorHandler& GoalkeeperBehaviour::Handler() const {
    return *GKGraphics->Get<AnimatorHandler>();
}

void GoalkeeperBehaviour::OnStartGame(StateData& data) {
    data_ = &data;
    rng_.Seed(static_cast<uint64_t>(data.randomSeed));
    if (!GKGraphics) return;
    GKGraphics->SetActive(data.HasKeepers());
    if (!GKGraphics->IsActive() || !newAnimations.empty()) return;
    for (GoalkeeperAnimation& dive : animations)
        newAnimations.push_back(GKGraphics->Get<KeeperAnimCreator>()->Create(dive));
    Handler().PlayAnimation("Idle");
}

// --- Before the shot

static Vector3 Meet(const Plane& plane, const Vector3& from, const Vector3& direction) {
    float distance = 0;
    plane.Raycast({from, direction}, distance);
    return from + direction * distance;
}

// The keeper faces the ball, so far in front of the goal that both posts are behind him.
void GoalkeeperBehaviour::PrepareNewShot(StateData& data, bool isReplay) {
    const PlayerShots& shooter = Shooter(data);
    const engine::SceneObject& goal = *data.goalCenter;
    const Vector3 from = shooter.startPosition, way = shooter.direction, toPost = goal.Right() * kHalfGoal;
    const bool fromMiddle = shooter.shotStartPosition && shooter.shotStartPosition->index == 0;
    Plane line = shooter.goalPlane;
    line.distance += Dot(line.normal, way) * std::abs(Dot(way, toPost)) - (fromMiddle ? 1.25f : 0.1f);
    const Vector3 center = Meet(line, from, way);
    GKPlane = {-way, center};
    GKPlaneCenter->SetPosition(center);
    GKPlaneCenter->SetRotation(engine::Quaternion::LookRotation(-way));
    auto seen = [&](const Vector3& post) {
        return GKPlaneCenter->ToLocal(Meet(GKPlane, from, (post - from).Normalized())).x;
    };
    const float left = seen(goal.Position() - toPost);
    GKArea = {left, 0, seen(goal.Position() + toPost) - left, kBar};

    GKGraphics->SetActive(false);
    GKGraphics->SetActive(true);
    GKGraphics->SetPosition(center);
    GKGraphics->SetRotation(GKPlaneCenter->Rotation());
    if (auto* head = GKGraphics->Get<LookAtTarget>()) head->target = &FacedBall(data).Owner();
    hasSendedPlunge = strikerHasShot = false;
    plungeImpactTime = -1;
    StopAllRoutines();
    if (!isReplay) randomIdleId = data.universalRandom.Range(0, 10);
    PlayIdle();
}

void GoalkeeperBehaviour::PlayIdle() {
    constexpr const char* starts[] = {"Idle_Start", "Idle_Start_02", "Idle_Start_03", "Idle_Start_04"};
    Handler().SetSpeed(1);  // a dive may have been cut short
    for (const char* mood : {"IsProud", "IsBeaten"}) Handler().SetBoolParameter(mood, false);
    isBeaten_ = false;
    Handler().PlayAnimation(randomIdleId < std::ssize(starts) ? starts[randomIdleId] : "Idle");
    if (randomIdleId != 1 && randomIdleId != 2) return;
    const float seconds = Random::Shared().Range(randomIdleId == 1 ? 0.4f : 0.5f, 1.0f);
    StartRoutine(ChangeIdleAnim("Idle", 1, TimeManager::time() + seconds));
}

// Whether he jumps up to the bar and isn't down again: the clip Hop lands after 0.94 seconds.
static bool IsJumping(const engine::Animator::State& state) {
    return state.Is("Idle_Start_04") && state.time * state.length < 0.94f;
}

engine::Routine GoalkeeperBehaviour::ChangeIdleAnim(std::string anim, float animSpeed, double endTime) {
    const engine::Animator& animator = *Handler().MasterAnimator();
    while ((TimeManager::time() < endTime || IsJumping(animator.Current())) && data_->plungeEnded)
        co_await engine::NextFrame();
    if (!data_->plungeEnded) co_return;
    Handler().CrossFade(anim, 0);
    Handler().SetFloatParameter("IdleSpeed", animSpeed);
}

// --- The shot

void GoalkeeperBehaviour::OnShot(StateData& /*data*/, const ShotData& shot, BallPhysics& ball, float delay) {
    const Vector3 normal = GKPlane.normal, level = {normal.x, 0, normal.z};
    const float distance = GKPlane.Side(shot.start) - kReach;
    const float speed = Dot(ball.GetVelocity(), level), gain = Dot(ball.GetConstantAcceleration(), level);
    const float flight = 2 * distance / (std::sqrt(speed * speed - 2 * gain * distance) - speed);
    strikerHasShot = std::isfinite(flight) && flight > 0;
    willBeGoal = strikerHasShot && std::abs(shot.finalTarget.x) < 4.05f && shot.finalTarget.y < 2.28f;
    extraTime = waitTime = 0;
    backDisplace = {};
    if (!strikerHasShot) return;

    gkPlaneBallIntersectTime = flight;
    perfectPlungeTarget = perfectPlungeTargetInPlane = ball.GetFuturePositionInTime(flight + delay);
    ballETA = TimeManager::time() + delay + flight - flight * kReach / distance;
    GKPlaneShadow = {normal, GKCenter() + normal * kReach};
    if (willBeGoal && perfectPlungeTarget.y > kBar) AwaitDip(shot, ball, delay);

    const float idleSpeed = Random::Shared().Range(0.8f, 1.1f);
    StartRoutine(ChangeIdleAnim("Idle_02", idleSpeed, TimeManager::time() + Random::Shared().Range(0.0f, 0.2f)));
}

// The ball passes him higher than the bar and then drops into the goal. He moves back for it, up to a limit.
void GoalkeeperBehaviour::AwaitDip(const ShotData& shot, BallPhysics& ball, float delay) {
    const Vector3 velocity = ball.GetVelocity();
    const float fall = ball.GetGravity().y + ball.GetConstantAcceleration().y;
    const float root = std::sqrt(velocity.y * velocity.y + 2 * fall * (kBar - Vazizo::kBallRadius));
    const float low = std::max((root - velocity.y) / fall, (-root - velocity.y) / fall) - kReach / velocity.z;
    if (!std::isfinite(low)) return;
    extraTime = waitTime = low - gkPlaneBallIntersectTime;
    perfectPlungeTargetInPlane = ball.GetFuturePositionInTime(low + delay);
    backDisplace = perfectPlungeTargetInPlane - perfectPlungeTarget;

    const float x = Owner().ToLocal(shot.finalTarget).x;
    const bool crosses = shot.start.x * x < 0;
    const float allowed = 0.2f + (crosses ? std::min(std::abs(x) / kHalfGoal, 1.0f) * (isPlayerGK() ? 2.2f : 4) : 0);
    const bool isTooFar = backDisplace.Length() > allowed;
    if (isTooFar) {
        const float share = allowed / backDisplace.Length();
        backDisplace *= share;
        perfectPlungeTargetInPlane = perfectPlungeTarget + backDisplace;
        extraTime *= 1 - share;
        waitTime -= extraTime;
    }
    gkPlaneBallIntersectTime += waitTime;
    ballETA += waitTime;
    if (isTooFar) {  // then the ball is moved down to him
        const Vector3 meeting = perfectPlungeTargetInPlane;
        const float above = meeting.y - kBar;
        backDisplace.y += std::min(above, 0.1f);
        ball.LerpToPosition({meeting.x, std::min(meeting.y, 2.666f), meeting.z}, ballETA - (above > 0.1f ? 0.2f : 0),
                            ballETA);
    }
    GKPlaneShadow = {GKPlane.normal, perfectPlungeTarget + backDisplace};
}

// --- Starting a dive

void GoalkeeperBehaviour::Plunge(StateData& data) {
    StopAllRoutines();
    computePlungeTarget(data, data.goalkeeperInputs->lastTouch);
    startPlunge(data, false, false);
    if (Reports(data))
        Report(data, willBlock, willBlock ? GameplayManager::Get()->GetMatchTime() : FacedBall(data).shotTime());
}

bool GoalkeeperBehaviour::CheckAutoPlunge(GameplayManager& gameplaymanager, StateData& data) {
    if ((gameplaymanager.UseReplay && !gameplaymanager.IsReplay) || FacedBall(data).wallCollided) return false;
    if (!strikerHasShot || !willBeGoal || TimeManager::time() < ballETA - 0.23f) return false;
    const Vector3 ball = GKGraphics->ToLocal(perfectPlungeTarget);
    if (std::abs(ball.x) > 0.75f || ball.y > 1.7f) return false;
    StopAllRoutines();
    willBlock = true;
    plungeTarget = perfectPlungeTarget;
    startPlunge(data, false, false);
    *RefereeGoalkeeperData::LastRefereeGKData = {.autoOrnullPlunge = true};
    if (Reports(data)) Report(data, true, gameplaymanager.GetMatchTime());
    return true;
}

void GoalkeeperBehaviour::sendNullPlunge(GameplayManager& /*gameplaymanager*/, StateData& data) {
    if (!Reports(data)) return;
    hasSendedPlunge = true;
    *RefereeGoalkeeperData::LastRefereeGKData = {.autoOrnullPlunge = true};
    ServerConnection::Instance()->SendGoalkeeperOutcome(false, {}, std::numeric_limits<float>::max(), -1, 0, {}, 0,
                                                        false, false, data);
}

void GoalkeeperBehaviour::computePlungeTargetAi(bool shouldCatch, const Vector3& target) {
    plungeTarget = target;
    willBlock = shouldCatch;
}

void GoalkeeperBehaviour::PlungeAi(StateData& data) {
    plungeTarget.x = engine::Clamp(plungeTarget.x, -kHalfGoal, kHalfGoal);
    plungeTarget.y = engine::Clamp(plungeTarget.y, 0.0f, kBar);
    startPlunge(data, true, false);
}

void GoalkeeperBehaviour::PlungeMP(StateData& data, int animationId, int /*hitboxId*/, Vector2 deltaMovement,
                                   float speed, bool mirrored, bool ballSaved, const Vector3& target) {
    const bool isSound = std::isfinite(deltaMovement.SqrLength() + target.SqrLength() + speed) && speed > 0;
    if (animationId >= 0 && (animationId >= std::ssize(animations) || !isSound)) {
        engine::Log::Error(engine::Str(Description(), ": nobody dives like this"));
        animationId = -1;
    }
    StopAllRoutines();
    plungeAnimationId = animationId;
    plungeHitboxId = -1;
    plungeDeltaMovement = deltaMovement;
    plungeSpeed = speed;
    plungeMirrored = mirrored;
    plungeTarget = target;
    willBlock = ballSaved;
    startPlungeMP(data);
}

void GoalkeeperBehaviour::PlungeTutorial(StateData& data) {
    plungeTarget = perfectPlungeTargetInPlane;
    willBlock = true;
    startPlunge(data, false, true);
}

// Only a remote opponent needs to be informed.
bool GoalkeeperBehaviour::Reports(const StateData& data) const {
    return ServerConnection::Instance() && isPlayerGK() && !data.aiEnabled && !data.isPractice;
}

void GoalkeeperBehaviour::Report(StateData& data, bool ballSaved, float timestamp) const {
    ServerConnection::Instance()->SendGoalkeeperOutcome(ballSaved, plungeTarget, timestamp, plungeAnimationId,
                                                        plungeHitboxId, plungeDeltaMovement, plungeSpeed,
                                                        plungeMirrored, false, data);
}

// --- The save

bool GoalkeeperBehaviour::CheckPlunge(BallPhysics& ball) {
    if (ball.wallCollided || ball.gkCollided || !ball.physicsEnabled) willBlock = false;  // it won't come any more
    ball.willBeBlocked = willBlock;
    if (ball.isGoal && !std::exchange(isBeaten_, true)) StartRoutine(Feel("IsBeaten", 1.15f, 1.5f));
    if (willBlock && GKPlaneShadow.Side(ball.GetNextPosition(TimeManager::deltaTime())) <= 0) Save(ball);
    if (willBlock) return false;
    const engine::Animator& animator = *Handler().MasterAnimator();
    const engine::Animator::State state = animator.Current(), next = animator.Next();
    return (state.HasTag("Idle") && (!next.Exists() || next.HasTag("Idle"))) || state.time * state.length > 1.5f;
}

void GoalkeeperBehaviour::Save(BallPhysics& ball) {
    static const GoalkeeperAnimation none;
    const GoalkeeperAnimation& dive = plungeAnimationId < 0 ? none : animations[static_cast<size_t>(plungeAnimationId)];
    const float speedNeeded = 0.1f * static_cast<float>(rng_.Range(180, 195));
    Vector3 force = dive.extraForce == Vector3() ? DrawRebound(ball, speedNeeded) : dive.extraForce;
    const TutorialManager* tutorials = TutorialManager::Get();
    if (force == Vector3() && tutorials && tutorials->IsInHardTutorial()) force = {0.4f, 4.5f, -4.5f};
    if (plungeMirrored) force.x = -force.x;
    if (ball.lastHit.lastShotData.directShot) force.y = std::abs(force.y);
    ball.OnGKImpact(perfectPlungeTargetInPlane, GKPlaneCenter->Forward(), Vazizo::kTimestep,
                    GKGraphics->Rotation() * force, dive.useBounceForce);
    willBlock = false;
    const bool hasLeapt = dive.clipName == "SaveHigh_Near_02";  // he lands on his feet
    if (hasLeapt || dive.clipName.ends_with("_Center")) StartRoutine(Feel("IsProud", hasLeapt ? 0.85f : 0.4f, 1));
}

// Shows his mood on top of his other animations, once he no longer lies on the ground.
engine::Routine GoalkeeperBehaviour::Feel(const char* mood, float delay, float seconds) {
    constexpr float kneeling = 0.45f;  // metres from the ground to his hips while he gets up
    co_await engine::Seconds(delay);
    const engine::Ref<engine::SceneObject> hips = GKGraphics->FindBelow("Hips");
    while (GKGraphics->ToLocal(hips->Position()).y < kneeling) co_await engine::NextFrame();
    Handler().SetBoolParameter(mood, true);
    co_await engine::Seconds(seconds);
    Handler().SetBoolParameter(mood, false);
}

// A hard shot may bounce up from his hands or down into the grass, and comes back slowly. Zero: a normal bounce.
Vector3 GoalkeeperBehaviour::DrawRebound(const BallPhysics& ball, float speedNeeded) {
    const float height = ball.GetPosition().y;
    if (ball.GetVelocity().Length() <= speedNeeded - (height < 0.5f ? 1.8f : 0)) return {};
    auto draw = [&](int from, int below) { return static_cast<float>(rng_.Range(from, below)); };
    auto downwards = [&] {
        const float down = draw(77, 80);
        return Vector3(0.01f * draw(80, 90), -0.1f * down, -6.8f);
    };
    if (height < 0.95f) {
        const float up = draw(40, 47), aside = draw(0, 3), kind = draw(0, 100);
        return kind < 13 ? Vector3() : kind < 68 ? downwards() : Vector3(0.1f * aside, 0.1f * up, -6.4f);
    }
    if (height < 1.8f) return draw(0, 100) > 80 ? downwards() : Vector3();
    if (draw(0, 100) <= 30) return {};
    const float up = draw(32, 38);
    return {0.001f * draw(55, 510), 0.1f * up, -5.5f};
}
