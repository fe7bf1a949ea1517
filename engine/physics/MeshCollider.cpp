#include "engine/physics/MeshCollider.h"

#include "engine/draw/Mesh.h"
#include "engine/physics/TriangleTree.h"
#include "engine/scene/Type.h"

namespace engine {

DESCRIBE(MeshCollider, Collider) {
    type.Field("mesh", &Self::GetMesh, &Self::SetMesh);
}

Solid MeshCollider::MakeSolid(const Place& place) const {
    static const Mesh none;
    return Solid::Triangles(std::make_shared<TriangleTree>(mesh_ ? *mesh_ : none, place.object.WorldMatrix()));
}

}  // namespace engine
