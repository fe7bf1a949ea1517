#pragma once
// Something in the goal to shoot at. Targets come from pools: one for each TargetType. Targets in the goal's corners
// stand where their template does. Only whole bullseyes can move.
#include <string>

#include "core/pool/PoolCollection.h"
#include "engine/scene/Routine.h"
#include "physics/types.h"

class StateData;

// How a target appears. One that stands still has no speed, and starts where it ends.
struct TargetSetup {
    int id = -1;           // in its match
    double spawnTime = 0;  // match time
    TargetType type = TargetType::Bullseye;
    engine::Vector2 start, end;  // as shares of the goal's size: sideways from its middle, up from the ground
    float speed = 0;             // metres a second to and fro; of an animated one, how fast it plays
    // Only for animated targets
    std::string animName;
    float startOffset = 0;  // where its clip begins, as a share
    int lifes = 0;          // hits until it is used up
};

class TargetBase : public Vosk::Core::IntrusiveListNode<TargetBase>,
                   public Vosk::Pool::IPoolCollectionObject<TargetBase> {
public:
    // What all targets of a type have in common.
    struct TypeData {
        TargetClass classType = TargetClass::Static;
        bool canLookAtPlayer = false, canBeHitMultipleTimes = false;
        bool shouldSphereCast = false;
        // The cells of the goal's grid (5 columns, 3 rows) where it may stand, and the cells that it then occupies.
        int validColumns = 0, validRows = 0;  // bits
        int cellOffsetX = 0, cellOffsetY = 0, cellsWidth = 1, cellsHeight = 1;

        bool canMove() const { return classType == TargetClass::Movable; }
    };
    static const TypeData& GetTypeData(TargetType type);

    bool lookAtPlayer = false;  // set by the scene: it turns to the camera

    TargetType targetType = TargetType::Bullseye;
    int uniqueId = -1;  // in its match
    double spawnTime = 0;
    int tookBy = 0;  // a bit for each player who has hit it
    bool hasBeenHitted = false;
    // In the goal's grid: the lower left cell of its path, as seen from the goal, and how many cells it moves.
    int cellColumn = 0, cellRow = 0, moveDistance = 0, moveYDistance = 0;

    virtual void Setup(const TargetSetup& setup);
    virtual bool OnHit() { return false; }  // for targets that don't break: returns whether it is used up
    virtual void OnUpdate(StateData& data);
    virtual bool SphereCast(const engine::Vector3& /*prevPos*/, const engine::Vector3& /*currPos*/,
                            const engine::Vector3& /*velocity*/) {
        return false;
    }
    void Reset();               // shown, and not hit
    bool TookBy(int playerId);  // stores his hit; true for the first one, which breaks the target
    void Free();
    void Hide();  // until it is taken again; it can still be hit

    const TargetSetup& LastSetup() const { return setup_; }  // also after it was freed
    bool IsTakenBy(int playerId) const { return tookBy >> playerId & 1; }
    virtual bool IsMoving() const { return false; }
    virtual float Speed() const { return 0; }  // as in TargetSetup; 0 if it doesn't move
    virtual engine::Vector3 GetFutureWorldPosition(double /*matchTime*/) const { return Owner().Position(); }

    void OnInstantiation() override;
    void OnRequested() override;
    void OnFreed() override { ShowRail(false); }

protected:
    static engine::Vector3 ToWorld(engine::Vector2 inGoals);
    virtual void ShowRail(bool /*shown*/) {}  // the rail that it moves on

private:
    TargetSetup setup_;
};
