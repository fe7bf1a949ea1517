#pragma once
// Marks an overlay panel: something that lies over pages and popups. UIRoot knows those that are active, and which of
// them is in front.
#include "engine/scene/Component.h"

class UIPanel : public engine::Component {
public:
    int particlesOrderInLayerAllowed = 2;  // particles with at least this sorting order show over it
    bool avoidParticlesCheck = false;      // true: particles of the screens behind it go on
    bool hasInputs = true;                 // the back key can go to it

    void OnEnable() override;
    void OnDisable() override;
};
