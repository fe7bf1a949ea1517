#pragma once
// Decides which targets appear next, and where. The goal is a grid of cells. Each cell counts what occupies it:
// targets, their paths, the wall in front of it. The same seed and the same hits give the same targets.
#include <array>
#include <string>
#include <vector>

#include "engine/base/Random.h"
#include "engine/scene/Ref.h"
#include "engine/scene/Routine.h"
#include "match/types.h"

class StateData;
class TargetBase;
class TargetsManager;

class TargetsSpawnLogic {
public:
    static constexpr int kColumns = 5, kRows = 3;

    // For mini-games with animated targets, which appear one after another.
    bool useAnimatedTargets = false;
    std::vector<std::string> animatedTargetsPattern;  // clips
    std::vector<float> animatedTargetsSpeeds;
    int animatedTargetLifes = 0;

    void Initialize(TargetsManager& manager, StateData& data, int seed);  // a match begins, with its first targets
    // Shows new targets, once the ball's flight is over and the player has moved to his next spot.
    engine::Routine Spawn(TargetsManager& manager, bool firstSpawn, bool force);
    void OnTargetDrestroyed(TargetsManager& manager, const TargetBase& target, bool spawnAfter);
    void OnQuitGame();

    void addBarrierBlock(int wallPosition);  // no target appears behind the wall
    void removeBarrierBlock(int wallPosition);
    void FillRow(int row);

    static engine::Vector2 getCellAnchorPosition(int column, int row, TargetType type);  // in shares of the goal's size

private:
    struct SpawnableTargetData {
        TargetType type = TargetType::Bullseye;
        int column = 0, row = 0;
        int moveXDistance = 0, moveYDistance = 0;  // cells to the right and upwards
        float speed = 0;
        std::string animName;
    };
    struct Cell {
        int column = 0, row = 0;
        bool operator==(const Cell&) const = default;
    };

    bool spawnNewTargets(TargetsManager& manager, bool firstSpawn);
    int DefineTargetsAmount(int alive, bool firstSpawn);
    void spawnTargetWave(TargetsManager& manager, int count);
    bool getNextSpawnableTargetData(SpawnableTargetData& target);
    int NextGroup();
    std::vector<Cell> FreePositions(TargetType type) const;
    void calculatemovabletargets(std::vector<SpawnableTargetData>& targets);
    int DefineMovingTargetsAmount();
    void addHorizontalMovement(SpawnableTargetData& target);
    void addVerticalMovement(SpawnableTargetData& target);
    void spawnTarget(TargetsManager& manager, const SpawnableTargetData& target);

    int& Count(int column, int row) { return cells_[static_cast<size_t>(row * kColumns + column)]; }
    int Count(int column, int row) const { return cells_[static_cast<size_t>(row * kColumns + column)]; }
    // Adds `change` to all cells that a target of this type occupies at this cell and on its path from there.
    void AddToCells(TargetType type, int column, int row, int moveX, int moveY, int change);
    void AddToWall(int wallPosition, int change);
    void ShuffleBucket();

    engine::Ref<StateData> data_;
    engine::Random rng_;
    std::array<int, kColumns * kRows> cells_{};
    std::vector<int> randomTargets_;  // groups of types, drawn one after another
    size_t randomTargetsOffset_ = 0;
    std::array<Cell, 2> lastDestroyed_;  // the next target doesn't appear there
    int nextUniqueId_ = 0;
    size_t patternAnimIndex_ = 0;
    int respawnAt_ = 0;     // the next wave comes when at most this many targets are left
    int movableCount_ = 0;  // bullseyes that move
    bool hasBarrierBlock_ = false;
};
