#pragma once
// Lets animations shake the match camera: their events call ShakeCamera.
#include "engine/scene/Component.h"

class ShakeDispatcher : public engine::Component {
public:
    bool isEnabled = true;
    void ShakeCamera();
};
