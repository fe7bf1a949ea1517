#include "engine/physics/PlaneCollider.h"

#include "engine/scene/Type.h"

namespace engine {

DESCRIBE(PlaneCollider, Collider) {}

Solid PlaneCollider::MakeSolid(const Place& place) const {
    return Solid::Ground(place.At({}), place.rotation);
}

}  // namespace engine
