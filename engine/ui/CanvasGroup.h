#pragma once
// Rules for everything on and below its object. Groups within groups add up.
#include "engine/scene/Component.h"

namespace engine {

class CanvasGroup final : public Component {
public:
    bool interactable = true;  // controls can be used
    bool blocksRays = true;    // touches are noticed at all; otherwise they go to what lies behind

    float Alpha() const { return alpha_; }
    void SetAlpha(float alpha);  // kept within 0 and 1

    static bool AllowsUse(const SceneObject& object);  // what all groups above it say together

private:
    float alpha_ = 1;
};

}  // namespace engine
