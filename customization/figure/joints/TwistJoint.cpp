#include "customization/figure/joints/TwistJoint.h"

#include "engine/scene/Type.h"

using engine::Quaternion;

DESCRIBE(TwistJoint) {
    FIELDS(share, easy);
}

void TwistJoint::OnLateFrame() {
    Quaternion turn = Quaternion::Euler(easy).Inverse() * Owner().Parent()->LocalRotation();
    float twist = engine::DeltaAngle(0, 2 * std::atan2(turn.y, turn.w) * engine::kRadToDeg);
    Owner().SetLocalRotation(Quaternion::Euler(0, twist * (share - 1), 0));
}
