#include "physics/targets/TargetBoard.h"

#include <array>
#include <cmath>

#include "engine/draw/Material.h"
#include "engine/draw/Mesh.h"
#include "engine/draw/MeshRenderer.h"
#include "engine/physics/BoxCollider.h"
#include "engine/physics/Rigidbody.h"
#include "engine/scene/Type.h"
#include "engine/scene/World.h"
#include "match/SceneNames.h"

using engine::Vector2;
using engine::Vector3;

DESCRIBE(TargetBoard) {
    FIELDS(material, radius, ring, angles, thickness, pieces);
}

static Vector2 At(float degrees, float distance) {
    float angle = degrees * engine::kDegToRad;
    return Vector2(std::cos(angle), std::sin(angle)) * distance;
}

void TargetBoard::OnCreate() {
    if (pieces == 0) {
        auto* renderer = Owner().AddComponent<engine::MeshRenderer>();
        renderer->mesh = Cut(angles.x, angles.y, {});
        renderer->SetSharedMaterial(material);
    }
    float step = (angles.y - angles.x) / static_cast<float>(std::max(pieces, 1));
    for (int i = 0; i < pieces; ++i) AddPiece(angles.x + step * static_cast<float>(i), step);
}

void TargetBoard::AddPiece(float from, float step) {
    Vector2 middle = At(from + step / 2, radius * (ring.x + ring.y) / 2);
    engine::SceneObject* piece = engine::World::Create("Piece", &Owner());
    piece->SetLocalPosition(middle);
    auto* renderer = piece->AddComponent<engine::MeshRenderer>();
    renderer->mesh = Cut(from, from + step, middle);
    renderer->SetSharedMaterial(material);
    piece->AddComponent<engine::BoxCollider>()->SetSize(renderer->mesh->GetBounds().Size());
    auto* body = piece->AddComponent<engine::Rigidbody>();
    body->SetKinematic(true);
    body->collides = {engine::Layers::Mask(layers::kGround)};
}

namespace {

// Surfaces of flat quads, each of which turns its front to where its normal points.
class Carving {
public:
    Carving(engine::Mesh& mesh, float radius, Vector2 middle) : mesh_(mesh), radius_(radius), middle_(middle) {
        mesh.subMeshes.emplace_back();
    }
    void AddQuad(const std::array<Vector3, 4>& corners, const std::array<Vector3, 4>& normals) {
        auto first = static_cast<uint32_t>(mesh_.positions.size());
        for (size_t i = 0; i < corners.size(); ++i) {
            const Vector3& p = corners[i];
            mesh_.positions.push_back(p - Vector3(middle_));
            mesh_.normals.push_back(normals[i]);
            mesh_.uvs.push_back({0.5f - p.x / radius_ / 2, 0.5f + p.y / radius_ / 2});  // seen from +z
        }
        bool fronts = Dot(Cross(corners[1] - corners[0], corners[2] - corners[0]), normals[0]) > 0;
        for (uint32_t corner :
             fronts ? std::array<uint32_t, 6>{0, 1, 2, 0, 2, 3} : std::array<uint32_t, 6>{0, 2, 1, 0, 3, 2})
            mesh_.subMeshes[0].push_back(first + corner);
    }

private:
    engine::Mesh& mesh_;
    float radius_;
    Vector2 middle_;
};

}  // namespace

std::shared_ptr<engine::Mesh> TargetBoard::Cut(float from, float to, const Vector2& middle) const {
    auto mesh = std::make_shared<engine::Mesh>();
    Carving carving(*mesh, radius, middle);
    const float inner = radius * ring.x, outer = radius * ring.y, half = thickness / 2;
    auto same = [](const Vector3& normal) { return std::array{normal, normal, normal, normal}; };
    // A wall from the front to the back, between two points.
    auto addEdge = [&](Vector2 a, Vector2 b, Vector2 normalA, Vector2 normalB) {
        carving.AddQuad({Vector3(a, half), Vector3(b, half), Vector3(b, -half), Vector3(a, -half)},
                        {Vector3(normalA), Vector3(normalB), Vector3(normalB), Vector3(normalA)});
    };
    int steps = std::max(1, engine::CeilToInt((to - from) / 9));
    for (int i = 0; i < steps; ++i) {
        float a = engine::Lerp(from, to, static_cast<float>(i) / static_cast<float>(steps));
        float b = engine::Lerp(from, to, static_cast<float>(i + 1) / static_cast<float>(steps));
        for (float z : {half, -half})
            carving.AddQuad({Vector3(At(a, outer), z), Vector3(At(b, outer), z), Vector3(At(b, inner), z),
                             Vector3(At(a, inner), z)},
                            same({0, 0, z / half}));
        addEdge(At(a, outer), At(b, outer), At(a, 1), At(b, 1));
        if (inner > 0) addEdge(At(a, inner), At(b, inner), At(a, -1), At(b, -1));
    }
    if (to - from < 360) {
        addEdge(At(from, inner), At(from, outer), At(from - 90, 1), At(from - 90, 1));
        addEdge(At(to, inner), At(to, outer), At(to + 90, 1), At(to + 90, 1));
    }
    mesh->Changed();
    return mesh;
}
