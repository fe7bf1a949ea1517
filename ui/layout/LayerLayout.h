#pragma once
// Marks a screen or popup with a layer. While it is open, LayerObjects of lower layers are switched off.
#include "engine/scene/Component.h"

class LayerLayout : public engine::Component {
public:
    int layer = 0;
    bool overrrideSorting = true;  // takes effect by itself while it is enabled

    void OnEnable() override;
    void OnDisable() override;
};

// A LayerLayout that code can start and stop at any time.
class LayerLayoutManual : public LayerLayout {
public:
    void StartLayering();
    void StopLayering();
};
