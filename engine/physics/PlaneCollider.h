#pragma once
// Endless ground: everything below its object, along the object's own y.
#include "engine/physics/Collider.h"

namespace engine {

class PlaneCollider : public Collider {
protected:
    Solid MakeSolid(const Place& place) const override;
};

}  // namespace engine
