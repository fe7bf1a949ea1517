#include "engine/physics/MeshCollider.h"

#include "engine/draw/Mesh.h"
#include "engine/physics/TriangleTree.h"
#include "engine/scene/Type.h"

namespace engine {

static const auto type =
    Describe<MeshCollider, Collider>("MeshCollider").Field("mesh", &MeshCollider::GetMesh, &MeshCollider::SetMesh);

Solid MeshCollider::MakeSolid(const Place& place) const {
    static const Mesh none;
    return Solid::Triangles(std::make_shared<TriangleTree>(mesh_ ? *mesh_ : none, place.object.WorldMatrix()));
}

}  // namespace engine
