#pragma once
// Frosted glass: when enabled, replaces the picture on the same object by a blurred copy of the screen.
#include "engine/scene/Component.h"

class BlurredImage : public engine::Component {
public:
    int radius = 50;  // pixels
    int iterations = 2;

    void OnEnable() override;
};
