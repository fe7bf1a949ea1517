#pragma once
// Opacity and touch rules for its object and everything below. Nested groups are combined.
#include "engine/scene/Component.h"

namespace engine {

class CanvasGroup final : public Component {
public:
    bool interactable = true;  // controls can be used
    bool blocksRays = true;    // false: touches go through to what lies behind

    float Alpha() const { return alpha_; }
    void SetAlpha(float alpha);  // kept within 0 and 1

    static bool AllowsUse(const SceneObject& object);  // false if any group on or above the object isn't interactable

private:
    float alpha_ = 1;
};

}  // namespace engine
