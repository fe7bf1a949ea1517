#include "stage/render/TubeMesh.h"

#include <cmath>

#include "engine/draw/Mesh.h"
#include "engine/draw/MeshRenderer.h"
#include "engine/scene/Type.h"

using engine::Vector3;

DESCRIBE_RECORD(TubeMesh::Tube) {
    FIELDS(points, radius, color);
}

DESCRIBE(TubeMesh) {
    type.Needs<engine::MeshRenderer>();
    FIELDS(tubes);
}

static constexpr uint32_t kSides = 12;

// From the point `from` to the next one.
static void AddPiece(engine::Mesh& mesh, const TubeMesh::Tube& tube, size_t from) {
    auto wayFrom = [&](size_t i) { return (tube.points[i + 1] - tube.points[i]).Normalized(); };
    const Vector3 way = wayFrom(from);
    const Vector3 mitres[] = {from > 0 ? way + wayFrom(from - 1) : way,
                              from + 2 < tube.points.size() ? way + wayFrom(from + 1) : way};
    const Vector3 across = Cross(way, std::abs(way.z) < 0.9f ? Vector3::Forward() : Vector3::Up()).Normalized();
    const auto first = static_cast<uint32_t>(mesh.positions.size());
    for (uint32_t side = 0; side < kSides; ++side) {
        const float angle = 2 * engine::kPi * static_cast<float>(side) / kSides;
        const Vector3 out = across * std::cos(angle) + Cross(way, across) * std::sin(angle);
        for (size_t end = 0; end < 2; ++end) {
            const Vector3 rim = out - way * (Dot(out, mitres[end]) / Dot(way, mitres[end]));
            mesh.positions.push_back(tube.points[from + end] + rim * tube.radius);
            mesh.normals.push_back(out);
            mesh.uvs.push_back(engine::Vector2{way.x, way.y} * (way.z < 0 ? -1.0f : 1.0f));
            mesh.colors.push_back(tube.color);
        }
        const uint32_t here = first + 2 * side, next = first + 2 * ((side + 1) % kSides);
        for (uint32_t corner : {here, next, here + 1, next, next + 1, here + 1}) mesh.subMeshes[0].push_back(corner);
    }
}

void TubeMesh::OnCreate() {
    auto mesh = std::make_shared<engine::Mesh>();
    mesh->subMeshes.resize(1);
    for (const Tube& tube : tubes)
        for (size_t from = 0; from + 1 < tube.points.size(); ++from) AddPiece(*mesh, tube, from);
    mesh->Changed();
    Get<engine::MeshRenderer>()->mesh = mesh;
}
