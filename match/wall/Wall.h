#pragma once
// The wall object: its children are the players who may stand in it. It can slide sideways, to and fro.
#include <array>

#include "engine/base/Math.h"
#include "engine/scene/Component.h"
#include "match/types.h"

class BallPhysics;
class StateData;

class Wall : public engine::Component {
public:
    using WallData = ::WallData;

    engine::Ref<engine::SceneObject> limiter;  // set by the scene: template of the marks at both ends of its path

    WallData movableWallData;   // the last that it was set up with
    engine::Vector3 anchorPos;  // the middle of its path

    float SpawnTime() const { return movableWallData.spawnTime; }
    float Speed() const { return movableWallData.speed; }
    bool IsMoving() const { return movableWallData.isMoving; }

    void Setup(const WallData& data);
    void PlaceAt(const engine::Vector3& anchor);
    engine::Vector3 GetFutureWallWorldPosition(double matchTime) const;
    void SmothOffsetToTime(double matchTime, float seconds);  // after a jump in time, the players glide to their places
    void ResetOffset();
    void OnUpdate(StateData& data);

    void OnEnable() override;
    void OnDisable() override;

private:
    void Move(double matchTime);
    void JumpAt(const BallPhysics& ball);
    engine::Vector3 Offset() const;  // of the players' figures from their places in the wall
    void ShowLimiters(bool shown);
    void PlaceLimiters();

    engine::Vector3 displace_;    // their offset when the gliding began
    double offsetStartTime_ = 0;  // game time
    float offsetDuration_ = 0;
    double jumpTime_ = 0;  // of the last shot that they jumped at
    std::array<engine::Ref<engine::SceneObject>, 2> limiters_;
};
