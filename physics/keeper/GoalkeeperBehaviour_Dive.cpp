// Which of his dives a keeper makes, and how far it is moved.
#include <algorithm>
#include <limits>

#include "core/TimeManager.h"
#include "engine/animation/Easing.h"
#include "engine/base/Log.h"
#include "engine/scene/SceneObject.h"
#include "match/GameplayManager.h"
#include "physics/ball/BallPhysics.h"
#include "physics/keeper/GoalkeeperBehaviour.h"
#include "physics/keeper/KeeperAnimCreator.h"
#include "progression/tutorial/TutorialManager.h"
#include "stage/animation/AnimatorHandler.h"

using engine::Vector2;
using engine::Vector3;

void GoalkeeperBehaviour::startPlunge(StateData& data, bool isABot, bool isTutorial) {
    const BallPhysics& ball = FacedBall(data);
    const float impactTime = ballETA - TimeManager::time();
    plungeAnimationId = plungeHitboxId = -1;
    plungeImpactTime = ballETA;
    std::optional<AnimData> dive = ChooseDive(impactTime, isABot);
    if (!dive) return;

    plungeAnimationId = static_cast<int>(dive->anim - animations.data());
    plungeHitboxId = dive->hitboxId;
    if (isTutorial || willBlock) {
        dive->speed = dive->anim->hitboxes[static_cast<size_t>(plungeHitboxId)].Time() /
                      std::max(gkPlaneBallIntersectTime - ball.shotTime(), Vazizo::kTimestep);
        dive->deltaMovement = CalculateNewDisplacement(plungeAnimationId, plungeHitboxId);
        if (isTutorial && dive->willBlock) dive->deltaMovement += {0.2f, 0.05f};
        // By the side for which the displacement was computed: the grid treats the whole middle column as mirrored.
        dive->mirrored = dive->anim->canBeMirrored && GKGraphics->ToLocal(perfectPlungeTargetInPlane).x <= 0;
    } else if (strikerHasShot) {
        dive->deltaMovement = ClearOfBall(*dive, ball, impactTime);
    }
    plungeSpeed = dive->speed;
    plungeMirrored = dive->mirrored;
    plungeDeltaMovement = dive->deltaMovement;
    dive->anim->Play(*this, willBlock, Handler(), impactTime, plungeDeltaMovement, plungeSpeed, plungeMirrored,
                     backDisplace, isABot);
}

void GoalkeeperBehaviour::startPlungeMP(StateData& data) {
    BallPhysics& ball = *data.ballPhysics;
    ball.canUseLerp = willBlock;
    plungeImpactTime = ball.startShotTime + gkPlaneBallIntersectTime;
    if (plungeAnimationId < 0) return;
    animations[static_cast<size_t>(plungeAnimationId)].Play(*this, willBlock, Handler(),
                                                            plungeImpactTime - TimeManager::time(), plungeDeltaMovement,
                                                            plungeSpeed, plungeMirrored, backDisplace, true);
}

// --- Choosing the dive

// The best of the dives that reach the target, else of the dives that go towards it.
std::optional<GoalkeeperBehaviour::AnimData> GoalkeeperBehaviour::ChooseDive(float impactTime, bool isABot) const {
    const GoalkeeperUtils::GridPlace target = GoalkeeperUtils::WorldToGrid(*GKGraphics, plungeTarget);
    const GameplayManager* manager = GameplayManager::Get();
    const int version = manager ? manager->opponentAppVersion : 0;
    std::vector<AnimData> blocking, valid;
    for (const GoalkeeperAnimation& anim : animations) {
        const auto reach = anim.CheckCollision(target, true, impactTime, !isPlayerGK(), version);
        if (!reach) continue;
        AnimData dive = {
            *reach, &anim,
            anim.GetDistanceFromMain(reach->mirrored, GKGraphics->Position(), GKGraphics->Rotation(), plungeTarget)};
        if (!willBlock) SpoilDive(dive, isABot);
        (dive.willBlock ? blocking : valid).push_back(dive);
    }

    if (const TutorialManager* tutorials = TutorialManager::Get(); tutorials && tutorials->IsInHardTutorial())
        for (const AnimData& dive : blocking)
            if (dive.anim->clipName == "SaveHigh_Near_02") return dive;
    const std::vector<AnimData>& dives = blocking.empty() ? valid : blocking;
    if (dives.empty()) return {};
    return *std::ranges::min_element(dives, &Compare);
}

// A dive that doesn't save has a fixed speed. The player's is also moved less towards the ball.
void GoalkeeperBehaviour::SpoilDive(AnimData& dive, bool isABot) const {
    if (dive.anim->clipName.find("SaveHigh_Far_03") != std::string::npos)
        dive.speed = !wasWalidSwipe ? 0.95f : tooSoon ? 1 : 1.18f;
    else
        dive.speed = !wasWalidSwipe ? 1 : tooSoon ? 1.07f : 1.36f;
    if (isABot) return;
    if (plungeTarget.y > 0.5f)
        dive.deltaMovement.x = engine::Clamp(perfectPlungeTarget.x - plungeTarget.x, -0.5f, 0.5f);
    dive.deltaMovement.y *= wasWalidSwipe ? 0.25f : 0;
}

bool GoalkeeperBehaviour::Compare(const AnimData& x, const AnimData& y) {
    auto score = [](const AnimData& dive) {
        return getDisplacementsPoints(dive) + getSpeedPoints(dive) +
               GoalkeeperUtils::Points(30 - 30 * 0.25f * dive.distanceFromMain);
    };
    return score(x) > score(y);
}

int64_t GoalkeeperBehaviour::getDisplacementsPoints(const AnimData& dive) {
    const Vector2 way = dive.deltaMovementFull, most = dive.anim->maxMovement;
    const float height = way.y < 0
                             ? std::trunc(engine::Clamp01(way.y + 1) * 20 + 5) * (1 - way.y / dive.anim->minYMovment)
                             : 35 - 35 * way.y / most.y;
    return GoalkeeperUtils::Points(height) + GoalkeeperUtils::Points(40 - 40 * std::abs(way.x) / most.x);
}

int64_t GoalkeeperBehaviour::getSpeedPoints(const AnimData& dive) {
    const float limit = dive.speed < 1 ? dive.anim->minSpeed : dive.anim->maxSpeed;
    return GoalkeeperUtils::Points(30 - 30 * (dive.speed - 1) / (limit - 1));
}

// --- Moving to the ball, or out of its way

Vector2 GoalkeeperBehaviour::CalculateNewDisplacement(int animId, int hitboxId) {
    if (animId < 0 || animId >= std::ssize(animations)) return {};
    const GoalkeeperAnimation& dive = animations[static_cast<size_t>(animId)];
    if (hitboxId < 0 || hitboxId >= std::ssize(dive.hitboxes)) return {};
    const auto frames =
        std::ranges::find(newAnimations.rbegin(), newAnimations.rend(), dive.clipName, &KeeperAnim::clipName);
    if (frames == newAnimations.rend()) {
        engine::Log::Error("Animation not found! -> Anim name : " + dive.clipName);
        return {};
    }
    const KeeperAnim::Frame* frame = frames->GetFrame(dive.hitboxes[static_cast<size_t>(hitboxId)].frame, false);
    if (!frame) return {};
    Vector3 way = frames->GetBestHitBoxDisplace(*frame, *Handler().MasterAnimator(), perfectPlungeTargetInPlane);
    if (dive.minYMovment == 0) way.y = std::max(way.y, -0.05f);
    backDisplace = GKGraphics->Forward() * way.z;
    return static_cast<Vector2>(way);
}

// A ball that he must not save would fly through him. So his dive is moved just enough for the ball to pass beside him.
Vector2 GoalkeeperBehaviour::ClearOfBall(const AnimData& dive, const BallPhysics& ball, float impactTime) const {
    constexpr float daylight = 0.22f, step = 0.1f;  // metres
    const float until = gkPlaneBallIntersectTime - ball.shotTime();
    Vector3 velocity = ball.GetVelocity() + (ball.GetGravity() + ball.GetConstantAcceleration()) * until;
    if (ball.lastHit.lastShotData.directShot) velocity.y = 0;

    struct Passing {
        Vector3 ball;   // relative to a part of his body, if he weren't moved
        float radius;   // the ball's radius plus the body part's
        Vector2 moved;  // shares of his displacement that are done by then
    };
    std::vector<Passing> passings;
    for (float way = -Vazizo::kGoalkeeperPlaneOffset; way < 2.5f * Vazizo::kGoalkeeperPlaneOffset;
         way += Vazizo::kBallRadius) {
        const float later = way / std::max(velocity.Length(), 1.0f);
        const float time = until + later + Vazizo::kTimestep;  // a dive shows its first frame at once
        if (time < 0) continue;
        const Vector3 place = GKGraphics->ToLocal(perfectPlungeTargetInPlane + velocity * later);
        for (const HitBox& part :
             GKGraphics->Get<KeeperAnimCreator>()->Sample(*dive.anim, dive.mirrored, time * dive.speed))
            passings.push_back({place - part.offset, part.scale + Vazizo::kBallRadius,
                                GoalkeeperAnimation::MovedInMiss(impactTime, time)});
    }

    Vector2 best;
    float bestCost = std::numeric_limits<float>::max();
    for (int right = -12; right <= 12; ++right)
        for (int up = -3; up <= 3; ++up) {
            const Vector2 shift = Vector2(static_cast<float>(right), static_cast<float>(up)) * step;
            const Vector2 way = dive.deltaMovement + shift;
            if (up != 0 && (way.y < dive.anim->minYMovment || way.y > dive.anim->maxMovement.y)) continue;
            float gap = daylight;
            for (const Passing& passing : passings)
                gap = std::min(gap, Distance(passing.ball, Vector3(way * passing.moved)) - passing.radius);
            if (const float cost = shift.Length() + 20 * (daylight - gap); cost < bestCost) {
                bestCost = cost;
                best = way;
            }
        }
    return best;
}

// A late dive can't get him out of the ball's way. So he already steps towards the wrong corner before it.
void GoalkeeperBehaviour::GuessWrong() {
    constexpr float clear = 0.85f;  // metres from his middle at which a ball passes him while he stands
    const float x = GKGraphics->ToLocal(perfectPlungeTarget).x;
    if (strikerHasShot && std::abs(x) < clear && perfectPlungeTarget.y < Vazizo::kGoalHeight)
        StartRoutine(StepAside(x - engine::Sign(x) * clear));
}

// Moves him until shortly before the ball arrives. His dive begins from there.
engine::Routine GoalkeeperBehaviour::StepAside(float metres) {
    constexpr float seconds = 0.6f, margin = 0.25f;  // the step's length; time from its end to the ball's arrival
    const Vector3 from = GKGraphics->Position(), way = GKGraphics->Right() * metres;
    for (float share = 0; share < 1; co_await engine::NextFrame()) {
        share = engine::Clamp01(1 - (ballETA - margin - TimeManager::time()) / seconds);
        GKGraphics->SetPosition(from + way * Ease(engine::Easing::Smooth, share));
    }
}

float GoalkeeperBehaviour::ClearOfPost(const Vector3& moved, float reach) const {
    constexpr float back = 0.42f;  // metres from the line of his dive to a post that he just passes
    for (float side : {-0.5f, 0.5f}) {
        const Vector3 post = GKGraphics->ToLocal(data_->goalCenter->ToWorld({side * Vazizo::kGoalWidth, 0, 0})) - moved;
        if (post.x * reach > 0 && std::abs(post.x) < std::abs(reach)) return std::max(post.z + back, 0.0f);
    }
    return 0;
}
