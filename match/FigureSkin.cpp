#include "match/FigureSkin.h"

#include <algorithm>

#include "engine/base/Text.h"
#include "engine/draw/Material.h"
#include "engine/draw/Mesh.h"
#include "engine/draw/SkinnedMeshRenderer.h"
#include "engine/scene/Type.h"
#include "match/BodyPart.h"

using engine::Mesh;
using engine::SceneObject;
using engine::SkinnedMeshRenderer;

static const auto type = engine::Describe<FigureSkin>("FigureSkin")
                             .Needs<SkinnedMeshRenderer>()
                             .Field("skeleton", &FigureSkin::skeleton)
                             .Field("color", &FigureSkin::color)
                             .Field("detail", &FigureSkin::detail);

// What it looks like: itself, or its twin on the left.
static const BodyPart& ShapeOf(const BodyPart& part, const SceneObject& skeleton) {
    const std::string& name = part.Owner().Name();
    if (!part.rings.empty() || !name.starts_with("Right")) return part;
    const SceneObject* twin = skeleton.FindBelow("Left" + name.substr(5));
    const BodyPart* shape = twin ? twin->Get<BodyPart>() : nullptr;
    return shape ? *shape : part;
}

// Where something lies below the skeleton while nobody moves. Joints are straight then; only what hangs on them, with
// nothing below it, may be turned.
static engine::Matrix4 RestOf(const SceneObject& object, const SceneObject& skeleton) {
    if (&object == &skeleton) return {};
    engine::Quaternion turn = object.Children().empty() ? object.LocalRotation() : engine::Quaternion();
    return RestOf(*object.Parent(), skeleton) *
           engine::Matrix4::Placed(object.LocalPosition(), turn, object.LocalScale());
}

void FigureSkin::OnCreate() {
    auto mesh = std::make_shared<Mesh>();
    for (const BodyPart* part : Skeleton().GetAllBelow<BodyPart>(true))
        if (ShapeOf(*part, Skeleton()).piece == (skeleton ? Owner().Name() : "")) Add(*part, *mesh);
    mesh->Changed();
    auto* renderer = Get<SkinnedMeshRenderer>();
    renderer->mesh = mesh;
    renderer->SetSharedMaterial(engine::Material::Find("Figure"));
    if (color != engine::Color()) renderer->OwnMaterial()->Set("_Color", color);
}

uint8_t FigureSkin::BoneOf(SceneObject& joint, Mesh& mesh) {
    auto& bones = Get<SkinnedMeshRenderer>()->bones;
    auto known = std::find(bones.begin(), bones.end(), &joint);
    auto index = static_cast<uint8_t>(known - bones.begin());
    if (known == bones.end()) {
        bones.emplace_back(&joint);
        mesh.bindPoses.push_back(RestOf(joint, Skeleton()).Inverse());
    }
    return index;
}

void FigureSkin::Add(const BodyPart& part, Mesh& mesh) {
    const BodyPart& shape = ShapeOf(part, Skeleton());
    SceneObject& owner = part.Owner();
    // What has nothing below it only holds a shape.
    SceneObject& joint = owner.Children().empty() && &owner != &Skeleton() ? *owner.Parent() : owner;
    mesh.Append(*shape.MakeHull(detail), RestOf(owner, Skeleton()));
    for (size_t i = mesh.skin.size(); i < mesh.positions.size(); ++i)
        mesh.skin.push_back(PullOn(mesh.positions[i].y, joint, shape.joints, mesh));
}

// Heights tell on which side of a joint a point lies.
Mesh::SkinWeight FigureSkin::PullOn(float height, SceneObject& joint, int joints, Mesh& mesh) {
    constexpr float bend = 0.06f;  // metres on each side of a joint
    if (joints == 0) return {.bones = {BoneOf(joint, mesh)}};
    SceneObject& parent = *joint.Parent();
    float own = RestOf(joint, Skeleton()).Translation().y;
    float beyond = RestOf(parent, Skeleton()).Translation().y < own ? own - height : height - own;
    float share = engine::Clamp01(0.5f + beyond / (2 * bend));
    if (share == 1) return PullOn(height, parent, joints - 1, mesh);
    return {.bones = {BoneOf(joint, mesh), BoneOf(parent, mesh)}, .weights = {1 - share, share}};
}
