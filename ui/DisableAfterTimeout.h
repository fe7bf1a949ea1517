#pragma once
// Switches its object off some time after Init().
#include "engine/scene/Component.h"

class DisableAfterTimeout : public engine::Component {
public:
    void Init(float timeout);  // seconds of game time; call it again after each activation

    void OnFrame() override;

private:
    double timer_ = -1;
    float timeout_ = 0;
};
