#pragma once
// Draws all the body parts below it as one thing; they follow their objects.
#include "engine/scene/Component.h"

class FigureSkin : public engine::Component {
public:
    float detail = 1;  // of its surface: less for those who are seen from afar only

    void OnCreate() override;
};
