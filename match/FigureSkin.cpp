#include "match/FigureSkin.h"

#include "engine/draw/Material.h"
#include "engine/draw/Mesh.h"
#include "engine/draw/SkinnedMeshRenderer.h"
#include "engine/scene/Type.h"
#include "match/BodyPart.h"

static const auto type = engine::Describe<FigureSkin>("FigureSkin")
                             .Needs<engine::SkinnedMeshRenderer>()
                             .Field("detail", &FigureSkin::detail);

void FigureSkin::OnCreate() {
    auto mesh = std::make_shared<engine::Mesh>();
    auto* renderer = Get<engine::SkinnedMeshRenderer>();
    const engine::Matrix4 fromWorld = Owner().WorldMatrix().Inverse();
    for (const BodyPart* part : Owner().GetAllBelow<BodyPart>(true)) {
        engine::Matrix4 place = fromWorld * part->Owner().WorldMatrix();
        auto bone = static_cast<uint8_t>(renderer->bones.size());
        mesh->Append(*part->MakeHull(detail), place);
        mesh->skin.resize(mesh->positions.size(), {.bones = {bone}});
        mesh->bindPoses.push_back(place.Inverse());
        renderer->bones.emplace_back(&part->Owner());
    }
    mesh->Changed();
    renderer->mesh = mesh;
    renderer->SetSharedMaterial(engine::Material::Find("Figure"));
}
