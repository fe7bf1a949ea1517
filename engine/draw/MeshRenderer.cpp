#include "engine/draw/MeshRenderer.h"

#include "engine/draw/gpu/RenderPass.h"
#include "engine/draw/Material.h"
#include "engine/draw/Mesh.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Type.h"

namespace engine {

DESCRIBE(MeshRenderer, Renderer) {
    FIELDS(mesh);
}

Bounds Moved(const Bounds& bounds, const Matrix4& place) {
    Vector3 x = place.Direction({bounds.extents.x, 0, 0}), y = place.Direction({0, bounds.extents.y, 0}),
            z = place.Direction({0, 0, bounds.extents.z});
    return {place.Point(bounds.center),
            {std::abs(x.x) + std::abs(y.x) + std::abs(z.x), std::abs(x.y) + std::abs(y.y) + std::abs(z.y),
             std::abs(x.z) + std::abs(y.z) + std::abs(z.z)}};
}

Bounds MeshRenderer::WorldBounds() const {
    const Matrix4& place = Owner().WorldMatrix();
    return mesh ? Moved(mesh->GetBounds(), place) : Bounds{place.Translation(), {}};
}

void MeshRenderer::Draw(RenderPass& pass, int slot) {
    const std::shared_ptr<Material>& material = SharedMaterials()[slot];
    if (mesh && material) pass.DrawMesh(*mesh, slot, *material, Owner().WorldMatrix(), &properties);
}

}  // namespace engine
