#pragma once
// Shakes the match camera when a ball hits something hard.
#include "engine/scene/Component.h"
#include "physics/types.h"

class BallCamShakes : public engine::Component {
public:
    void OnHit(const BallHit& hit);
};
