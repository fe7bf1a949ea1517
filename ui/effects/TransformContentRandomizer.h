#pragma once
// Shows one of its children, another one each time, and hides the others.
#include "engine/scene/Component.h"

class TransformContentRandomizer : public engine::Component {
public:
    void OnCreate() override;
};
