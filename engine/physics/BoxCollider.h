#pragma once
// A box around a point of its object.
#include "engine/physics/Collider.h"

namespace engine {

class BoxCollider : public Collider {
public:
    const Vector3& Center() const { return center_; }
    void SetCenter(const Vector3& center) { center_ = center, Changed(); }
    const Vector3& Size() const { return size_; }
    void SetSize(const Vector3& size) { size_ = size, Changed(); }

protected:
    Solid MakeSolid(const Place& place) const override;

private:
    Vector3 center_, size_ = Vector3::One();
};

}  // namespace engine
