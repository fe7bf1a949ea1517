#pragma once
// Takes a bullseye away again that has appeared on top of something else to shoot at.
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
