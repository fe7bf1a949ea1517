#include "core/lighting/MeshBaker.h"

#include <algorithm>
#include <array>

#include "core/lighting/LightmapBakeData.h"
#include "engine/draw/Mesh.h"
#include "engine/draw/MeshRenderer.h"
#include "engine/scene/Type.h"

namespace Vosk::IBL {

using engine::CeilToInt;
using engine::Color;
using engine::Image;
using engine::Vector2;
using engine::Vector3;

namespace {

struct BakedTriangle {
    std::array<Vector3, 3> points;
    std::array<Vector2, 3> uvs;
};

struct AtlasPlace {
    int x = 0, y = 0, width = 0, height = 0;
};

std::vector<BakedTriangle> TrianglesOf(const engine::Mesh& mesh) {
    std::vector<BakedTriangle> triangles;
    if (mesh.uvs.empty()) return triangles;
    for (const std::vector<uint32_t>& corners : mesh.subMeshes)
        for (size_t i = 0; i + 2 < corners.size(); i += 3) {
            const uint32_t a = corners[i], b = corners[i + 1], c = corners[i + 2];
            triangles.push_back(
                {{mesh.positions[a], mesh.positions[b], mesh.positions[c]}, {mesh.uvs[a], mesh.uvs[b], mesh.uvs[c]}});
        }
    return triangles;
}

void BakeTriangle(MeshBaker::BakeMeshData& data, const BakedTriangle& triangle, const MeshBaker::BakeFunction& func) {
    auto wedge = [](Vector2 a, Vector2 b) { return a.x * b.y - a.y * b.x; };
    const auto& [p0, p1, p2] = triangle.points;
    const auto& [uv0, uv1, uv2] = triangle.uvs;
    const float area = wedge(uv1 - uv0, uv2 - uv0), size = static_cast<float>(data.size);
    if (area == 0) return;
    auto texels = [&](std::initializer_list<float> corners, int count) {
        return std::pair(std::max(engine::FloorToInt(std::min(corners) * size), 0),
                         std::min(CeilToInt(std::max(corners) * size), count - 1));
    };
    const auto [left, right] = texels({uv0.x, uv1.x, uv2.x}, data.bake[0].Width());
    const auto [first, last] = texels({uv0.y, uv1.y, uv2.y}, data.bake[0].Height());
    const Vector3 normal = Cross(p1 - p0, p2 - p0).Normalized();
    std::vector<Color> colors(data.bake.size());
    for (int y = first; y <= last; ++y)
        for (int x = left; x <= right; ++x) {
            const Vector2 way = Vector2(static_cast<float>(x), static_cast<float>(y)) / size - uv0;
            const float s = wedge(way, uv2 - uv0) / area, t = wedge(uv1 - uv0, way) / area;
            if (s < 0 || t < 0 || s + t > 1) continue;
            func(data.renderer->Owner(), p0 + (p1 - p0) * s + (p2 - p0) * t, normal, colors);
            for (size_t i = 0; i < colors.size(); ++i) data.bake[i].Set(x, y, colors[i]);
        }
}

// Packs the pictures in rows, with their sizes divided by `shrink`. Empty when they don't fit.
std::vector<AtlasPlace> PackInRows(const std::vector<MeshBaker::BakeMeshData>& meshes, int side, int padding,
                                   int shrink) {
    std::vector<AtlasPlace> places;
    int x = 0, y = 0, rowHeight = 0;
    for (const MeshBaker::BakeMeshData& data : meshes) {
        const int width = std::max(data.bake[0].Width() / shrink, 1),
                  height = std::max(data.bake[0].Height() / shrink, 1);
        if (x > 0 && x + width > side) {
            x = 0;
            y += std::exchange(rowHeight, 0) + padding;
        }
        if (x + width > side || y + height > side) return {};
        places.push_back({x, y, width, height});
        x += width + padding;
        rowHeight = std::max(rowHeight, height);
    }
    return places;
}

void PasteInto(Image& atlas, const Image& picture, const AtlasPlace& place) {
    for (int y = 0; y < place.height; ++y)
        for (int x = 0; x < place.width; ++x)
            atlas.Row(place.y + y)[place.x + x] =
                picture.Row(y * picture.Height() / place.height)[x * picture.Width() / place.width];
}

void TellPlace(const MeshBaker::BakeMeshData& data, const AtlasPlace& place, int side) {
    engine::SceneObject& object = data.renderer->Owner();
    auto* slot = object.Get<LightmapBakeData>();
    if (!slot) slot = object.AddComponent<LightmapBakeData>();
    auto share = [&](int texels) { return static_cast<float>(texels) / static_cast<float>(side); };
    slot->lightmapIndex = 0;
    slot->lightmapScaleOffset = {share(place.width) / data.uvSize.x, share(place.height) / data.uvSize.y,
                                 share(place.x), share(place.y)};
    slot->Apply(true);
}

}  // namespace

MeshBaker::BakeMeshData MeshBaker::PreBakeMesh(engine::MeshRenderer& renderer) {
    BakeMeshData data;
    data.renderer = &renderer;
    const Vector3 scale = renderer.Owner().Scale();
    for (const auto& [points, uvs] : TrianglesOf(*renderer.mesh)) {
        data.totalArea += Cross((points[1] - points[0]) * scale, (points[2] - points[0]) * scale).Length() / 2;
        for (Vector2 uv : uvs) data.uvSize = {std::max(data.uvSize.x, uv.x), std::max(data.uvSize.y, uv.y)};
    }
    return data;
}

void MeshBaker::BakeMesh(BakeMeshData& data, float pixelsPerMeter, int texCount, const BakeFunction& func) {
    const auto [u, v] = data.uvSize;
    data.size = CeilToInt(std::sqrt(data.totalArea * pixelsPerMeter * pixelsPerMeter / (u * v)) / std::min(u, v));
    const auto size = static_cast<float>(data.size);
    data.bake.assign(texCount, Image(CeilToInt(u * size), CeilToInt(v * size)));
    for (const BakedTriangle& triangle : TrianglesOf(*data.renderer->mesh)) BakeTriangle(data, triangle, func);
}

std::vector<Image> MeshBaker::Bake(engine::SceneObject& root, float pixelsPerMeter, int padding, int maxAtlasSize,
                                   int texCount, bool useAlpha, const BakeFunction& func) {
    if (texCount < 1 || pixelsPerMeter <= 0) return {};
    std::vector<BakeMeshData> meshes;
    for (auto* renderer : root.GetAllBelow<engine::MeshRenderer>(true)) {
        BakeMeshData data = renderer->mesh ? PreBakeMesh(*renderer) : BakeMeshData{};
        if (data.totalArea <= 0 || data.uvSize.x <= 0 || data.uvSize.y <= 0) continue;
        BakeMesh(data, pixelsPerMeter, texCount, func);
        meshes.push_back(std::move(data));
    }

    // The atlas grows up to maxAtlasSize. If that isn't enough, the pictures shrink.
    padding = std::max(padding, 2);
    int side = 1, shrink = 1;
    std::vector<AtlasPlace> places;
    while ((places = PackInRows(meshes, side, padding, shrink)).empty()) {
        if (meshes.empty() || shrink > Image::kMaxSide) return {};
        (side * 2 <= maxAtlasSize ? side : shrink) *= 2;
    }

    for (size_t i = 0; i < meshes.size(); ++i) TellPlace(meshes[i], places[i], side);
    std::vector<Image> atlases(texCount, Image(side, side));
    for (int index = 0; index < texCount; ++index) {
        Image& atlas = atlases[index];
        for (size_t i = 0; i < meshes.size(); ++i) PasteInto(atlas, meshes[i].bake[index], places[i]);
        for (int i = 0; i < padding; ++i) Relax(atlas);
        if (useAlpha) continue;
        for (uint32_t& texel : std::span(atlas.Pixels(), static_cast<size_t>(side) * side))
            texel |= Color::Black().Bytes();
    }
    return atlases;
}

void MeshBaker::Relax(Image& lightmap) {
    const Image before = lightmap;
    for (int y = 0; y < before.Height(); ++y)
        for (int x = 0; x < before.Width(); ++x)
            for (const Color& near : {before.At(x, y), before.At(x, y - 1), before.At(x, y + 1), before.At(x - 1, y),
                                      before.At(x + 1, y)}) {
                if (near.a <= 0) continue;
                lightmap.Set(x, y, near);
                break;
            }
}

}  // namespace Vosk::IBL
