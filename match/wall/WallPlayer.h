#pragma once
// One of the players of the defensive wall.
#include "engine/base/Math.h"
#include "engine/scene/Component.h"

namespace engine {
class Animator;
}

class WallPlayer : public engine::Component {
public:
    engine::Ref<engine::Animator> figure;  // set by the scene

    static constexpr float kCrouchTime = 0.2f;  // seconds by which his jump begins before the kick
    void Jump();
    void Wait();       // starts his idle animation, not quite like the others'
    void OnBallHit();  // called by the ball

    void OnFrame() override;

private:
    float Quirk() const;

    engine::Vector3 place_;  // of his figure, a frame ago
};
