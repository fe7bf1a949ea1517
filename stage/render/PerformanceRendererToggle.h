#pragma once
// Hides its object and all below it on weak devices.
#include "engine/scene/Component.h"

class PerformanceRendererToggle : public engine::Component {
public:
    float toggleMark = -1;  // shown where the device's mark is above it

    void OnEnable() override;
};
