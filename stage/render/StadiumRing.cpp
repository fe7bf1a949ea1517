#include "stage/render/StadiumRing.h"

#include <algorithm>
#include <array>
#include <cmath>

#include "engine/draw/Mesh.h"
#include "engine/draw/MeshRenderer.h"
#include "engine/scene/Type.h"

using engine::Vector2;
using engine::Vector3;

static const auto type = engine::Describe<StadiumRing>("StadiumRing")
                             .Needs<engine::MeshRenderer>()
                             .Field("size", &StadiumRing::size)
                             .Field("corner", &StadiumRing::corner)
                             .Field("profile", &StadiumRing::profile)
                             .Field("tile", &StadiumRing::tile)
                             .Field("mirrored", &StadiumRing::mirrored)
                             .Field("color", &StadiumRing::color);

namespace {

constexpr int kCornerSteps = 6;

// A place on the inner edge, and the way outwards from there.
struct Post {
    Vector3 place, outwards;
};

// Flat between two posts, with the part of the picture from `u0` to `u1`.
void AddPanels(engine::Mesh& mesh, const std::vector<Vector2>& profile, const Post& a, const Post& b, float u0,
               float u1) {
    float length = 0, along = 0;
    for (size_t i = 1; i < profile.size(); ++i) length += Distance(profile[i - 1], profile[i]);
    for (size_t i = 1; i < profile.size(); ++i) {
        const Vector2 low = profile[i - 1], high = profile[i], way = (high - low).Normalized();
        const float v0 = along / length, v1 = v0 + Distance(low, high) / length;
        along = v1 * length;
        const auto first = static_cast<uint32_t>(mesh.positions.size());
        for (const auto& [post, u] : {std::pair(a, u0), std::pair(b, u1)})
            for (const auto& [point, v] : {std::pair(low, v0), std::pair(high, v1)}) {
                mesh.positions.push_back(post.place + post.outwards * point.x + Vector3::Up() * point.y);
                mesh.normals.push_back(Vector3::Up() * way.x - post.outwards * way.y);
                mesh.uvs.push_back({u, v});
            }
        for (uint32_t corner : {0, 1, 2, 2, 1, 3}) mesh.subMeshes[0].push_back(first + corner);
    }
}

}  // namespace

void StadiumRing::OnCreate() {
    auto mesh = std::make_shared<engine::Mesh>();
    mesh->subMeshes.resize(1);
    // Whole pictures along a straight side or a corner, each in some steps.
    auto add = [&](float length, int steps, const auto& postAt) {
        const int pictures = std::max(1, engine::RoundToInt(length / tile)), parts = (steps + pictures - 1) / pictures;
        for (int i = 0; i < pictures * parts; ++i) {
            const float u = static_cast<float>(i % parts) / static_cast<float>(parts),
                        step = 1.0f / static_cast<float>(parts);
            const bool turned = mirrored && i / parts % 2 == 1;
            const auto share = [&](int n) { return static_cast<float>(n) / static_cast<float>(pictures * parts); };
            AddPanels(*mesh, profile, postAt(share(i)), postAt(share(i + 1)), turned ? 1 - u : u,
                      turned ? 1 - u - step : u + step);
        }
    };
    const Vector3 ways[] = {{0, 0, -1}, {-1, 0, 0}, {0, 0, 1}, {1, 0, 0}};
    for (int side = 0; side < 4; ++side) {
        const Vector3 out = ways[side], next = ways[(side + 1) % 4];
        const float reach = (side % 2 ? size.x : size.y) - corner, half = (side % 2 ? size.y : size.x) - corner;
        add(2 * half, 1, [&](float t) { return Post{out * (reach + corner) + next * (half * (2 * t - 1)), out}; });
        add(corner * engine::kPi / 2, kCornerSteps, [&](float t) {
            const Vector3 way = out * std::cos(t * engine::kPi / 2) + next * std::sin(t * engine::kPi / 2);
            return Post{out * reach + next * half + way * corner, way};
        });
    }
    mesh->colors.assign(mesh->positions.size(), color);
    mesh->Changed();
    Get<engine::MeshRenderer>()->mesh = mesh;
}
