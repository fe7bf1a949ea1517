#pragma once
// Marks an overlay panel: something that lies over pages and popups. UIRoot knows those that are active, and which of
// them is in front.
#include "engine/scene/Component.h"

class UIPanel : public engine::Component {
public:
    int particlesOrderInLayerAllowed = 2;  // particles up to this order show over it
    bool avoidParticlesCheck = false;      // doesn't stop those of the screens behind it
    bool hasInputs = true;                 // the back key can be for it

    void OnEnable() override;
    void OnDisable() override;
};
