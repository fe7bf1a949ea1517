#include "stage/render/Cloth.h"

#include <cmath>

#include "engine/draw/Mesh.h"
#include "engine/draw/MeshRenderer.h"
#include "engine/scene/Type.h"

using engine::Mesh;
using engine::Vector3;

DESCRIBE(Cloth) {
    type.Needs<engine::MeshRenderer>();
    FIELDS(size, pole, poleWidth, places);
}

static constexpr uint32_t kColumns = 12, kRows = 4;
static constexpr float kBeatStep = 0.382f;  // phase between neighbours, so that they don't wave in step

// The shader takes the phase of the waves from the opacity of the vertex colours.
static void AddSheet(Mesh& mesh, const Vector3& topCorner, engine::Vector2 size, float beat) {
    const auto first = static_cast<uint32_t>(mesh.positions.size());
    for (uint32_t row = 0; row <= kRows; ++row)
        for (uint32_t column = 0; column <= kColumns; ++column) {
            const float u = static_cast<float>(column) / kColumns, v = static_cast<float>(row) / kRows;
            mesh.positions.push_back(topCorner + Vector3{-u * size.x, (v - 1) * size.y, 0});
            mesh.normals.push_back({0, 0, 1});
            mesh.uvs.push_back({u, v});
            mesh.colors.push_back({1, 1, 1, beat});
            if (row == kRows || column == kColumns) continue;
            for (uint32_t corner : {0u, kColumns + 1, 1u, 1u, kColumns + 1, kColumns + 2})
                mesh.subMeshes[0].push_back(first + row * (kColumns + 1) + column + corner);
        }
}

void Cloth::OnCreate() {
    auto mesh = std::make_shared<Mesh>();
    mesh->subMeshes.resize(1);
    for (size_t i = 0; i < places.size(); ++i)
        AddSheet(*mesh, places[i] + Vector3::Up() * pole, size, std::fmod(static_cast<float>(i) * kBeatStep, 1.0f));
    if (pole > 0) {
        const auto stick = Mesh::Cylinder(poleWidth / 2, pole + poleWidth, 5);
        for (const Vector3& place : places)
            mesh->Append(*stick, engine::Matrix4::Translate(place + Vector3::Up() * (pole + poleWidth) / 2), 1);
    }
    mesh->Changed();
    Get<engine::MeshRenderer>()->mesh = mesh;
}
