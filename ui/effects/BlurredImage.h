#pragma once
// Frosted glass: the picture beside it becomes what the screen showed when it was enabled, blurred.
#include "engine/scene/Component.h"

class BlurredImage : public engine::Component {
public:
    int radius = 50;  // pixels
    int iterations = 2;

    void OnEnable() override;
};
