#include "physics/targets/TargetsSpawnLogic.h"

#include <algorithm>

#include "app/GameManager.h"
#include "core/TimeManager.h"
#include "engine/base/Log.h"
#include "match/Converters.h"
#include "match/GameplayManager.h"
#include "match/shooting/PlayerShots.h"
#include "net/ServerConnection.h"
#include "physics/ball/BallPhysics.h"
#include "physics/targets/Bullseye.h"
#include "physics/targets/TargetsManager.h"
#include "protocol/position.h"

static constexpr int kRandomBucketSize = 20;
static constexpr int kHorizontalMovementPerc = 50;
static constexpr int kMaxNumberOfMovable = 3;
static constexpr float kSpeed = 0.5f;  // metres a second
// Per cent of waves with no, one, two and three moving targets.
static constexpr std::array kMovingTargetsChance = {10, 10, 65, 15};
static constexpr std::array kMovingTargetsChanceWall = {15, 35, 35, 15};

static const std::vector<TargetType>& GroupTypes(int group, bool animated) {
    static const std::vector<TargetType> groups[] = {
        {TargetType::Bullseye}, {TargetType::TopLeftAngle, TargetType::TopRightAngle}, {TargetType::AnimatedBullseye}};
    return groups[animated ? 2 : group];
}

// --- A match

void TargetsSpawnLogic::Initialize(TargetsManager& manager, StateData& data, int seed) {
    data_ = &data;
    rng_.Seed(static_cast<uint64_t>(seed));
    movableCount_ = nextUniqueId_ = 0;
    patternAnimIndex_ = randomTargetsOffset_ = 0;
    lastDestroyed_ = {{{5, 3}, {3, 3}}};  // cells outside the grid: none
    randomTargets_.assign(kRandomBucketSize / 2, 0);
    randomTargets_.resize(kRandomBucketSize, 1);
    for (int i = 0; i < 5; ++i) ShuffleBucket();
    manager.StartRoutine(Spawn(manager, true, false));
}

void TargetsSpawnLogic::ShuffleBucket() {
    for (int k = kRandomBucketSize - 1; k > 0; --k)
        std::swap(randomTargets_[static_cast<size_t>(k)], randomTargets_[static_cast<size_t>(rng_.Range(0, k + 1))]);
}

void TargetsSpawnLogic::OnQuitGame() {
    cells_.fill(0);
    hasBarrierBlock_ = false;
}

void TargetsSpawnLogic::OnTargetDrestroyed(TargetsManager& manager, const TargetBase& target, bool spawnAfter) {
    auto* bullseye = dynamic_cast<const Bullseye*>(&target);
    if (bullseye && bullseye->IsMoving()) --movableCount_;
    AddToCells(target.targetType, target.cellColumn, target.cellRow, target.moveDistance, target.moveYDistance, -1);
    lastDestroyed_ = {{{target.cellColumn, target.cellRow}, {5, 3}}};
    if (bullseye) {
        auto columns = bullseye->GetCurrentCellColumns(), rows = bullseye->GetCurrentCellRows();
        lastDestroyed_ = {{{columns[0], rows[0]}, {columns[1], rows[1]}}};
    }
    if (spawnAfter) manager.StartRoutine(Spawn(manager, false, false));
}

// --- Cells

void TargetsSpawnLogic::AddToCells(TargetType type, int column, int row, int moveX, int moveY, int change) {
    const TargetBase::TypeData& data = TargetBase::GetTypeData(type);
    if (data.classType == TargetClass::Animated) return;
    int right = std::min(kColumns, column + data.cellOffsetX + data.cellsWidth + moveX);
    int top = std::min(kRows, row + data.cellOffsetY + data.cellsHeight + moveY);
    for (int c = std::max(0, column + data.cellOffsetX); c < right; ++c)
        for (int r = std::max(0, row + data.cellOffsetY); r < top; ++r) Count(c, r) = std::max(0, Count(c, r) + change);
}

void TargetsSpawnLogic::AddToWall(int wallPosition, int change) {
    static constexpr std::array<std::array<int, 2>, 3> columns = {{{0, 1}, {0, 4}, {3, 4}}};
    if (wallPosition < 0 || wallPosition >= static_cast<int>(columns.size())) return;
    for (int column : columns[static_cast<size_t>(wallPosition)])
        for (int row = 0; row < kRows; ++row) Count(column, row) = std::max(0, Count(column, row) + change);
}

void TargetsSpawnLogic::FillRow(int row) {
    for (int column = 0; column < kColumns && row >= 0 && row < kRows; ++column) ++Count(column, row);
}

void TargetsSpawnLogic::addBarrierBlock(int wallPosition) {
    hasBarrierBlock_ = true;
    AddToWall(wallPosition, 1);
}

void TargetsSpawnLogic::removeBarrierBlock(int wallPosition) {
    if (!hasBarrierBlock_) return;
    hasBarrierBlock_ = false;
    AddToWall(wallPosition, -1);
}

engine::Vector2 TargetsSpawnLogic::getCellAnchorPosition(int column, int row, TargetType type) {
    auto c = static_cast<float>(column);
    constexpr float heights[] = {0.28f, 0.54f, 0.755f};
    if (type == TargetType::HalfBullseyeTop) return {c * 0.2f - 0.4f, 1};
    if (type == TargetType::HalfBullseyeBottom) return {c * 0.2f - 0.4f, 0};
    if (type != TargetType::Bullseye || row < 0 || row >= kRows) return {};
    return {row == 2 ? c * 0.2f - 0.4f : c * 0.2025f - 0.405f, heights[row]};
}

// --- A wave

// For a remote opponent, who gets the same targets.
static void SendTargets(const TargetsManager& manager) {
    auto place = [](auto& position, engine::Vector2 point) {
        auto& written = position.Make();
        written.x = point.x;
        written.y = point.y;
    };
    std::vector<vazizo::target> list;
    for (const TargetBase* target : manager.GetActiveTargets()) {
        const TargetSetup& setup = target->LastSetup();
        vazizo::target& data = list.emplace_back();
        data.id = setup.id;
        data.category = ConvertServerTargetClass(*target);
        data.type = ConvertServerTargetType(setup.type);
        data.spawn_time = engine::RoundToInt(setup.spawnTime * 1000);
        place(data.pos, setup.start);
        if (!target->IsMoving()) continue;
        place(data.end_pos, setup.end);
        data.speed = setup.speed;
    }
    if (ServerConnection* server = ServerConnection::Instance()) server->SendClientState(list);
}

engine::Routine TargetsSpawnLogic::Spawn(TargetsManager& manager, bool firstSpawn, bool force) {
    const BallPhysics* ball = data_->ballPhysics;
    const PlayerShots* shots = data_->playerShots;
    while (!force && ball && TimeManager::time() < ball->endShotTime + 0.05f) co_await engine::NextFrame();
    while (!force && data_->useWall && *GameManager::WaveModeEnabled && shots && shots->NeedToMove >= 1)
        co_await engine::NextFrame();
    if (data_->useWall && !force)
        for (float left = 0.5f; left > 0; left -= TimeManager::deltaTime()) co_await engine::NextFrame();
    if (!spawnNewTargets(manager, firstSpawn)) co_return;
    if (!data_->isPractice && !data_->aiEnabled && !data_->isSinglePlayer) SendTargets(manager);
}

bool TargetsSpawnLogic::spawnNewTargets(TargetsManager& manager, bool firstSpawn) {
    int alive = static_cast<int>(manager.GetActiveTargets().size());
    if (useAnimatedTargets) respawnAt_ = 0;
    if (alive > respawnAt_) return false;
    int wanted = DefineTargetsAmount(alive, firstSpawn);
    if (alive >= wanted) return false;
    GameplayManager* match = GameplayManager::Get();
    if (match && !firstSpawn) match->OnSpawnTargets();
    spawnTargetWave(manager, wanted - alive);
    if (firstSpawn || manager.GetActiveTargets().empty()) return true;
    // Both strikers now move on to another spot.
    if (data_->playerShots) ++data_->playerShots->NeedToMove;
    if (data_->otherPlayerShots) ++data_->otherPlayerShots->AINeedToMove;
    return true;
}

int TargetsSpawnLogic::DefineTargetsAmount(int alive, bool firstSpawn) {
    int amount = 5;
    if (*GameManager::WaveModeEnabled) {
        const MiniGameData& game = data_->miniGameData;
        bool ownWaves = data_->IsMiniGame(MiniGameType::TargetShoting) && game.useWaves;
        amount = ownWaves ? rng_.Range(game.waveConfig.minTargets, game.waveConfig.maxTargets + 1) : rng_.Range(4, 6);
        respawnAt_ = ownWaves ? game.waveConfig.spawnAt : 1;
    } else {
        const GameManager* game = GameManager::Instance();
        bool isFirstTier = game && game->CurrentTierId == 1;
        int chance = rng_.Range(0, 100);
        if (firstSpawn)
            amount = chance > (isFirstTier ? 50 : 33) ? 4 : 5;
        else if (chance > 25 || alive > 2)
            amount = isFirstTier ? rng_.Range(4, 6) : rng_.Range(3, 5);
        respawnAt_ = amount >= 4 ? 3 : 2;
    }
    return useAnimatedTargets ? 1 : amount;
}

void TargetsSpawnLogic::spawnTargetWave(TargetsManager& manager, int count) {
    std::vector<SpawnableTargetData> targets;
    for (SpawnableTargetData target; count > 0 && getNextSpawnableTargetData(target); --count)
        targets.push_back(target);
    if (data_->useMovingTargets) calculatemovabletargets(targets);
    for (const SpawnableTargetData& target : targets) spawnTarget(manager, target);
}

void TargetsSpawnLogic::spawnTarget(TargetsManager& manager, const SpawnableTargetData& data) {
    GameplayManager* match = GameplayManager::Get();
    TargetSetup setup;
    setup.id = nextUniqueId_++;
    setup.spawnTime = match ? match->GetStateData().MotionTime() : 0;
    setup.type = data.type;
    setup.start = getCellAnchorPosition(data.column, data.row, data.type);
    setup.end = getCellAnchorPosition(data.column + data.moveXDistance, data.row + data.moveYDistance, data.type);
    setup.speed = data.speed;
    if (data.type == TargetType::AnimatedBullseye) {
        setup.animName = data.animName;
        setup.startOffset = engine::Random::Shared().Range(0.0f, 0.35f);
        setup.lifes = animatedTargetLifes;
    }
    TargetBase* target = manager.showTarget(setup);
    if (!target) return;
    target->cellColumn = data.column;
    target->cellRow = data.row;
    target->moveDistance = data.moveXDistance;
    target->moveYDistance = data.moveYDistance;
}

// --- Choosing the next targets

int TargetsSpawnLogic::NextGroup() {
    int group = randomTargets_[randomTargetsOffset_];
    if (++randomTargetsOffset_ == randomTargets_.size()) {
        ShuffleBucket();
        randomTargetsOffset_ = 0;
    }
    return group;
}

std::vector<TargetsSpawnLogic::Cell> TargetsSpawnLogic::FreePositions(TargetType type) const {
    const TargetBase::TypeData& data = TargetBase::GetTypeData(type);
    std::vector<Cell> free;
    for (int c = 0; c < kColumns; ++c)
        for (int r = 0; r < kRows; ++r) {
            Cell cell = {c, r};
            bool isValid = (data.validColumns >> c & 1) && (data.validRows >> r & 1);
            if (isValid && Count(c, r) == 0 && cell != lastDestroyed_[0] && cell != lastDestroyed_[1])
                free.push_back(cell);
        }
    return free;
}

bool TargetsSpawnLogic::getNextSpawnableTargetData(SpawnableTargetData& target) {
    constexpr int maxAttempts = 50;
    auto isFree = [](int count) { return count == 0; };
    for (int attempt = 1; std::any_of(cells_.begin(), cells_.end(), isFree); ++attempt) {
        const std::vector<TargetType>& types = GroupTypes(NextGroup(), useAnimatedTargets);
        int count = static_cast<int>(types.size()), first = rng_.Range(0, count);
        std::vector<Cell> free;
        for (int i = 0; i < count && free.empty(); ++i) {
            target.type = types[static_cast<size_t>((first + i) % count)];
            free = FreePositions(target.type);
        }
        if (attempt == maxAttempts) {
            engine::Log::Warning(
                "ERROR SPAWN LOGIC more than 50 iterations to find a place for a target: aborting this target");
            return false;
        }
        if (free.empty()) continue;

        Cell place = free[static_cast<size_t>(rng_.Range(0, static_cast<int>(free.size())))];
        target = {target.type, place.column, place.row};
        if (useAnimatedTargets) {
            size_t next = patternAnimIndex_++;
            const std::vector<std::string>& names = animatedTargetsPattern;
            const std::vector<float>& speeds = animatedTargetsSpeeds;
            target.animName = names.empty() ? "" : names[next % names.size()];
            target.speed = speeds.empty() ? 1 : speeds[next % speeds.size()];
        }
        AddToCells(target.type, target.column, target.row, 0, 0, 1);
        return true;
    }
    engine::Log::Warning("[Shooting Race] No more space where spawning targets\n.");
    return false;
}

// --- Moving targets

int TargetsSpawnLogic::DefineMovingTargetsAmount() {
    const auto& chances = data_->useWall ? kMovingTargetsChanceWall : kMovingTargetsChance;
    int chance = rng_.Range(0, 100);
    for (size_t amount = 1; amount < chances.size(); ++amount)
        if ((chance -= chances[amount]) < 0) return static_cast<int>(amount);
    return 0;
}

void TargetsSpawnLogic::calculatemovabletargets(std::vector<SpawnableTargetData>& targets) {
    int amount = DefineMovingTargetsAmount();
    if (movableCount_ >= kMaxNumberOfMovable) return;
    for (SpawnableTargetData& target : targets) {
        if (!TargetBase::GetTypeData(target.type).canMove() || movableCount_ >= amount) continue;
        if (rng_.Range(0, 100) <= kHorizontalMovementPerc) {
            addHorizontalMovement(target);
            if (target.moveXDistance == 0) addVerticalMovement(target);
        } else {
            addVerticalMovement(target);
            if (target.moveYDistance == 0) addHorizontalMovement(target);
        }
        if (target.moveXDistance + target.moveYDistance == 0) continue;
        ++movableCount_;
        rng_.Range(0, 100);  // the result isn't used, but later random numbers depend on this call
        target.speed = kSpeed;
    }
}

// The target's path leads over free cells, two at most. The target's cell becomes its left end.
void TargetsSpawnLogic::addHorizontalMovement(SpawnableTargetData& target) {
    constexpr int farthest = 2;
    auto take = [&](int column) {
        if (Count(column, target.row) > 0 || target.moveXDistance == farthest) return false;
        ++target.moveXDistance;
        AddToCells(target.type, column, target.row, 0, 0, 1);
        return true;
    };
    for (int column = target.column + 1; column < kColumns && take(column);) ++column;
    while (target.column > 0 && take(target.column - 1)) --target.column;
}

// The path leads over cells that are occupied at most once, since the target itself occupies those above and below it.
// The target's cell becomes the lower end.
void TargetsSpawnLogic::addVerticalMovement(SpawnableTargetData& target) {
    auto take = [&](int row) {
        int& count = Count(target.column, row);
        if (count >= 2) return false;
        ++target.moveYDistance;
        count = std::max(count, 1);
        return true;
    };
    for (int row = target.row + 1; row < kRows && take(row);) ++row;
    while (target.row > 0 && take(target.row - 1)) --target.row;
}
