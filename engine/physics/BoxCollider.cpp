#include "engine/physics/BoxCollider.h"

#include "engine/scene/Type.h"

namespace engine {

DESCRIBE(BoxCollider, Collider) {
    PROPERTIES(Center, Size);
}

Solid BoxCollider::MakeSolid(const Place& place) const {
    return Solid::Box(place.At(center_), place.rotation, size_ * place.scale * 0.5f);
}

}  // namespace engine
