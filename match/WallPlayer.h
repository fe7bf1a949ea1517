#pragma once
// One of the players of the defensive wall.
#include "engine/scene/Component.h"

namespace engine {
class Animator;
}

class WallPlayer : public engine::Component {
public:
    engine::Ref<engine::Animator> figure;  // set by the scene

    void Jump();
    void OnBallHit();  // told by the ball

    void OnEnable() override;
};
