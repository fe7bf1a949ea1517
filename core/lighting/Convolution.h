#pragma once
// Light from all around as spherical harmonics: nine coefficients, of the bands 0 to 2, in the order
// 1, y, z, x, xy, yz, 3z² - 1, xz, x² - y².
#include <array>

#include "engine/base/Math.h"

namespace Vosk::IBL {

using Harmonics = std::array<engine::Vector3, 9>;        // red, green and blue of each coefficient
using ShaderHarmonics = std::array<engine::Vector4, 7>;  // Ar, Ag, Ab, Br, Bg, Bb, C

class Convolution {
public:
    // Irradiance for a shader, which multiplies A by (x, y, z, 1), B by (xy, yz, zz, xz), and C by xx - yy.
    static void GetSHCoeffs(const Harmonics& sh, ShaderHarmonics& coeffs);
    static void RotateSH(Harmonics& sh, const engine::Vector3& euler);  // the same light, turned by so many degrees
};

}  // namespace Vosk::IBL
