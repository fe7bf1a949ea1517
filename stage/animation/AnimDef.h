#pragma once
// A test bench for keepers' dives, in gallery/Saves, where no match runs. A click into the goal shoots a ball there,
// and the keeper saves it; the key R turns slow motion on and off. All of it can also be called by name.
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
    engine::Ref<engine::Camera> cameras;  // the match's camera, set by the scene

    // Shoots a ball at a point of the goal, which it reaches after `seconds`; 0: after the default time.
    void Shoot(float x, float y, float seconds);
    void NextSpot();
    void LookFromFront(float x, float width);  // from this object, with `width` metres of the goal around x in view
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
    double plungeTime_ = -1;  // game time of the next dive; below 0: none
};
