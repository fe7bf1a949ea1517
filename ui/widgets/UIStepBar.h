#pragma once
// A row of steps, of which the first ones are on.
#include <vector>

#include "engine/scene/Component.h"

class UIStepBar : public engine::Component {
public:
    std::vector<engine::Ref<engine::SceneObject>> stepOn, stepOff;  // one of each for a step

    void SetValue(int value);
};
