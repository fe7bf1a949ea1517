#pragma once
// Dust, sparks and splashes where a ball touches something.
#include "engine/scene/Component.h"
#include "engine/scene/Routine.h"
#include "physics/types.h"

class BallPhysics;

class BallEffects : public engine::Component {
public:
    // Set by the scene. They don't stay children of the ball, so that they don't move with it.
    engine::Ref<engine::SceneObject> collideEffect, collideEffectThunder, collideEffectGold;
    engine::Ref<engine::SceneObject> landingEffect, netEffect;
    engine::Ref<engine::SceneObject> ballCollisionEffect;  // of the player's kick in the rain

    void OnHit(const BallHit& hit);
    engine::Routine OnShot(float delay);
    void OnCreate() override;

private:
    engine::SceneObject* EffectOf(const BallHit& hit) const;
    BallPhysics* physics_ = nullptr;
};
