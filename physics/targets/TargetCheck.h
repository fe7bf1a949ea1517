#pragma once
// Removes a bullseye that has appeared on top of another target.
#include "engine/scene/Component.h"
#include "engine/scene/Layers.h"
#include "engine/scene/Routine.h"

class TargetCheck : public engine::Component {
public:
    engine::LayerMask layerM;  // of targets

    void OnEnable() override;

private:
    engine::Routine CheckWhenItStands();
};
