#include "engine/physics/CapsuleCollider.h"

#include <algorithm>

#include "engine/scene/Type.h"

namespace engine {

DESCRIBE(CapsuleCollider, Collider) {
    PROPERTIES(Center, Radius, Height, Direction);
}

Solid CapsuleCollider::MakeSolid(const Place& place) const {
    const Vector3& s = place.scale;
    float along = axis_ == Axis::X ? s.x : axis_ == Axis::Y ? s.y : s.z;
    float across = axis_ == Axis::X ? std::max(s.y, s.z) : axis_ == Axis::Y ? std::max(s.x, s.z) : std::max(s.x, s.y);
    Vector3 turn = axis_ == Axis::X ? Vector3{0, 0, -90} : axis_ == Axis::Z ? Vector3{90, 0, 0} : Vector3{};
    float radius = radius_ * across;
    return Solid::Round(place.At(center_), place.rotation * Quaternion::Euler(turn), radius,
                        std::max(height_ * along * 0.5f - radius, 0.0f));
}

}  // namespace engine
