#pragma once
// A figure's animator together with those of its outfit, which follow it.
#include <string_view>

#include "engine/scene/Component.h"

namespace engine {
class Animator;
}

class AnimatorHandler : public engine::Component {
public:
    engine::Animator* MasterAnimator() const;  // of the same object

    void PlayAnimation(std::string_view state, int layer = 0, float normalizedTime = 0);  // the pose follows at once
    void CrossFade(std::string_view state, float transitionDuration, int layer = 0);      // in lengths of the state
    void SetSpeed(float speed);
    void RequestUpdate(float seconds);
    void SetFloatParameter(std::string_view name, float value);
    void SetBoolParameter(std::string_view name, bool value);
};
