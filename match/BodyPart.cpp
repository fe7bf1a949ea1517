#include "match/BodyPart.h"

#include <algorithm>
#include <cmath>

#include "engine/base/SmoothWay.h"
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

void BodyPart::OnCreate() {
    if (rings.size() < 2) return;
    auto mesh = std::make_shared<engine::Mesh>();
    int levels = (static_cast<int>(rings.size()) - 1) * kSteps + 1;
    for (int level = 0; level < levels; ++level) {
        Vector4 ring = engine::SmoothWay(rings, static_cast<float>(level) / kSteps);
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
