#include "match/BodyPart.h"

#include <algorithm>
#include <cmath>

#include "engine/draw/Material.h"
#include "engine/draw/Mesh.h"
#include "engine/draw/MeshRenderer.h"
#include "engine/scene/Type.h"

using engine::Vector3;
using engine::Vector4;

static const auto type = engine::Describe<BodyPart>("BodyPart")
                             .Needs<engine::MeshRenderer>()
                             .Field("rings", &BodyPart::rings)
                             .Field("color", &BodyPart::color);

static constexpr int kSides = 14;
static constexpr int kSteps = 4;  // from ring to ring

// On a smooth way through all rings.
static Vector4 Between(const std::vector<Vector4>& rings, int from, float t) {
    int last = static_cast<int>(rings.size()) - 1;
    auto ring = [&](int i) { return rings[static_cast<size_t>(std::clamp(i, 0, last))]; };
    Vector4 a = ring(from - 1), b = ring(from), c = ring(from + 1), d = ring(from + 2);
    return b + (c - a) * (0.5f * t) + (a * 2 - b * 5 + c * 4 - d) * (0.5f * t * t) +
           (b * 3 - a - c * 3 + d) * (0.5f * t * t * t);
}

void BodyPart::OnCreate() {
    if (rings.size() < 2) return;
    auto mesh = std::make_shared<engine::Mesh>();
    int levels = (static_cast<int>(rings.size()) - 1) * kSteps + 1;
    for (int level = 0; level < levels; ++level) {
        Vector4 ring = Between(rings, level / kSteps, static_cast<float>(level % kSteps) / kSteps);
        for (int side = 0; side < kSides; ++side) {
            float angle = 2 * engine::kPi * static_cast<float>(side) / kSides;
            mesh->positions.push_back(
                {std::max(ring.y, 0.0f) * std::sin(angle), ring.x, std::max(ring.z, 0.0f) * std::cos(angle) + ring.w});
        }
    }
    std::vector<uint32_t>& triangles = mesh->subMeshes.emplace_back();
    for (int level = 0; level + 1 < levels; ++level)
        for (int side = 0; side < kSides; ++side) {
            auto corner = [&](int up, int on) {
                return static_cast<uint32_t>((level + up) * kSides + (side + on) % kSides);
            };
            triangles.insert(triangles.end(), {corner(0, 0), corner(0, 1), corner(1, 0)});
            triangles.insert(triangles.end(), {corner(1, 0), corner(0, 1), corner(1, 1)});
        }
    mesh->colors.assign(mesh->positions.size(), color);
    mesh->MakeNormals();
    mesh->Changed();
    auto* renderer = Get<engine::MeshRenderer>();
    renderer->mesh = mesh;
    if (!renderer->SharedMaterial()) renderer->SetSharedMaterial(engine::Material::Find("Figure"));
}
