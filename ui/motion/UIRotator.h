#pragma once
// Turns a part of the interface clockwise, always at the same speed.
#include "engine/scene/Component.h"

namespace engine {
class RectTransform;
}

class UIRotator : public engine::Component {
public:
    engine::Ref<engine::RectTransform> transToRotate;
    float rotationSpeed = 15;           // degrees a second
    bool absoluteTimeRotation = false;  // several of them turn in step

    void OnFrame() override;
};
