#include "physics/keeper/GoalkeeperAnimation.h"

#include <algorithm>
#include <limits>

#include "core/TimeManager.h"
#include "engine/animation/Animator.h"
#include "engine/scene/Routine.h"
#include "engine/scene/Type.h"
#include "physics/keeper/GoalkeeperBehaviour.h"
#include "stage/animation/AnimatorHandler.h"

using engine::Rect;
using engine::Vector2;
using engine::Vector3;
using Grid = GoalkeeperUtils;

// "3 Low": the column, counted from 1, and the row.
template <>
struct engine::FieldTraits<HitboxCell> {
    static bool Parse(const FieldSource& source, HitboxCell& cell) {
        constexpr std::string_view rows[] = {"Low", "Mid", "High", "Top"};
        for (int column = 0; column < Grid::kColumns; ++column)
            for (int row = 0; row < Grid::kRows; ++row)
                if (source.Text() == Str(column + 1, " ", rows[row])) {
                    cell = {static_cast<GKCellColumn>(column), static_cast<GKCellRow>(row), {}};
                    return true;
                }
        return source.Fail(Str("the goal has no cell '", source.Text(), "'"));
    }
};

DESCRIBE_RECORD(Hitbox) {
    FIELDS(frame, isMain, cells, parts);
}

DESCRIBE_RECORD(UseBounceForce) {
    FIELDS(x, y, z);
}

DESCRIBE_RECORD(GoalkeeperAnimation) {
    FIELDS(clipName, canBeMirrored, maxMovement, minYMovment, minSpeed, maxSpeed, hitboxes, extraForce, useBounceForce,
           minAppVer);
}

static constexpr float kLargest = std::numeric_limits<float>::max();
static constexpr Rect kCell = {0, 0, 1, 1};

void KeeperClip::Initialize(const engine::Animator& animator) {
    nameHash = engine::Animator::Hash("Base Layer." + clipName);
    nameHashMirrored = engine::Animator::Hash("Base Layer." + clipName + "_mirrored");
    for (const auto& clip : animator.Clips())
        if (duration < 0 && clip->Name() == clipName) duration = clip->Length();
}

// --- Cells

Rect CellOffset::Remove(const Rect& rect) const {
    return {rect.x + left, rect.y + bottom, rect.width - (left + right), rect.height - (bottom + top)};
}

Rect CellOffset::RemoveMirrored(const Rect& rect) const {
    return CellOffset{right, left, top, bottom}.Remove(rect);
}

void Hitbox::Cover(const Rect& area) {
    const Vector2 from = Grid::ToCells({area.Right(), area.y}), to = Grid::ToCells({area.x, area.Top()});
    for (HitboxCell& cell : cells) {
        const auto column = static_cast<float>(cell.x), row = static_cast<float>(cell.y);
        cell.offsets = {from.x - column, column + 1 - to.x, row + 1 - to.y, from.y - row};
    }
}

std::vector<Grid::GridPlace> GoalkeeperAnimation::fillCells(const GridPlace& target) {
    const int aside = target.offset.x < 0.5f ? (target.column > 0 ? -1 : 0) : target.column < Grid::kColumns - 1;
    const int above =
        target.offset.y < 0.5f ? (target.row > 0 ? -1 : 0) : target.row < static_cast<int>(GKCellRow::High);
    std::vector<GridPlace> cells = {target};
    auto add = [&](int columns, int rows) {
        const Vector2 way = {static_cast<float>(columns), static_cast<float>(rows)};
        cells.push_back({target.column + columns, target.row + rows, target.offset - way});
    };
    if (aside) add(aside, 0);
    if (aside < 0 && above) add(aside, above);
    if (above) add(0, above);
    if (aside > 0 && above) add(aside, above);
    return cells;
}

// --- Reaching a point

// Metres by which the covered part of a cell must move to hold the point.
static Vector2 WayTo(Vector2 point, const Rect& covered) {
    return {(engine::Clamp(point.x, covered.x, covered.Right()) - point.x) * Grid::kGKCellWidth,
            (point.y - engine::Clamp(point.y, covered.y, covered.Top())) * Grid::kGKCellHeight};
}

// How the box's nearest cell reaches a target. The middle column is its own mirror image, and counts as mirrored.
static std::optional<GoalkeeperAnimation::Reach> ReachOf(const Hitbox& box, bool canBeMirrored,
                                                         const std::vector<Grid::GridPlace>& targets) {
    std::optional<GoalkeeperAnimation::Reach> best;
    for (const HitboxCell& cell : box.cells)
        for (const Grid::GridPlace& target : targets) {
            const int column = static_cast<int>(cell.x);
            const bool mirrored = canBeMirrored && target.column == Grid::kColumns - 1 - column;
            if (target.row != static_cast<int>(cell.y) || (target.column != column && !mirrored)) continue;
            const Vector2 way =
                WayTo(target.offset, mirrored ? cell.offsets.RemoveMirrored(kCell) : cell.offsets.Remove(kCell));
            if (!best || way.SqrLength() < best->deltaMovementFull.SqrLength())
                best = {.deltaMovement = way, .deltaMovementFull = way, .mirrored = mirrored};
            break;
        }
    return best;
}

std::optional<GoalkeeperAnimation::Reach> GoalkeeperAnimation::CheckCollision(const GridPlace& target,
                                                                              bool shouldClampDelta, float impactTime,
                                                                              bool isOpponent,
                                                                              int oppAppVersion) const {
    if (std::max(oppAppVersion, 1) < minAppVer) return {};
    const std::vector<GridPlace> targets = fillCells(target);
    const float slowest = isOpponent ? 0.75f * minSpeed : minSpeed;
    std::optional<Reach> best;
    for (size_t i = 0; i < hitboxes.size(); ++i) {
        std::optional<Reach> reach = ReachOf(hitboxes[i], canBeMirrored, targets);
        if (!reach) continue;
        const Vector2 way = reach->deltaMovementFull;
        reach->hitboxId = static_cast<int>(i);
        reach->speed = hitboxes[i].Time() / std::max(impactTime, Vazizo::kTimestep);
        reach->willBlock = std::abs(way.x) <= maxMovement.x && way.y >= minYMovment && way.y <= maxMovement.y &&
                           reach->speed >= slowest && reach->speed <= maxSpeed;
        if (!best || (way.SqrLength() < best->deltaMovementFull.SqrLength() && (reach->willBlock || !best->willBlock)))
            best = reach;
    }
    if (!best) return {};
    if (shouldClampDelta) best->deltaMovement.y = engine::Clamp(best->deltaMovement.y, minYMovment, maxMovement.y);
    best->speed = engine::Clamp(best->speed, slowest, maxSpeed);
    return best;
}

float GoalkeeperAnimation::GetDistanceFromMain(bool animIsMirrored, const Vector3& gkPosition,
                                               const engine::Quaternion& gkRotation,
                                               const Vector3& worldPosition) const {
    float nearest = kLargest;
    for (const Hitbox& box : hitboxes) {
        if (!box.isMain) continue;
        for (const HitboxCell& cell : box.cells) {
            const Rect covered = animIsMirrored ? cell.offsets.RemoveMirrored(kCell) : cell.offsets.Remove(kCell);
            const GridPlace middle = {static_cast<int>(cell.x), static_cast<int>(cell.y), covered.Center()};
            nearest = std::min(nearest, Distance(Grid::GridToWorld(middle, gkPosition, gkRotation), worldPosition));
        }
    }
    return nearest;
}

// --- Playing the dive

namespace {

constexpr float kFastest = 2.5f;
constexpr float kCrouch = 0.12f;   // seconds into a dive at which he is ready to jump
constexpr float kHold = 0.03f;     // seconds that he stands still at the ball
constexpr float kRecovery = 0.2f;  // seconds in which he comes back to the clip's own height and pace

struct Dive {
    engine::Ref<AnimatorHandler> handler;
    int state = 0;
    bool willBlock = false;
    Vector3 displace;                // until the impact, in the keeper's local coordinates
    float forward = 0;               // metres forward, after the impact
    float wait = 0, impactTime = 0;  // seconds from now
    float speed = 1;
    float toBall = 0;  // seconds of the clip that must have been played at the impact
};

// How much of the displacement is done on each axis, from 0 to 1, when `share` of its time has passed. The keeper gets
// faster, so most of it happens in the air. The way back to the goal can be long, so he runs it at an even speed.
Vector3 Moved(float share) {
    return {share * share, share * share, share};
}

// A save always meets the ball. With little time, the clip plays faster, and without its beginning if that isn't
// enough. With too much time, he stays crouched for a while.
engine::Routine Move(Dive dive) {
    const double due = TimeManager::time() + dive.impactTime;
    if (dive.wait > 0) co_await engine::Seconds(dive.wait);
    AnimatorHandler& handler = *dive.handler;
    engine::SceneObject& figure = handler.Owner();
    const float left = std::max<double>(due - TimeManager::time(), Vazizo::kTimestep);
    if (dive.willBlock) dive.speed = engine::Clamp(dive.toBall / left, dive.speed, kFastest);
    float spare = dive.willBlock ? left - dive.toBall / dive.speed : 0;
    handler.SetSpeed(dive.speed);
    handler.PlayAnimation(dive.state, 0, 0);
    if (spare < 0) handler.RequestUpdate(-spare);
    spare = std::max(spare, 0.0f);

    const float moving = std::max(left - spare, Vazizo::kTimestep);
    const Vector3 start = figure.Position();
    for (float t = 0; t < moving; co_await engine::NextFrame()) {
        const float dt = TimeManager::deltaTime(), held = t * dive.speed < kCrouch ? 0 : std::min(spare, dt);
        const float next = dive.willBlock ? std::min(t + dt - held, moving) : t + dt;
        if (dt > 0) handler.SetSpeed(dive.speed * (next - t) / dt);
        spare -= held;
        t = next;
        figure.SetPosition(start + figure.Rotation() * (dive.displace * Moved(std::min(t / moving, 1.0f))));
    }

    if (dive.willBlock) {
        handler.SetSpeed(0);
        for (float t = 0; t < kHold; t += TimeManager::deltaTime()) co_await engine::NextFrame();
    }

    const Vector3 reached = figure.Position();
    const Vector3 down = Vector3(reached.x, 0, reached.z) + figure.Forward() * dive.forward;
    for (float t = 0; t < kRecovery; co_await engine::NextFrame()) {
        t += TimeManager::deltaTime();
        handler.SetSpeed(engine::Lerp(dive.speed, 1, t / kRecovery));
        figure.SetPosition(Lerp(reached, down, t / kRecovery));
    }
}

// When he misses, a late keeper isn't thrown after the ball, and an early one doesn't hang in the air until it comes.
float MovingTime(bool willBlock, float impactTime) {
    return willBlock ? std::max(impactTime, Vazizo::kTimestep) : engine::Clamp(impactTime, 0.25f, 0.5f);
}

}  // namespace

Vector2 GoalkeeperAnimation::MovedInMiss(float impactTime, float time) {
    const float moving = MovingTime(false, impactTime);
    const Vector3 shares = Moved(engine::Clamp01(time / moving));
    return {shares.x, shares.y - engine::Clamp01((time - moving) / kRecovery)};
}

void GoalkeeperAnimation::Play(GoalkeeperBehaviour& behaviour, bool willBlock, AnimatorHandler& animatorHandler,
                               float impactTime, Vector2 deltaMovement, float speed, bool mirrored,
                               const Vector3& extraMovement, bool canChangeSpeed) const {
    const engine::SceneObject& figure = animatorHandler.Owner();
    Dive dive = {.handler = &animatorHandler,
                 .state = StateHash(mirrored),
                 .willBlock = willBlock,
                 .displace = Vector3(deltaMovement),
                 .impactTime = MovingTime(willBlock, impactTime)};
    const int box = behaviour.plungeHitboxId;  // -1 for a remote opponent's dive
    dive.toBall =
        box >= 0 && box < std::ssize(hitboxes) ? hitboxes[static_cast<size_t>(box)].Time() : speed * dive.impactTime;
    if (willBlock) dive.displace += figure.Rotation().Inverse() * Vector3(extraMovement.x, 0, extraMovement.z);
    // He lands in front of the post, not inside it. If he saves, he only moves forward after the impact.
    const float forward = behaviour.ClearOfPost(dive.displace, mirrored ? -widest : widest);
    (willBlock ? dive.forward : dive.displace.z) = forward;

    // Rather than dive slowly, he starts later. But for a low, wide ball he starts at once.
    const float pace = canChangeSpeed ? 0.9f : 0.95f * minSpeed;
    if (willBlock && speed < std::max(pace, minSpeed)) {
        const Vector3& target = behaviour.perfectPlungeTargetInPlane;
        if (target.y < 0.7808f && std::abs(figure.ToLocal(target).x) > 1.83f) {
            speed = engine::Clamp(speed, minSpeed, maxSpeed);
        } else {
            dive.wait = dive.impactTime * (1 - speed / pace);
            if (!canChangeSpeed) dive.wait = std::min(dive.wait, 0.1f);
            speed = pace;
        }
    }
    dive.speed = std::min(speed, kFastest);
    behaviour.StopAllRoutines();
    behaviour.StartRoutine(Move(dive));
}
