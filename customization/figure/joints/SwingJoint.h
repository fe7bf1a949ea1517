#pragma once
// A joint that dangles, as a ponytail does: its end lags behind, sags with its weight, and springs back.
#include "engine/base/Math.h"
#include "engine/scene/Component.h"

class SwingJoint : public engine::Component {
public:
    engine::Vector3 end = {0, -0.2f, 0};  // where its weight is at rest; it swings towards +z only a little

    void OnEnable() override { placed_ = false; }
    void OnLateFrame() override;

private:
    engine::Vector3 place_, speed_;  // of the end, in the world
    engine::Vector3 rest_;           // the end's position at rest, a frame ago
    bool placed_ = false;
};
