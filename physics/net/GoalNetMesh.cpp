#include "physics/net/GoalNetMesh.h"

#include <algorithm>

#include "engine/draw/Mesh.h"
#include "engine/draw/MeshRenderer.h"
#include "engine/scene/Type.h"

using engine::Vector3;

DESCRIBE(GoalNetMesh) {
    type.Needs<engine::MeshRenderer>();
    FIELDS(size, topDepth, bottomDepth, spacing);
}

// Adds a panel between four corners, named as seen from outside. One unit of the texture coordinates is a metre.
static void AddPanel(engine::Mesh& mesh, float spacing, const Vector3& lowLeft, const Vector3& lowRight,
                     const Vector3& highLeft, const Vector3& highRight) {
    const Vector3 right = (lowRight - lowLeft).Normalized(),
                  up = Cross(right, Cross(highLeft - lowLeft, right)).Normalized();
    const int columns = std::max(1, engine::RoundToInt(Distance(lowLeft, lowRight) / spacing)),
              rows = std::max(1, engine::RoundToInt(Distance(lowLeft, highLeft) / spacing));
    const auto first = static_cast<uint32_t>(mesh.positions.size());
    for (int row = 0; row <= rows; ++row)
        for (int column = 0; column <= columns; ++column) {
            const float u = static_cast<float>(column) / static_cast<float>(columns),
                        v = static_cast<float>(row) / static_cast<float>(rows);
            const Vector3 point = Lerp(Lerp(lowLeft, lowRight, u), Lerp(highLeft, highRight, u), v);
            mesh.positions.push_back(point);
            mesh.uvs.push_back({Dot(point - lowLeft, right), Dot(point - lowLeft, up)});
        }
    const uint32_t next = columns + 1;
    for (int row = 0; row < rows; ++row)
        for (int column = 0; column < columns; ++column) {
            const uint32_t a = first + row * next + column, b = a + next;
            if ((row + column) % 2)
                for (uint32_t corner : {a, b, b + 1, a, b + 1, a + 1}) mesh.subMeshes[0].push_back(corner);
            else
                for (uint32_t corner : {a, b, a + 1, a + 1, b, b + 1}) mesh.subMeshes[0].push_back(corner);
        }
}

void GoalNetMesh::OnCreate() {
    auto mesh = std::make_shared<engine::Mesh>();
    mesh->subMeshes.resize(1);
    const float x = size.x / 2, y = size.y;
    const Vector3 bar[] = {{-x, y, 0}, {x, y, 0}}, top[] = {{-x, y, -topDepth}, {x, y, -topDepth}},
                  bottom[] = {{-x, 0, -bottomDepth}, {x, 0, -bottomDepth}}, post[] = {{-x, 0, 0}, {x, 0, 0}};
    AddPanel(*mesh, spacing, top[0], top[1], bar[0], bar[1]);
    AddPanel(*mesh, spacing, bottom[0], bottom[1], top[0], top[1]);
    AddPanel(*mesh, spacing, post[0], bottom[0], bar[0], top[0]);
    AddPanel(*mesh, spacing, bottom[1], post[1], top[1], bar[1]);
    mesh->Changed();
    Get<engine::MeshRenderer>()->mesh = mesh;
}
