#include "customization/figure/joints/SwingJoint.h"

#include <algorithm>

#include "engine/scene/Time.h"
#include "engine/scene/Type.h"

using engine::Vector3;

DESCRIBE(SwingJoint) {
    FIELDS(end);
}

static constexpr float kSpring = 90, kDamping = 6;  // about one and a half swings a second
static constexpr float kSag = 0.5f;                 // how far its weight draws it towards hanging straight down
static constexpr float kFarthest = 0.8f;            // how far the end may get from its rest, in lengths of the joint
static constexpr float kLeap = 1;                   // metres in a frame; after a longer move it starts at rest

void SwingJoint::OnLateFrame() {
    const engine::SceneObject& holder = *Owner().Parent();
    float length = end.Length() * holder.Scale().y, seconds = std::min(engine::Time::Delta(), 0.05f);
    Vector3 rest = holder.ToWorld(Owner().LocalPosition() + end) + (holder.Up() - Vector3::Up()) * length * kSag;
    if (!placed_ || Distance(rest, rest_) > kLeap) place_ = rest_ = rest, speed_ = {}, placed_ = true;
    if (seconds > 0) speed_ += ((rest - place_) * kSpring + ((rest - rest_) / seconds - speed_) * kDamping) * seconds;
    place_ += speed_ * seconds;
    rest_ = rest;
    if (float off = Distance(place_, rest); off > kFarthest * length)
        place_ = Lerp(rest, place_, kFarthest * length / off);

    Vector3 way = holder.Rotation().Inverse() * (place_ - Owner().Position()).Normalized();
    way.z = std::min(way.z, 0.5f * end.Normalized().z);  // keeps it out of the head
    Owner().SetLocalRotation(engine::Quaternion::FromTo(end, way));
}
