#pragma once
// Converts between directions and the texels of a cube map.
#include <array>
#include <functional>

#include "engine/base/Math.h"
#include "engine/draw/Image.h"

namespace engine {
class CubeMap;
}

namespace Vosk::IBL {

using Faces = std::array<engine::Image, 6>;  // +x, -x, +y, -y, +z, -z

// What the bakers read: a cube map, or six separate images. It doesn't own them.
class Environment {
public:
    Environment(const engine::CubeMap& cubemap);
    Environment(const Faces& faces) : faces_(faces) {}

    const engine::Image& Face(int face) const { return faces_[face]; }
    int FaceSize() const { return faces_[0].Width(); }

private:
    const Faces& faces_;
};

class CubemapSampling {
public:
    struct Coords {
        float u = 0, v = 0;
        int face = 0;
    };

    static engine::Vector3 GetDirection(int face, int x, int y, int faceSize);  // not normalized
    static Coords GetCoords(const engine::Vector3& dir);
    static engine::Color BilinearSample(const Environment& cubemap, int face, float u, float v);
    // Faces of that size, each texel with the colour of its normalized direction.
    static Faces Paint(int faceSize, const std::function<engine::Color(const engine::Vector3&)>& colorOf);
};

engine::Color ToLinear(const engine::Color& color);  // from gamma 2.2; the opacity stays

}  // namespace Vosk::IBL
