#pragma once
// The wall object: its children are the players who may stand in it. It can slide to and fro across the way to the
// goal.
#include "engine/base/Math.h"
#include "engine/scene/Component.h"
#include "match/types.h"

class StateData;

class Wall : public engine::Component {
public:
    using WallData = ::WallData;

    WallData movableWallData;   // the last that it was set up with
    engine::Vector3 anchorPos;  // the middle of its way

    float SpawnTime() const { return movableWallData.spawnTime; }
    float Speed() const { return movableWallData.speed; }
    bool IsMoving() const { return movableWallData.isMoving; }

    void Setup(const WallData& data);
    engine::Vector3 GetFutureWallWorldPosition(float matchTime) const;
    void SmothOffsetToTime(float matchTime, float seconds);  // the players glide to where it is by then
    void ResetOffset();
    void OnUpdate(StateData& data);
};
