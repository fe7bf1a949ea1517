#pragma once
// The rail below a target that slides.
#include "engine/base/Math.h"
#include "engine/scene/Component.h"

class TargetLine : public engine::Component {
public:
    engine::Ref<engine::SceneObject> Center, Right, Left;  // set by the scene: the bar and its ends

    void Stretch(const engine::Vector3& from, const engine::Vector3& to);
};
