#pragma once
// A joint below a limb that follows only a share of the limb's twist about its y. A few of them along the limb spread
// the twist evenly over skin and cloth, which otherwise get thin where the limb begins.
#include "engine/base/Math.h"
#include "engine/scene/Component.h"

class TwistJoint : public engine::Component {
public:
    float share = 0.5f;
    engine::Vector3 easy;  // the limb's angles in the middle of its reach; twist is counted from there

    void OnLateFrame() override;
};
