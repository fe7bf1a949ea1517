#pragma once
// Dust, sparks and splashes where a ball touches something.
#include "engine/scene/Component.h"
#include "engine/scene/Routine.h"
#include "physics/types.h"

class BallPhysics;

class BallEffects : public engine::Component {
public:
    void OnHit(const BallHit& hit);
    engine::Routine OnShot(engine::Ref<BallPhysics> ball, float delay);
};
