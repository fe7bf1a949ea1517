#include "engine/draw/SkinnedMeshRenderer.h"

#include "engine/base/Log.h"
#include "engine/draw/Camera.h"
#include "engine/draw/gpu/RenderPass.h"
#include "engine/draw/Material.h"
#include "engine/draw/Mesh.h"
#include "engine/draw/MeshRenderer.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Type.h"

namespace engine {

DESCRIBE(SkinnedMeshRenderer, Renderer) {
    FIELDS(mesh, bones, root);
}

void SkinnedMeshRenderer::FindBones() {
    boneMesh_ = mesh.get();
    if (!mesh || mesh->boneNames.empty()) return;
    const SceneObject* above = root ? root.Get() : &Owner();
    while (!root && above->Parent() && above->Name() != mesh->boneNames[0] && !above->FindBelow(mesh->boneNames[0]))
        above = above->Parent();
    bones.clear();
    for (const std::string& name : mesh->boneNames) {
        SceneObject* bone = above->Name() == name ? const_cast<SceneObject*>(above) : above->FindBelow(name);
        if (!bone) Log::Error(Str(Description(), ": there is no bone '", name, "'"));
        bones.emplace_back(bone);
    }
}

// WorldBounds needs the bones: without them the mesh isn't drawn while its object itself is out of view.
void SkinnedMeshRenderer::OnStart() {
    if (bones.empty()) FindBones();
}

// The box around all bones where they are now, enlarged because the mesh reaches beyond them.
Bounds SkinnedMeshRenderer::WorldBounds() const {
    if (!mesh) return {Owner().Position(), {}};
    Bounds around;
    bool any = false;
    for (const Ref<SceneObject>& bone : bones) {
        if (!bone) continue;
        if (any)
            around.Include(bone->Position());
        else
            around = {bone->Position(), {}};
        any = true;
    }
    if (!any) return Moved(mesh->GetBounds(), Owner().WorldMatrix());
    around.extents += Vector3::One() * (mesh->GetBounds().extents.Length() * 0.25f);
    return around;
}

void SkinnedMeshRenderer::Prepare(const Camera& camera) {
    if (!mesh) return;
    Vector3 place = Owner().Position();
    float metre = camera.WorldToScreen(place + camera.Owner().Up()).y - camera.WorldToScreen(place).y;
    coarse_ = std::abs(metre) < mesh->coarseBelow;
    if (boneMesh_ != mesh.get() && (bones.empty() || boneMesh_)) FindBones();
    boneMatrices_.resize(std::max<size_t>(mesh->bindPoses.size(), 1), Owner().WorldMatrix());
    for (size_t i = 0; i < boneMatrices_.size(); ++i) {
        const SceneObject* bone = i < bones.size() ? bones[i].Get() : nullptr;
        boneMatrices_[i] = !bone                        ? Owner().WorldMatrix()
                           : i < mesh->bindPoses.size() ? bone->WorldMatrix() * mesh->bindPoses[i]
                                                        : bone->WorldMatrix();
    }
}

void SkinnedMeshRenderer::Draw(RenderPass& pass, int slot) {
    const std::shared_ptr<Material>& material = SharedMaterials()[slot];
    if (!mesh || !material) return;
    pass.DrawSkinned(coarse_ && mesh->coarse ? *mesh->coarse : *mesh, slot, *material, boneMatrices_, &properties);
}

}  // namespace engine
