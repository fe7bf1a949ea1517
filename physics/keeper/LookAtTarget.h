#pragma once
// Keeps a keeper's eyes on the ball while it is in front of him. On the object of his animator.
#include "engine/scene/Component.h"

class LookAtTarget : public engine::Component {
public:
    engine::Ref<engine::SceneObject> target;

    void OnLook();  // called by the animator
    void OnDisable() override { weight_ = 0; }

private:
    float weight_ = 0;
};
