#pragma once
// The bench for keepers' dives, in gallery/Saves, where no match runs. A click into the goal sends a ball there, and
// the keeper saves it; the key R makes time slow, or fast again. It all can be called by name as well.
#include "engine/base/Math.h"
#include "engine/scene/Component.h"

namespace engine {
class Camera;
}
class GoalkeeperBehaviour;
class StateData;
enum class CamStates;

class AnimDef : public engine::Component {
public:
    engine::Ref<engine::Camera> cameras;  // set by the scene: the match's

    // A ball to a point of the goal's mouth, in so many seconds; 0 is a usual flight.
    void Shoot(float x, float y, float seconds);
    void NextSpot();
    void LookFromFront(float x, float width);  // from its object, at so many metres of the goal around x
    void LookAsKeeper();
    void ToggleSlowMotion();

    void OnStart() override;
    void OnFixedStep() override;
    void OnFrame() override;

private:
    void Prepare();
    void SetCamera(CamStates asKeeper);
    void OnClick(engine::Vector2 point);

    engine::Ref<StateData> data_;
    engine::Ref<GoalkeeperBehaviour> keeper_;
    bool looksAsKeeper_ = false;
    double plungeTime_ = -1;  // game time; below 0: no dive is to come
};
