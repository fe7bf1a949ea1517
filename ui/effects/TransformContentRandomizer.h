#pragma once
// Shows one of its children, chosen at random, and hides the others.
#include "engine/scene/Component.h"

class TransformContentRandomizer : public engine::Component {
public:
    void OnCreate() override;
};
