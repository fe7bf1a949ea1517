#pragma once
// All targets of a match: who makes them, what hits do to them. On the match manager's own object.
#include <vector>

#include "core/Manager.h"
#include "physics/targets/TargetBase.h"
#include "physics/targets/TargetsSpawnLogic.h"
#include "protocol/target.h"

class BrokenTarget;
namespace vazizo {
struct shot_outcome;
}

class TargetsManager : public Manager<TargetsManager> {
public:
    // Who makes the targets: nobody, the server, this machine, or the opponent's.
    enum class SpawningLogic { Disabled = -1, ServerSide, ClientSideMaster, ClientSideSlave };

    // Set by the scene.
    engine::Ref<engine::SceneObject> goalCenter;
    std::vector<engine::Ref<TargetBase>> allTargets;          // a template for each TargetType,
    std::vector<engine::Ref<BrokenTarget>> allBrokenTargets;  // and one for its pieces when it bursts
    engine::Ref<engine::SceneObject> TargetLinePref;          // template of the rail below sliding targets

    float currentTargetWindowTime = 0.1f;  // seconds after a hit in which the other player can hit the target too

    // What a remote opponent's ball has hit last on this machine; -1: nothing.
    int lastTargetHit = -1;
    TargetHit lastTargetHitData;

    void OnStartGame(StateData& data);
    void OnQuitGame();
    void DisableSpawnLogic() { spawningLogic_ = SpawningLogic::Disabled; }
    void UpdateTargets(StateData& data);
    void OnPlayerPositionChanged();
    void cleanAllTarget();
    void freeAllTarget(bool spawnAfter);
    void freeRandomTarget(bool spawn);
    void FreeTargetById(int id);
    // Makes the targets match a list from the server or from a tutorial.
    void UpdateClientState(const std::vector<vazizo::target>& targets, bool force, bool needToMove);
    void UpdateState(const std::vector<vazizo::target>& targets);
    // Corrects the targets when a remote opponent reports a hit that this machine saw otherwise.
    void checkDesyncTarget(const vazizo::shot_outcome& outcome);
    void RespawnLastTarget(const TargetHit& hit);  // brings a target back as it was, if it is gone

    // A ball touches a target's trigger, or flies through a target that has none. True when the hit counts.
    bool OnTargetTrigger(int playerId, engine::Collider& collider, const engine::Vector3& point,
                         const engine::Vector3& velocity, TargetHit& hit);
    bool OnAngleTargetTrigger(int playerId, engine::Collider& collider, const engine::Vector3& point,
                              const engine::Vector3& velocity, TargetHit& hit);
    bool SphereCast(int playerId, const engine::Vector3& prevPos, const engine::Vector3& currPos,
                    const engine::Vector3& velocity, TargetHit& hit);

    std::vector<TargetBase*> GetActiveTargets() const;  // by type, then by age
    // Aim assistance: an offset to be added to the shot's target.
    engine::Vector3 GetAutoAimOffset(int ballAccuracy, const engine::Vector3& finalTarget, double matchTime) const;

    void addWallBlock(int wallPosition);  // no target appears behind the wall
    void removeWallBlock(int wallPosition);

    TargetBase* showTarget(const TargetSetup& setup);  // nullptr when there is no template of its type

    bool AllTargetsAreInitialized() const { return alltargetsAreInitialized_; }
    void FreeBrokenTarget();  // the one that OnStart() shows for preloading

    void OnCreate() override;
    void OnStart() override;
    void OnEnd() override {  // pooled targets would outlive its scene
        FreeBrokenTarget();
        OnQuitGame();
    }

private:
    bool IsMaster() const { return spawningLogic_ == SpawningLogic::ClientSideMaster; }
    void SetupAnimatedTargets(const StateData& data);
    void Free(TargetBase& target, bool spawnAfter);
    std::vector<TargetBase*> UpdateTo(const std::vector<vazizo::target>& targets, bool inCells, bool skipDestroyed);

    bool Take(int playerId, TargetBase& target, const TargetHit& hit);
    engine::Routine Break(engine::Ref<TargetBase> target, TargetHit hit, bool isPlayer);
    float BreakDelay(const TargetBase& target, bool isPlayer) const;
    void showBrokenTarget(const TargetBase& target, const TargetHit& hit, bool isPlayer);

    Vosk::Pool::PoolCollection<TargetBase> targetsPool_;
    Vosk::Pool::PoolCollection<BrokenTarget> brokenTargetsPool_;
    engine::Ref<BrokenTarget> brokenTarget_;
    bool alltargetsAreInitialized_ = false;
    TargetsSpawnLogic spawnLogic_;
    SpawningLogic spawningLogic_ = SpawningLogic::Disabled;
    engine::Ref<StateData> data_;        // of the match
    std::vector<int> destroyedTargets_;  // ids of this match
    bool isFirstSpawn_ = true;           // no list has come yet
    bool hasToSpawn_ = false;            // an animated target is used up: the next one comes with the next shot
};
