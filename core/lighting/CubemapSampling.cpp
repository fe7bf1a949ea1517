#include "core/lighting/CubemapSampling.h"

#include <cmath>

#include "engine/draw/lighting/CubeMap.h"

namespace Vosk::IBL {

using engine::Color;
using engine::Vector3;

Environment::Environment(const engine::CubeMap& cubemap) : faces_(cubemap.Faces()) {}

Color ToLinear(const Color& color) {
    constexpr float kPowToLinear = 2.2f;
    return {std::pow(color.r, kPowToLinear), std::pow(color.g, kPowToLinear), std::pow(color.b, kPowToLinear), color.a};
}

Vector3 CubemapSampling::GetDirection(int face, int x, int y, int faceSize) {
    if (face < 0 || face > 5) return {};
    auto share = [&](int texel) { return (static_cast<float>(texel) + 0.5f) / static_cast<float>(faceSize); };
    return engine::CubeMap::Direction(face, share(x), share(y));
}

CubemapSampling::Coords CubemapSampling::GetCoords(const Vector3& dir) {
    const float x = std::abs(dir.x), y = std::abs(dir.y), z = std::abs(dir.z);
    auto on = [](int face, float across, float down, float depth) {
        return Coords{(across / depth + 1) / 2, (down / depth + 1) / 2, face};
    };
    if (x >= y && x >= z) return dir.x >= 0 ? on(0, -dir.z, -dir.y, x) : on(1, dir.z, -dir.y, x);
    if (y >= z) return dir.y >= 0 ? on(2, dir.x, dir.z, y) : on(3, dir.x, -dir.z, y);
    return dir.z >= 0 ? on(4, dir.x, -dir.y, z) : on(5, -dir.x, -dir.y, z);
}

Color CubemapSampling::BilinearSample(const Environment& cubemap, int face, float u, float v) {
    const engine::Image& image = cubemap.Face(face);
    const float across = static_cast<float>(image.Width()) * u + 0.5f;
    const float down = static_cast<float>(image.Height()) * v + 0.5f;
    const int x = engine::FloorToInt(across), y = engine::FloorToInt(down);
    auto inRow = [&](int row) { return Lerp(image.At(x - 1, row), image.At(x, row), across - std::floor(across)); };
    return Lerp(inRow(y - 1), inRow(y), down - std::floor(down));
}

Faces CubemapSampling::Paint(int faceSize, const std::function<Color(const Vector3&)>& colorOf) {
    Faces faces;
    for (int face = 0; face < 6; ++face) {
        faces[face] = engine::Image(faceSize, faceSize);
        for (int y = 0; y < faceSize; ++y)
            for (int x = 0; x < faceSize; ++x)
                faces[face].Set(x, y, colorOf(GetDirection(face, x, y, faceSize).Normalized()).WithAlpha(1));
    }
    return faces;
}

}  // namespace Vosk::IBL
