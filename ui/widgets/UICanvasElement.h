#pragma once
// The canvas group on the same object takes touches only while this component is enabled.
#include "engine/scene/Component.h"

class UICanvasElement : public engine::Component {
public:
    void OnCreate() override { Allow(false); }
    void OnEnable() override { Allow(true); }
    void OnDisable() override { Allow(false); }

private:
    void Allow(bool input);
};
