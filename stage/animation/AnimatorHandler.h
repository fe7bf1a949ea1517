#pragma once
// A figure's animator together with those of its outfit, which follow it. A hidden one catches up when it is shown, if
// its object has an OnEnableEvent.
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
    // One layer of a follower, and the layer that it repeats: the states that it has too.
    struct LayerToLayer {
        engine::Ref<engine::Animator> slave;
        int masterLayer = 0, slaveLayer = 0;
        std::string slaveDefaultAnimation;  // during the others; empty: it just goes on
    };
    std::vector<LayerToLayer> masterToSlaveLayersList;

    engine::Animator* MasterAnimator() const;  // of the same object

    // The pose follows at once.
    void PlayAnimation(std::string_view state, int layer = 0, float normalizedTime = 0);
    void PlayAnimation(int stateHash, int layer = 0, float normalizedTime = 0);
    // Over a share of the current state's length; without one, a random share.
    void CrossFade(std::string_view state, float transitionDuration, int layer = 0);
    void CrossFade(std::string_view state, int layer);
    void SetSpeed(float speed);
    void RequestUpdate(float seconds);
    void SetFloatParameter(std::string_view name, float value);
    void SetBoolParameter(std::string_view name, bool value);

    void OnCreate() override;

private:
    void ForAll(const std::function<void(engine::Animator&)>& action) const;  // the master and everyone shown
    void Sync(const LayerToLayer& layer, float normalizedTime) const;
    void OnSlaveEnabled(engine::SceneObject* object);
};
