#include "stage/render/StadiumModel.h"

#include <cmath>

#include "engine/draw/Camera.h"
#include "engine/draw/gpu/Frustum.h"
#include "engine/draw/gpu/RenderPass.h"
#include "engine/draw/Mesh.h"
#include "engine/draw/MeshRenderer.h"
#include "engine/scene/Type.h"
#include "stage/render/StadiumOutline.h"

using engine::Matrix4;
using engine::Mesh;
using engine::Vector3;
using Part = StadiumModel::Part;

DESCRIBE_RECORD(Part) {
    FIELDS(position, rotation, scale, profile, sides, color, paired);
}

DESCRIBE(StadiumModel, engine::Renderer) {
    FIELDS(size, corner, tile, out, at, parts);
}

// Each side is flat across and smooth along the profile.
static Mesh Turned(const Part& part) {
    Mesh mesh;
    mesh.subMeshes.resize(1);
    const float half = engine::kPi / static_cast<float>(part.sides);
    for (int side = 0; side < part.sides; ++side) {
        const float middle = 2 * half * static_cast<float>(side);
        for (size_t i = 0; i < part.profile.size(); ++i) {
            const auto first = static_cast<uint32_t>(mesh.positions.size());
            const float radius = part.profile[i].x / std::cos(half);
            for (float angle : {middle - half, middle + half})
                mesh.positions.push_back({std::sin(angle) * radius, part.profile[i].y, -std::cos(angle) * radius});
            if (i == 0) continue;
            for (uint32_t corner : {0, 2, 1, 1, 2, 3}) mesh.subMeshes[0].push_back(first - 2 + corner);
        }
        mesh.colors.resize(mesh.positions.size(),
                           part.color.empty() ? engine::Color() : part.color[side % part.color.size()]);
    }
    mesh.MakeNormals();
    return mesh;
}

void StadiumModel::OnCreate() {
    mesh_ = std::make_shared<Mesh>();
    for (const Part& part : parts) {
        const Mesh turned = Turned(part);
        const Matrix4 place = Matrix4::Placed(part.position, part.rotation, part.scale);
        mesh_->Append(turned, place);
        if (part.paired) mesh_->Append(turned, Matrix4::Scale({-1, 1, 1}) * place);
    }
    mesh_->Changed();

    for (const StadiumOutline::Stretch& stretch : StadiumOutline::Stretches(size, corner))
        for (int i = 0, tiles = stretch.Tiles(tile, out); i < tiles; ++i)
            for (float share : at) {
                const StadiumOutline::Post post =
                    stretch.At((static_cast<float>(i) + share) / static_cast<float>(tiles));
                places_.push_back(Matrix4::Placed(post.At({out, 0}), engine::Quaternion::LookRotation(post.outwards),
                                                  Vector3::One()));
                bounds_.Include(Moved(mesh_->GetBounds(), places_.back()));
            }
}

engine::Bounds StadiumModel::WorldBounds() const {
    return Moved(bounds_, Owner().WorldMatrix());
}

void StadiumModel::Draw(engine::RenderPass& pass, int slot) {
    const auto& material = SharedMaterials()[slot];
    if (!material) return;
    const engine::Frustum view(pass.camera.ViewProjection());
    for (const Matrix4& place : places_) {
        const Matrix4 world = Owner().WorldMatrix() * place;
        if (view.Touches(Moved(mesh_->GetBounds(), world))) pass.DrawMesh(*mesh_, slot, *material, world, &properties);
    }
}
