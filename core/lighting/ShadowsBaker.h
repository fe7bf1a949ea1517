#pragma once
// Bakes how much of the sky each texel sees, as the six coefficients of the hemispherical H-basis.
#include <array>
#include <vector>

#include "engine/base/Math.h"
#include "engine/draw/Image.h"

namespace engine {
class SceneObject;
}

namespace Vosk::IBL {

class ShadowsBaker {
public:
    using HBasis = std::array<float, 6>;

    // Two atlases with three coefficients each, -0.8 to 0.8 as 0 to 1.
    static std::vector<engine::Image> Bake(engine::SceneObject& root, float pixelsPerMeter, int padding,
                                           int maxAtlasSize);
    static void ProjectOntoHBasis(const engine::Vector3& n, float shadow, HBasis& hBasis);  // +y is up
};

}  // namespace Vosk::IBL
