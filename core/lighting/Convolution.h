#pragma once
// Light from all around as spherical harmonics: nine coefficients, of the bands 0 to 2, in the order
// 1, y, z, x, xy, yz, 3z² - 1, xz, x² - y².
#include <array>
#include <memory>

#include "engine/base/Math.h"

namespace engine {
class CubeMap;
class Light;
}  // namespace engine

namespace Vosk::IBL {

using Harmonics = std::array<engine::Vector3, 9>;        // red, green and blue of each coefficient
using ShaderHarmonics = std::array<engine::Vector4, 7>;  // Ar, Ag, Ab, Br, Bg, Bb, C

using ColorHarmonics = std::array<engine::Color, 9>;  // the same with alpha, for ProjectOntoSH

class Environment;

class Convolution {
public:
    static int EnvMapSize() { return irrMapSize_; }  // edge length of an irradiance map's faces, in pixels
    static void SetEnvMapSize(int size) { irrMapSize_ = engine::Clamp(size, 16, 128); }

    // Adds light of that colour from the direction n, with a weight for each band.
    static void ProjectOntoSH(ColorHarmonics& sh, const engine::Vector3& n, const engine::Color& color, float A0,
                              float A1, float A2);
    static ColorHarmonics ConvoluteSH(const Environment& cubemap);  // its irradiance
    static engine::Color SampleSH(const ColorHarmonics& sh, const engine::Vector3& n);
    // The irradiance map, in linear colours. Its first mipmap is half as bright, and without `dirLight`.
    static std::shared_ptr<engine::CubeMap> Cosine(const Environment& cubemap, const engine::Light* dirLight);

    // Irradiance for a shader, which multiplies A by (x, y, z, 1), B by (xy, yz, zz, xz), and C by xx - yy.
    static void GetSHCoeffs(const Harmonics& sh, ShaderHarmonics& coeffs);
    static void RotateSH(Harmonics& sh, const engine::Vector3& euler);  // rotates the light; degrees

private:
    static inline int irrMapSize_ = 32;
};

}  // namespace Vosk::IBL
