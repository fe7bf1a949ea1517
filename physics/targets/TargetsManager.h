#pragma once
// All targets of a match: who makes them, what hits do to them. On the match manager's own object.
#include <vector>

#include "core/Manager.h"
#include "physics/targets/TargetBase.h"
#include "protocol/forward.h"

class TargetsManager : public Manager<TargetsManager> {
public:
    enum class SpawningLogic { Disabled = -1, ServerSide, ClientSideMaster, ClientSideSlave };

    engine::Ref<engine::SceneObject> goalCenter;  // set by the scene
    float currentTargetWindowTime = 0.1f;         // in which both players may hit the same target

    void OnStartGame(StateData& data);
    void OnQuitGame();
    void UpdateTargets(StateData& data);
    void OnPlayerPositionChanged();
    void cleanAllTarget();
    void freeAllTarget(bool spawnAfter);
    void freeRandomTarget(bool spawn);
    void FreeTargetById(int id);
    void UpdateClientState(const std::vector<vazizo::target>& targets, bool force, bool needToMove);
    void UpdateState(const std::vector<vazizo::target>& targets);

    // A ball in a target's trigger, or on its way through those that have none; true when it counts.
    bool OnTargetTrigger(int playerId, engine::Collider& collider, const engine::Vector3& point,
                         const engine::Vector3& velocity, TargetHit& hit, TargetType type);
    bool OnAngleTargetTrigger(int playerId, engine::Collider& collider, const engine::Vector3& point,
                              const engine::Vector3& velocity, TargetHit& hit);
    bool SphereCast(int playerId, const engine::Vector3& prevPos, const engine::Vector3& currPos,
                    const engine::Vector3& velocity, TargetHit& hit);

    std::vector<TargetBase*> GetActiveTargets() const;  // by type, then by age
    // Help for the aim, to be added to the shot's target.
    engine::Vector3 GetAutoAimOffset(int ballAccuracy, const engine::Vector3& finalTarget, float matchTime) const;

    void addWallBlock(int wallPosition);  // no target comes up behind the wall
    void removeWallBlock(int wallPosition);
};
