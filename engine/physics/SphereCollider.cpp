#include "engine/physics/SphereCollider.h"

#include <algorithm>

#include "engine/scene/Type.h"

namespace engine {

DESCRIBE(SphereCollider, Collider) {
    PROPERTIES(Center, Radius);
}

Solid SphereCollider::MakeSolid(const Place& place) const {
    float scale = std::max({place.scale.x, place.scale.y, place.scale.z});
    return Solid::Round(place.At(center_), place.rotation, radius_ * scale);
}

}  // namespace engine
