#include "stage/render/StadiumRing.h"

#include <algorithm>

#include "engine/draw/Mesh.h"
#include "engine/draw/MeshRenderer.h"
#include "engine/scene/Type.h"
#include "stage/render/StadiumOutline.h"

using engine::Vector2;
using engine::Vector3;
using Post = StadiumOutline::Post;

DESCRIBE(StadiumRing) {
    type.Needs<engine::MeshRenderer>();
    FIELDS(size, corner, profile, color, steps, tile, width, at);
}

namespace {

constexpr int kCornerSteps = 6;

// Flat between two posts, with the part of the picture from `u0` to `u1`.
void AddPanels(engine::Mesh& mesh, const StadiumRing& ring, const Post& a, const Post& b, float u0, float u1) {
    const std::vector<Vector2>& profile = ring.profile;
    float length = 0, along = 0;
    for (size_t i = 1; i < profile.size(); ++i) length += Distance(profile[i - 1], profile[i]);
    for (size_t i = 1; i < profile.size(); ++i) {
        const Vector2 way = (profile[i] - profile[i - 1]).Normalized();
        const float v0 = along / length, v1 = (along += Distance(profile[i - 1], profile[i])) / length;
        for (int step = 0; step < ring.steps && v1 > v0; ++step) {
            const Vector2 shift = (profile.back() - profile.front()) * static_cast<float>(step);
            const auto first = static_cast<uint32_t>(mesh.positions.size());
            for (const auto& [post, u] : {std::pair(a, u0), std::pair(b, u1)})
                for (const auto& [point, v] : {std::pair(i - 1, v0), std::pair(i, v1)}) {
                    mesh.positions.push_back(post.At(profile[point] + shift));
                    mesh.normals.push_back(Vector3::Up() * way.x - post.outwards * way.y);
                    mesh.uvs.push_back({u, v});
                    mesh.colors.push_back(ring.color.empty() ? engine::Color()
                                                             : ring.color[std::min(point, ring.color.size() - 1)]);
                }
            for (uint32_t corner : {0, 1, 2, 2, 1, 3}) mesh.subMeshes[0].push_back(first + corner);
        }
    }
}

}  // namespace

void StadiumRing::OnCreate() {
    if (profile.empty()) return;
    auto mesh = std::make_shared<engine::Mesh>();
    mesh->subMeshes.resize(1);
    for (const StadiumOutline::Stretch& stretch : StadiumOutline::Stretches(size, corner)) {
        const int pictures = stretch.Tiles(tile, profile[0].x);
        const int parts = stretch.isCorner && width <= 0 ? (kCornerSteps + pictures - 1) / pictures : 1;
        const auto postAt = [&](float part) { return stretch.At(part / static_cast<float>(pictures * parts)); };
        for (int i = 0; i < pictures * parts; ++i) {
            const float part = static_cast<float>(i), step = 1.0f / static_cast<float>(parts);
            if (width > 0) {
                for (float share : at) {
                    const auto [place, outwards] = postAt(part + share);
                    const Vector3 aside = Cross(Vector3::Up(), outwards) * (width / 2);
                    AddPanels(*mesh, *this, {place - aside, outwards}, {place + aside, outwards}, 0, 1);
                }
            } else {
                const float u = static_cast<float>(i % parts) * step;
                AddPanels(*mesh, *this, postAt(part), postAt(part + 1), u, u + step);
            }
        }
    }
    mesh->Changed();
    Get<engine::MeshRenderer>()->mesh = mesh;
}
