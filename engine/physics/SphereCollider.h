#pragma once
// A sphere around a point of its object. If the object is scaled unevenly, the largest of its three scales counts.
#include "engine/physics/Collider.h"

namespace engine {

class SphereCollider : public Collider {
public:
    const Vector3& Center() const { return center_; }
    void SetCenter(const Vector3& center) { center_ = center, Changed(); }
    float Radius() const { return radius_; }
    void SetRadius(float radius) { radius_ = radius, Changed(); }

protected:
    Solid MakeSolid(const Place& place) const override;

private:
    Vector3 center_;
    float radius_ = 0.5f;
};

}  // namespace engine
