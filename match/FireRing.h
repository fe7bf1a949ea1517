#pragma once
// The burning ring of a mini-game, between the striker and his target. A ball through it becomes a thunder ball.
#include "engine/base/Math.h"
#include "engine/scene/Component.h"

struct FireRingConfig;

class FireRing : public engine::Component {
public:
    engine::Ref<engine::SceneObject> shadow;  // set by the scene

    void Place(const engine::Vector3& striker, const engine::Vector3& target);  // at random, near the line between them
    void DrawSwing(const FireRingConfig& config);
    void Swing();  // moves it on by one frame, to and fro

private:
    float displacement_ = 1.5f, speed_ = 0.5f;  // metres, and metres a second
    float direction_ = 1;                       // 1 or -1, along its right axis
    bool isSwinging_ = false;
    engine::Vector3 nextPos_;  // where it turns round
};
