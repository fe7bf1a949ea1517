#pragma once
// Shakes the match camera when a ball hits something hard.
#include "engine/scene/Component.h"
#include "physics/types.h"

class BallPhysics;

class BallCamShakes : public engine::Component {
public:
    void OnHit(const BallHit& hit);
    void OnCreate() override;
    void OnFrame() override;

private:
    BallPhysics* physics_ = nullptr;
    double shakeStartTime_ = -1;  // when to shake for a target, a little after its hit; -1: never
};
