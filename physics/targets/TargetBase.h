#pragma once
// Something in the goal to shoot at. Targets come from pools: one for each TargetType.
#include "core/pool/PoolCollection.h"
#include "physics/types.h"

class StateData;

class TargetBase : public Vosk::Core::IntrusiveListNode<TargetBase>,
                   public Vosk::Pool::IPoolCollectionObject<TargetBase> {
public:
    // What all targets of a type have in common.
    struct TypeData {
        TargetClass classType = TargetClass::Static;
        bool canLookAtPlayer = false, canBeHitMultipleTimes = false;
        bool shouldSphereCast = false;
        // The cells of the goal's grid (5 columns, 3 rows) where it may stand, and those that it takes from there.
        int validColumns = 0, validRows = 0;  // bits
        int cellOffsetX = 0, cellOffsetY = 0, cellsWidth = 1, cellsHeight = 1;

        bool canMove() const { return classType == TargetClass::Movable; }
    };
    static const TypeData& GetTypeData(TargetType type);

    TargetType targetType = TargetType::Bullseye;
    int uniqueId = -1;  // in its match
    float spawnTime = 0;
    int tookBy = 0;  // a bit for each player who has hit it
    bool hasBeenHitted = false;

    bool IsTakenBy(int playerId) const { return tookBy >> playerId & 1; }
    virtual bool IsMoving() const { return false; }
    virtual float Speed() const { return 0; }  // of its way, 0 when it stands
    virtual engine::Vector3 GetFutureWorldPosition(float /*matchTime*/) const { return Owner().Position(); }
};
