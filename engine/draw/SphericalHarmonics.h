#pragma once
#include <array>

#include "engine/base/Math.h"

namespace engine {

// The first nine real spherical harmonics, for a unit vector.
inline std::array<float, 9> HarmonicBasis(const Vector3& n) {
    return {0.282095f,
            0.488603f * n.y,
            0.488603f * n.z,
            0.488603f * n.x,
            1.092548f * n.x * n.y,
            1.092548f * n.y * n.z,
            0.315392f * (3 * n.z * n.z - 1),
            1.092548f * n.x * n.z,
            0.546274f * (n.x * n.x - n.y * n.y)};
}

}  // namespace engine
