#include "physics/keeper/KeeperAnim.h"

#include <algorithm>

#include "core/TimeManager.h"
#include "engine/animation/Animator.h"
#include "engine/base/Random.h"
#include "engine/scene/Routine.h"

using engine::Animator;
using engine::Clamp01;
using engine::Vector2;
using engine::Vector3;

// --- Frames

const HitBox* KeeperAnim::Frame::GetHitBox(int hash) const {
    auto found = std::ranges::find(hitBoxes, hash, &HitBox::colliderHash);
    return found == hitBoxes.end() ? nullptr : &*found;
}

void KeeperAnim::Frame::DeleteHitBox(int hash) {
    std::erase_if(hitBoxes, [&](const HitBox& box) { return box.colliderHash == hash; });
}

KeeperAnim::Frame* KeeperAnim::GetFrame(int index, bool autoCreate) {
    std::erase_if(frames, [](const Frame& frame) { return frame.hitBoxes.empty(); });
    if (auto found = std::ranges::find(frames, index, &Frame::index); found != frames.end()) return &*found;
    return autoCreate ? &frames.emplace_back(Frame{index, false, {}}) : nullptr;
}

// --- Moving a hit box to the ball

// The farther out and up he reaches, the more the ball meets the edge of a box: his fingertips.
Vector3 KeeperAnim::ComputeNeededDisplace(const HitBox& box, bool side, const Vector3& local) const {
    const Vector2 middle = box.Middle() * Vector2(side && canBeMirrored ? 1 : -1, 1);
    const float chance = engine::Random::Shared().Range(0.7f, 1.3f), out = std::abs(middle.x);
    const float wide = Clamp01(chance * (out - 1.464f) / 2.196f);
    const float high = Clamp01(chance * Clamp01((out - 1.83f) / 1.83f) * (middle.y - 1.22f) / 1.22f);
    return {local.x - middle.x - engine::Sign(middle.x) * wide * (0.8f * box.scale + Vazizo::kBallRadius),
            local.y - middle.y - high * (0.5f * box.scale + 0.8f * Vazizo::kBallRadius), local.z - box.offset.z};
}

bool KeeperAnim::isBetterForNotPenetrating(const HitBox& box, const HitBox& best, const Vector3& point,
                                           const Vector3& needed, const Vector3& bestDisplace) {
    const float x = box.Middle().x, bestX = best.Middle().x;
    return (std::abs(x - bestX) < 0.2f || std::abs(x) < std::abs(bestX)) && point.y < 1.586f && bestDisplace.y < 0 &&
           needed.y > bestDisplace.y;
}

bool KeeperAnim::isBetterForHighJumps(const HitBox& box, const HitBox& best, const Vector3& bestDisplace) {
    const Vector2 way = box.Middle() - best.Middle();
    return bestDisplace.y > 0 && way.y > 0 && std::abs(way.x) < 0.25f;
}

Vector3 KeeperAnim::GetBestHitBoxDisplace(const Frame& frame, const Animator& animator,
                                          const Vector3& collisionPoint) const {
    const Vector3 local = animator.Owner().ToLocal(collisionPoint);
    const HitBox* best = nullptr;
    Vector3 displace;
    for (const HitBox& box : frame.hitBoxes) {
        const Vector3 needed = ComputeNeededDisplace(box, local.x > 0, local);
        if (!best || needed.SqrLength() < displace.SqrLength() ||
            isBetterForNotPenetrating(box, *best, collisionPoint, needed, displace) ||
            isBetterForHighJumps(box, *best, displace)) {
            best = &box;
            displace = needed;
        }
    }
    return displace;
}

// --- Choosing the best hit box

KeeperAnim::Collider KeeperAnim::ComputeBestCollider(const Vector3& collisionPoint, float collisionTime,
                                                     const Animator& animator) const {
    const engine::SceneObject& figure = animator.Owner();
    Collider best;
    best.localPos = figure.Rotation().Inverse() * (collisionPoint - figure.Position());
    best.localPos.z -= Vazizo::kBallRadius;
    best.isReverse = best.localPos.x < 0;
    auto pointsFor = [](float way, float most, float least) {
        return GoalkeeperUtils::Points(30 * (1 - way / (way > 0 ? most : least)));
    };
    for (const Frame& frame : frames) {
        const float speed = static_cast<float>(frame.index) / 60 / std::max(collisionTime, Vazizo::kTimestep);
        const float pace = speed < 1 ? 0.5f + 0.5f * Clamp01((speed - minSpeed) / (1 - minSpeed))
                                     : Clamp01((maxSpeed - speed) / (maxSpeed - 1));
        for (const HitBox& box : frame.hitBoxes) {
            const Vector3 needed = ComputeNeededDisplace(box, best.localPos.x > 0, best.localPos);
            const int64_t score = GoalkeeperUtils::Points(25 * pace) + (frame.isMain ? 15 : 0) +
                                  pointsFor(needed.y, maxPositiveMovement.y, minNegativeMovment.y) +
                                  pointsFor(needed.x, maxPositiveMovement.x, minNegativeMovment.x);
            if (!best.bestHit || score > best.score)
                best = {&box, &frame, figure.Rotation() * needed, best.isReverse, score, best.localPos};
        }
    }
    return best;
}

static engine::Routine Move(engine::Ref<Animator> animator, int state, Vector3 displace, float hitTime,
                            float impactTime, bool willBlock) {
    constexpr float hold = 0.03f, recovery = 0.3f;
    engine::SceneObject& figure = animator->Owner();
    const Vector3 start = figure.Position(), reached = start + displace;
    const float speed = hitTime / impactTime;
    animator->SetSpeed(speed);
    animator->Play(state, 0, 0);
    for (float t = 0; t < impactTime; co_await engine::NextFrame()) {
        t += TimeManager::deltaTime();
        figure.SetPosition(Lerp(start, reached, t / impactTime));
    }
    animator->Play(state, 0, hitTime / animator->Current().length);
    animator->SetSpeed(0);
    for (float t = 0; willBlock && t < hold; t += TimeManager::deltaTime()) co_await engine::NextFrame();
    for (float t = 0; t < recovery; co_await engine::NextFrame()) {
        t += TimeManager::deltaTime();
        animator->SetSpeed(engine::Lerp(speed, 1, t / recovery));
        figure.SetPosition(Lerp(reached, {reached.x, start.y, reached.z}, t / recovery));
    }
}

void KeeperAnim::Play(engine::Component& behaviour, Animator& animator, const Vector3& displace, const Frame& frame,
                      float impactTime, bool isReverse, bool willBlock) const {
    behaviour.StartRoutine(Move(&animator, StateHash(isReverse), displace, static_cast<float>(frame.index) / 60,
                                std::max(impactTime, Vazizo::kTimestep), willBlock));
}
