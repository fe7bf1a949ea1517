#pragma once
// A board beside the pitch whose first child rocks when a ball hits it.
#include "engine/scene/Component.h"

namespace engine {
class ClipPlayer;
}

class BarrierAnimation : public engine::Component {
public:
    void OnBallHit();

    void OnCreate() override;
    void OnEnable() override;

private:
    engine::Ref<engine::ClipPlayer> clips_;  // below it
};
