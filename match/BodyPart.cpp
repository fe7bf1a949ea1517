#include "match/BodyPart.h"

#include <algorithm>
#include <cmath>

#include "engine/base/SmoothWay.h"
#include "engine/draw/Mesh.h"
#include "engine/scene/Type.h"

using engine::Vector3;
using engine::Vector4;

static const auto type = engine::Describe<BodyPart>("BodyPart")
                             .Field("rings", &BodyPart::rings)
                             .Field("color", &BodyPart::color)
                             .Field("piece", &BodyPart::piece)
                             .Field("joints", &BodyPart::joints);

// Thin limbs need fewer.
static int SidesOf(const std::vector<Vector4>& rings, float detail) {
    float width = 0;
    for (const Vector4& ring : rings) width = std::max({width, ring.y, ring.z});
    return std::max(engine::RoundToInt(std::min(6 + width * 60, 14.0f) * detail), 5);
}

// Where the hull has its corners, counted in rings: the farther two rings are apart, the more lie between them.
static std::vector<float> LevelsOf(const std::vector<Vector4>& rings, float detail) {
    const float apart = 0.04f / detail;
    constexpr int most = 4;
    std::vector<float> levels = {0};
    for (size_t i = 1; i < rings.size(); ++i) {
        Vector4 way = rings[i] - rings[i - 1];
        float length = std::sqrt(way.x * way.x + way.y * way.y + way.z * way.z + way.w * way.w);
        int steps = engine::Clamp(engine::CeilToInt(length / apart), 1, most);
        for (int step = 1; step <= steps; ++step)
            levels.push_back(static_cast<float>(i - 1) + static_cast<float>(step) / static_cast<float>(steps));
    }
    return levels;
}

std::shared_ptr<engine::Mesh> BodyPart::MakeHull(float detail) const {
    auto mesh = std::make_shared<engine::Mesh>();
    if (rings.size() < 2) return mesh;
    const std::vector<float> levels = LevelsOf(rings, detail);
    const int sides = SidesOf(rings, detail);
    for (float level : levels) {
        Vector4 ring = engine::SmoothWay(rings, level);
        for (int side = 0; side < sides; ++side) {
            float angle = 2 * engine::kPi * static_cast<float>(side) / sides;
            mesh->positions.push_back(
                {std::max(ring.y, 0.0f) * std::sin(angle), ring.x, std::max(ring.z, 0.0f) * std::cos(angle) + ring.w});
        }
    }
    std::vector<uint32_t>& triangles = mesh->subMeshes.emplace_back();
    for (int level = 0; level + 1 < static_cast<int>(levels.size()); ++level)
        for (int side = 0; side < sides; ++side) {
            auto corner = [&](int up, int on) {
                return static_cast<uint32_t>((level + up) * sides + (side + on) % sides);
            };
            triangles.insert(triangles.end(), {corner(0, 0), corner(0, 1), corner(1, 0)});
            triangles.insert(triangles.end(), {corner(1, 0), corner(0, 1), corner(1, 1)});
        }
    mesh->colors.assign(mesh->positions.size(), color);
    mesh->MakeNormals();
    return mesh;
}
