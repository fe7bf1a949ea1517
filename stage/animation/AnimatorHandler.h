#pragma once
// Drives a figure's animator together with the animators of its outfit, which follow it. A hidden follower catches up
// when it is shown, if its object has an OnEnableEvent.
#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/scene/Component.h"

namespace engine {
class Animator;
}

class AnimatorHandler : public engine::Component {
public:
    // A layer of a follower repeats a layer of the master, in the states that both have.
    struct LayerToLayer {
        engine::Ref<engine::Animator> slave;
        int masterLayer = 0, slaveLayer = 0;
        std::string slaveDefaultAnimation;  // played in all other states; empty: it goes on as it was
    };
    std::vector<LayerToLayer> masterToSlaveLayersList;

    engine::Animator* MasterAnimator() const;  // the animator on the same object

    // The new pose is applied at once.
    void PlayAnimation(std::string_view state, int layer = 0, float normalizedTime = 0);
    void PlayAnimation(int stateHash, int layer = 0, float normalizedTime = 0);
    // `transitionDuration` is a share of the current state's length; without it, a random share is taken.
    void CrossFade(std::string_view state, float transitionDuration, int layer = 0);
    void CrossFade(std::string_view state, int layer);
    void SetSpeed(float speed);
    void RequestUpdate(float seconds);
    void SetFloatParameter(std::string_view name, float value);
    void SetBoolParameter(std::string_view name, bool value);

    void OnCreate() override;

private:
    void ForAll(const std::function<void(engine::Animator&)>& action) const;  // the master and all shown followers
    void Sync(const LayerToLayer& layer, float normalizedTime) const;
    void OnSlaveEnabled(engine::SceneObject* object);
};
