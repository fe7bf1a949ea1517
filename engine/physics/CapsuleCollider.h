#pragma once
// A cylinder with round ends, along one axis of its object.
#include "engine/physics/Collider.h"

namespace engine {

class CapsuleCollider : public Collider {
public:
    enum class Axis : char { X, Y, Z };

    const Vector3& Center() const { return center_; }
    void SetCenter(const Vector3& center) { center_ = center, Changed(); }
    float Radius() const { return radius_; }
    void SetRadius(float radius) { radius_ = radius, Changed(); }
    float Height() const { return height_; }  // including the round ends
    void SetHeight(float height) { height_ = height, Changed(); }
    Axis Direction() const { return axis_; }
    void SetDirection(Axis axis) { axis_ = axis, Changed(); }

protected:
    Solid MakeSolid(const Place& place) const override;

private:
    Vector3 center_;
    float radius_ = 0.5f, height_ = 2;
    Axis axis_ = Axis::Y;
};

template <>
struct EnumNames<CapsuleCollider::Axis> {
    using Axis = CapsuleCollider::Axis;
    static constexpr EnumName<Axis> names[] = {{"x", Axis::X}, {"y", Axis::Y}, {"z", Axis::Z}};
};

}  // namespace engine
