#pragma once
// A spot from which shots are taken. The spots of one distance form a ring.
#include "engine/base/Math.h"
#include "engine/scene/Component.h"

class StateData;

class ShootPosition : public engine::Component {
public:
    int index = 0;  // within its distance: 0 in the middle, 1 and 2 at the sides
    bool canMovePenaltyPoint = false;
    engine::Ref<engine::SceneObject> grass;  // a patch that is moved to the player's place, or nullptr
    engine::Ref<ShootPosition> prev, next;

    // In games with targets, the opponent's striker stands a little beside the spot: by these offsets. Else they are 0.
    struct Offset {
        float angle = 0;     // about the goal's middle
        float distance = 0;  // along the spot's forward axis
    };
    Offset PlacePlayer(const StateData& stateData, int playerId);
    Offset OffsetOf(const StateData& stateData, int playerId) const;
    void RemovePlayer(int playerId);
    void ResetFlags();
    engine::Vector3 GetPosition(const engine::SceneObject& goalCenter, const Offset& offset, int playerId);

    void OnCreate() override;

private:
    int flags_ = 0;  // a bit for each player who stands here
};
