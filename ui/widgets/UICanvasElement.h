#pragma once
// The canvas group beside it takes touches only while this is enabled.
#include "engine/scene/Component.h"

class UICanvasElement : public engine::Component {
public:
    void OnCreate() override { Allow(false); }
    void OnEnable() override { Allow(true); }
    void OnDisable() override { Allow(false); }

private:
    void Allow(bool input);
};
