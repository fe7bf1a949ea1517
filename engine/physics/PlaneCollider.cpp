#include "engine/physics/PlaneCollider.h"

#include "engine/scene/Type.h"

namespace engine {

static const auto type = Describe<PlaneCollider, Collider>("PlaneCollider");

Solid PlaneCollider::MakeSolid(const Place& place) const {
    return Solid::Ground(place.At({}), place.rotation);
}

}  // namespace engine
