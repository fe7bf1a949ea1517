#include "engine/physics/BoxCollider.h"

#include "engine/scene/Type.h"

namespace engine {

static const auto type = Describe<BoxCollider, Collider>("BoxCollider")
                             .Field("center", &BoxCollider::Center, &BoxCollider::SetCenter)
                             .Field("size", &BoxCollider::Size, &BoxCollider::SetSize);

Solid BoxCollider::MakeSolid(const Place& place) const {
    return Solid::Box(place.At(center_), place.rotation, size_ * place.scale * 0.5f);
}

}  // namespace engine
