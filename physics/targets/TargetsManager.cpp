#include "physics/targets/TargetsManager.h"

#include <algorithm>

#include "app/GameManager.h"
#include "app/resources/AssetsGPUPreloader.h"
#include "core/collections/ListExtensions.h"
#include "core/TimeManager.h"
#include "engine/physics/BoxCollider.h"
#include "match/Converters.h"
#include "match/shooting/PlayerShots.h"
#include "match/StateData.h"
#include "physics/ball/BallPhysics.h"
#include "physics/targets/BrokenTarget.h"
#include "protocol/shot_outcome.h"

using engine::Vector3;

DESCRIBE(TargetsManager) {
    FIELDS(goalCenter, allTargets, allBrokenTargets, TargetLinePref);
    METHODS(cleanAllTarget, freeAllTarget);
}

void TargetsManager::OnCreate() {
    for (TargetBase* target : allTargets) targetsPool_.RegisterPrefab(*target, 2);
    for (BrokenTarget* target : allBrokenTargets) brokenTargetsPool_.RegisterPrefab(*target, 2);
    alltargetsAreInitialized_ = true;
}

// One set of pieces stands below the pitch until the first match with targets, so that the preloader can draw it.
// Practice doesn't count: it runs behind the login, before the preloader.
void TargetsManager::OnStart() {
    AssetsGPUPreloader* preloader = AssetsGPUPreloader::Get();
    if (!preloader || data_ || allBrokenTargets.empty()) return;
    brokenTarget_ = brokenTargetsPool_.Instantiate(*allBrokenTargets.front());
    brokenTarget_->Owner().SetPosition({0, -50, 0});
    preloader->Subscribe({&brokenTarget_->Owner()});
}

void TargetsManager::FreeBrokenTarget() {
    if (BrokenTarget* pieces = std::exchange(brokenTarget_, nullptr)) pieces->Free();
}

// --- A match

void TargetsManager::OnStartGame(StateData& data) {
    if (!data.isPractice) FreeBrokenTarget();
    cleanAllTarget();
    data_ = &data;
    isFirstSpawn_ = true;
    if (!data.HasTargets()) return;
    if (data.isPractice || data.aiEnabled || data.isSinglePlayer)
        spawningLogic_ = SpawningLogic::ClientSideMaster;
    else if (!*GameManager::BotEnabled)
        spawningLogic_ = SpawningLogic::ServerSide;
    else
        spawningLogic_ =
            data.playerShots->playerId == 0 ? SpawningLogic::ClientSideMaster : SpawningLogic::ClientSideSlave;
    if (!IsMaster()) return;
    SetupAnimatedTargets(data);
    spawnLogic_.Initialize(*this, data, data.randomSeed);
}

void TargetsManager::SetupAnimatedTargets(const StateData& data) {
    const MiniGameData& game = data.miniGameData;
    spawnLogic_.useAnimatedTargets = data.gameType == GameType::MiniGame && game.useAnimatedTargets;
    spawnLogic_.animatedTargetsPattern = game.animatedTargetsPattern;
    spawnLogic_.animatedTargetsSpeeds = game.animatedTargetsSpeeds;
    spawnLogic_.animatedTargetLifes = game.animatedTargetsLifes;
    if (!spawnLogic_.useAnimatedTargets || !game.randomAnimatedTargets) return;
    int seed = engine::Random::Shared().Range(0, 10000);
    ListExtensions::Shuffle(spawnLogic_.animatedTargetsPattern, seed);
    ListExtensions::Shuffle(spawnLogic_.animatedTargetsSpeeds, seed);
}

void TargetsManager::OnQuitGame() {
    cleanAllTarget();
    brokenTargetsPool_.ForEach([&](BrokenTarget* target) {
        if (brokenTarget_ != target) target->Free();
    });
}

void TargetsManager::cleanAllTarget() {
    hasToSpawn_ = false;
    StopAllRoutines();
    destroyedTargets_.clear();
    targetsPool_.ForEach([](TargetBase* target) { target->Free(); });
    spawnLogic_.OnQuitGame();
    DisableSpawnLogic();
}

void TargetsManager::UpdateTargets(StateData& data) {
    targetsPool_.ForEach([&](TargetBase* target) { target->OnUpdate(data); });
}

void TargetsManager::OnPlayerPositionChanged() {
    if (!hasToSpawn_) return;
    SpawningLogic logic = spawningLogic_;
    cleanAllTarget();
    spawningLogic_ = logic;
    StartRoutine(spawnLogic_.Spawn(*this, false, false));
}

void TargetsManager::addWallBlock(int wallPosition) {
    spawnLogic_.addBarrierBlock(wallPosition);
}

void TargetsManager::removeWallBlock(int wallPosition) {
    if (IsMaster()) spawnLogic_.removeBarrierBlock(wallPosition);
}

std::vector<TargetBase*> TargetsManager::GetActiveTargets() const {
    std::vector<TargetBase*> active;
    targetsPool_.ForEach([&](TargetBase* target) { active.push_back(target); });
    return active;
}

// --- Showing and removing

TargetBase* TargetsManager::showTarget(const TargetSetup& setup) {
    auto place = static_cast<size_t>(setup.type);
    TargetBase* target = place < allTargets.size() ? targetsPool_.Instantiate(*allTargets[place]) : nullptr;
    if (target) target->Setup(setup);
    return target;
}

void TargetsManager::Free(TargetBase& target, bool spawnAfter) {
    target.Free();
    if (IsMaster()) spawnLogic_.OnTargetDrestroyed(*this, target, spawnAfter);
}

void TargetsManager::freeAllTarget(bool spawnAfter) {
    std::vector<TargetBase*> targets = GetActiveTargets();
    for (TargetBase* target : targets) Free(*target, spawnAfter && target == targets.back());
}

void TargetsManager::freeRandomTarget(bool spawn) {
    std::vector<TargetBase*> targets = GetActiveTargets();
    if (!targets.empty()) Free(*ListExtensions::GetRandomItem(targets), spawn);
}

void TargetsManager::FreeTargetById(int id) {
    for (TargetBase* target : GetActiveTargets()) {
        if (target->uniqueId != id) continue;
        destroyedTargets_.push_back(id);
        return Free(*target, true);
    }
}

// --- Lists of targets

void TargetsManager::UpdateClientState(const std::vector<vazizo::target>& targets, bool force, bool /*needToMove*/) {
    if (!force && spawningLogic_ != SpawningLogic::ClientSideSlave) return;
    if (!isFirstSpawn_ && !force && data_ && data_->playerShots) ++data_->playerShots->NeedToMove;
    isFirstSpawn_ = false;
    for (TargetBase* target : UpdateTo(targets, !*GameManager::BotEnabled, true)) {
        TargetHit hit;
        hit.velocity = {0, 0, -10};
        hit.id = target->uniqueId;
        StartRoutine(Break(target, hit, false));
    }
}

void TargetsManager::UpdateState(const std::vector<vazizo::target>& targets) {
    for (TargetBase* target : UpdateTo(targets, false, false)) target->Free();
}

// Shows the targets that are new in the list, and returns the targets that are no longer in it.
std::vector<TargetBase*> TargetsManager::UpdateTo(const std::vector<vazizo::target>& targets, bool inCells,
                                                  bool skipDestroyed) {
    std::vector<TargetBase*> gone = GetActiveTargets();
    for (const vazizo::target& data : targets) {
        TargetSetup setup;
        setup.id = data.id;
        setup.type = ConvertTargetType(data.type);
        if (std::erase_if(gone, [&](const TargetBase* target) {
                return target->uniqueId == setup.id && target->targetType == setup.type;
            }))
            continue;
        if (skipDestroyed && std::count(destroyedTargets_.begin(), destroyedTargets_.end(), data.id)) {
            engine::Log::Error("Skipping target because already destroyed");
            continue;
        }
        if (data.category < vazizo::target::class_enum::fix || data.category > vazizo::target::class_enum::movable)
            continue;
        auto place = [&](const auto& position) {
            engine::Vector2 point = position ? ToVector2(*position) : engine::Vector2();
            if (!inCells) return point;
            return TargetsSpawnLogic::getCellAnchorPosition(engine::ToInt(point.x), engine::ToInt(point.y), setup.type);
        };
        setup.spawnTime = static_cast<float>(data.spawn_time) * 0.001f;
        setup.start = setup.end = place(data.pos);
        if (data.category == vazizo::target::class_enum::movable && data.speed > 0) {
            setup.end = place(data.end_pos);
            setup.speed = static_cast<float>(data.speed);
        }
        showTarget(setup);
    }
    return gone;
}

void TargetsManager::checkDesyncTarget(const vazizo::shot_outcome& outcome) {
    if (outcome.target_id != -1)
        FreeTargetById(outcome.target_id);
    else if (lastTargetHit != -1 && spawningLogic_ == SpawningLogic::ClientSideSlave)
        RespawnLastTarget(lastTargetHitData);
    lastTargetHit = -1;
}

void TargetsManager::RespawnLastTarget(const TargetHit& hit) {
    if (!hit.target || hit.target->LastSetup().id != hit.id) return;  // its object serves another target by now
    const TargetSetup setup = hit.target->LastSetup();
    if (hit.target->uniqueId == hit.id) return;
    std::erase(destroyedTargets_, hit.id);
    showTarget(setup);
}

// --- Hits

bool TargetsManager::OnTargetTrigger(int playerId, engine::Collider& collider, const Vector3& point,
                                     const Vector3& velocity, TargetHit& hit) {
    auto* target = collider.Get<TargetBase>();
    auto* box = dynamic_cast<engine::BoxCollider*>(&collider);
    if (!target || !box) return false;
    Vector3 center = target->Owner().Position();
    if (target->targetType == TargetType::HalfBullseyeTop && point.y > center.y) return false;
    if (target->targetType == TargetType::HalfBullseyeBottom && point.y < center.y) return false;

    constexpr float ballsShare = 0.063f, centersMargin = 0.03843f;
    float radius = box->Size().y * target->Owner().Scale().y * 0.5f, distance = Distance(point, center);
    if (distance > radius + ballsShare) return false;
    hit = {point, velocity, target->uniqueId, target, TargetPart::Outer, false};
    if (distance <= radius * 0.5f + centersMargin) hit.part = TargetPart::Inner;
    hit.movingTarget = target->moveDistance > 0 || target->moveYDistance > 0;
    if (TargetBase::GetTypeData(target->targetType).classType != TargetClass::Animated)
        return Take(playerId, *target, hit);
    hasToSpawn_ |= target->OnHit();
    return true;
}

bool TargetsManager::OnAngleTargetTrigger(int playerId, engine::Collider& collider, const Vector3& point,
                                          const Vector3& velocity, TargetHit& hit) {
    auto* target = collider.Owner().GetAbove<TargetBase>();
    if (!target) return false;
    hit = {point, velocity, target->uniqueId, target, TargetPart::Inner, false};
    return Take(playerId, *target, hit);
}

bool TargetsManager::SphereCast(int playerId, const Vector3& prevPos, const Vector3& currPos, const Vector3& velocity,
                                TargetHit& hit) {
    bool taken = false;
    targetsPool_.ForEach([&](TargetBase* target) {
        if (taken || !TargetBase::GetTypeData(target->targetType).shouldSphereCast) return;
        if (!target->SphereCast(prevPos, currPos, velocity)) return;
        hit = {currPos, velocity, target->uniqueId, target, TargetPart::Inner, false};
        taken = Take(playerId, *target, hit);
    });
    return taken;
}

// Each player can hit a target once. The first hit breaks it.
bool TargetsManager::Take(int playerId, TargetBase& target, const TargetHit& hit) {
    if (playerId < 0 || playerId > 1 || target.IsTakenBy(playerId)) return false;
    const bool isFirst = target.TookBy(playerId);
    bool isPlayer = data_ && data_->playerShots && data_->playerShots->playerId == playerId;
    if (isFirst) StartRoutine(Break(&target, hit, isPlayer));
    return true;
}

// --- Breaking

// Where to shoot at a target: a little farther inwards if it is in a corner of the goal.
static Vector3 AimPoint(const TargetBase& target, const Vector3& place) {
    constexpr float inwards = 0.3f;
    if (target.targetType == TargetType::TopRightAngle) return place + Vector3(inwards, -inwards);
    if (target.targetType == TargetType::TopLeftAngle) return place + Vector3(-inwards, -inwards);
    return place;
}

// Seconds until a hit target bursts. If the other player's ball is about to hit it too: until that ball arrives.
float TargetsManager::BreakDelay(const TargetBase& target, bool isPlayer) const {
    constexpr float usual = 0.1f, near = 0.9f;
    if (!data_) return usual;
    const BallPhysics* ball = isPlayer ? data_->otherBallPhysics : data_->ballPhysics;
    const PlayerShots* shots = isPlayer ? data_->otherPlayerShots : data_->playerShots;
    if (!ball || !shots) return usual;
    float left = ball->endShotTime - TimeManager::time();
    Vector3 place = AimPoint(target, target.Owner().Position());
    if (left <= 0 || Distance(place, shots->lastShot.finalTarget) >= near) return usual;
    if (left <= currentTargetWindowTime) return engine::Clamp(left, 0.1f, isPlayer ? 0.145f : 0.17f);
    return !isPlayer && left < currentTargetWindowTime + 0.3f ? 0.07f : usual;
}

static engine::Routine WaitInGame(float seconds) {
    for (; seconds > 0; seconds -= TimeManager::deltaTime()) co_await engine::NextFrame();
}

engine::Routine TargetsManager::Break(engine::Ref<TargetBase> target, TargetHit hit, bool isPlayer) {
    int id = target->uniqueId;
    if (!target->hasBeenHitted) {
        target->hasBeenHitted = true;
        destroyedTargets_.push_back(id);
        float delay = BreakDelay(*target, isPlayer);
        co_await WaitInGame(delay);
        if (target && target->uniqueId == id) {
            showBrokenTarget(*target, hit, isPlayer);
            target->Hide();
        }
        co_await WaitInGame(currentTargetWindowTime - delay);
    }
    if (target && target->uniqueId == id) Free(*target, true);  // unless it was taken away meanwhile
}

void TargetsManager::showBrokenTarget(const TargetBase& target, const TargetHit& hit, bool isPlayer) {
    auto place = static_cast<size_t>(target.targetType);
    BrokenTarget* pieces =
        place < allBrokenTargets.size() ? brokenTargetsPool_.Instantiate(*allBrokenTargets[place]) : nullptr;
    if (!pieces) return;
    pieces->Owner().SetPosition(target.Owner().Position());
    pieces->Owner().SetRotation(target.Owner().Rotation());
    pieces->Animate(hit, isPlayer);
}

// --- Aim assistance

namespace {

// How far targets attract the ball: in metres from a target in a corner, and from other targets.
struct Reach {
    float corner, near, far;
};

Reach ReachFor(int ballAccuracy) {
    static constexpr Reach byAccuracy[] = {{0.41f, 0, 0},         {0.48f, 0.34f, 0.78f}, {0.52f, 0.37f, 0.83f},
                                           {0.55f, 0.38f, 0.88f}, {0.58f, 0.39f, 0.93f}, {0.61f, 0.4f, 0.99f},
                                           {0.64f, 0.42f, 1.05f}, {0.66f, 0.48f, 1.1f},  {0.69f, 0.55f, 1.15f},
                                           {0.74f, 0.61f, 1.22f}};
    const bool isKnown = ballAccuracy >= 1 && ballAccuracy <= std::ssize(byAccuracy);
    return isKnown ? byAccuracy[ballAccuracy - 1] : Reach{0.5f, 0.46f, 1};
}

}  // namespace

Vector3 TargetsManager::GetAutoAimOffset(int ballAccuracy, const Vector3& finalTarget, double matchTime) const {
    const TargetBase* best = nullptr;
    Vector3 place;
    float nearest = 1000;
    targetsPool_.ForEach([&](const TargetBase* target) {
        TargetClass kind = TargetBase::GetTypeData(target->targetType).classType;
        if (kind == TargetClass::Placeable) return;
        Vector3 there = target->GetFutureWorldPosition(matchTime);
        float distance = (there - finalTarget).SqrLength();
        float weight = kind == TargetClass::Static || target->Speed() != 0 ? 0.9f : 1;
        if (distance * weight >= nearest) return;
        nearest = distance;
        best = target;
        place = there;
    });
    if (!best) return {};

    Reach reach = ReachFor(ballAccuracy);
    Vector3 way = AimPoint(*best, place) - finalTarget;
    float distance = way.Length();
    TargetClass kind = TargetBase::GetTypeData(best->targetType).classType;
    if (kind == TargetClass::Static) return distance < reach.corner ? way * 0.88f : Vector3();
    if (kind == TargetClass::Animated || best->Speed() != 0) reach.far = std::max(reach.far + 0.13f, 0.8f);
    if (distance > 0.2f && distance < reach.near) return way * 0.805f;
    if (distance > 0.5f && distance < reach.far) return way - way * (0.48f / distance);
    return {};
}
