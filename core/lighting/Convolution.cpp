#include "core/lighting/Convolution.h"

#include "core/lighting/CubemapSampling.h"
#include "engine/draw/lighting/CubeMap.h"
#include "engine/draw/lighting/Light.h"
#include "engine/draw/SphericalHarmonics.h"
#include "engine/scene/SceneObject.h"

namespace Vosk::IBL {

using engine::Color;
using engine::Vector3;

// The bands' weights in the convolution with a clamped cosine.
static constexpr float kCosineKernel0 = engine::kPi, kCosineKernel1 = 2 * engine::kPi / 3,
                       kCosineKernel2 = engine::kPi / 4;
static constexpr float kDirLightNorm = 17 / (16 * engine::kPi);

void Convolution::ProjectOntoSH(ColorHarmonics& sh, const Vector3& n, const Color& color, float A0, float A1,
                                float A2) {
    const std::array<float, 9> basis = HarmonicBasis(n);
    for (int i = 0; i < 9; ++i) sh[i] = sh[i] + color * (basis[i] * (i == 0 ? A0 : i < 4 ? A1 : A2));
}

Color Convolution::SampleSH(const ColorHarmonics& sh, const Vector3& n) {
    const std::array<float, 9> basis = HarmonicBasis(n);
    Color sum = Color::Clear();
    for (int i = 0; i < 9; ++i) sum = sum + sh[i] * basis[i];
    return sum.WithAlpha(1);
}

ColorHarmonics Convolution::ConvoluteSH(const Environment& cubemap) {
    ColorHarmonics sh;
    sh.fill(Color::Clear());
    const int size = cubemap.FaceSize();
    float weights = 0;
    for (int face = 0; face < 6; ++face) {
        for (int i = 0; i < size * size; ++i) {
            const int x = i % size, y = i / size;
            const engine::Vector2 uv =
                engine::Vector2(static_cast<float>(x), static_cast<float>(y)) / static_cast<float>(size);
            const float weight =
                4 / std::pow(1 + (uv * 2 - engine::Vector2(1, 1)).SqrLength(), 1.5f);  // its solid angle
            ProjectOntoSH(sh, CubemapSampling::GetDirection(face, x, y, size).Normalized(),
                          ToLinear(CubemapSampling::BilinearSample(cubemap, face, uv.x, uv.y)) * weight, kCosineKernel0,
                          kCosineKernel1, kCosineKernel2);
            weights += weight;
        }
    }
    if (weights > 0)
        for (Color& coefficient : sh) coefficient = coefficient * (2 / weights);
    return sh;
}

std::shared_ptr<engine::CubeMap> Convolution::Cosine(const Environment& cubemap, const engine::Light* dirLight) {
    const ColorHarmonics ambient = ConvoluteSH(cubemap);
    ColorHarmonics lit = ambient;
    if (dirLight)
        ProjectOntoSH(lit, -dirLight->Owner().Forward(), ToLinear(dirLight->color * dirLight->intensity).WithAlpha(1),
                      kCosineKernel0 * kDirLightNorm, kCosineKernel1 * kDirLightNorm, kCosineKernel2 * kDirLightNorm);
    auto map = std::make_shared<engine::CubeMap>(
        "", CubemapSampling::Paint(irrMapSize_, [&](const Vector3& n) { return SampleSH(lit, n); }));
    map->AddMipmap(
        CubemapSampling::Paint(irrMapSize_ / 2, [&](const Vector3& n) { return SampleSH(ambient, n) * 0.5f; }));
    map->SetFilter(engine::Texture::Filter::Linear);
    return map;
}

static constexpr float Vector3::* kChannels[] = {&Vector3::x, &Vector3::y, &Vector3::z};

void Convolution::GetSHCoeffs(const Harmonics& sh, ShaderHarmonics& coeffs) {
    for (int i = 0; i < 3; ++i) {
        auto l = [&](int index) { return sh[index].*kChannels[i]; };
        coeffs[i] = {l(3) * 0.325735f, l(1) * 0.325735f, l(2) * 0.325735f, l(0) * 0.2820948f - l(6) * 0.0788479f};
        coeffs[3 + i] = {l(4) * 0.2731371f, l(5) * 0.2731371f, l(6) * 0.2365437f, l(7) * 0.2731371f};
    }
    const Vector3 last = sh[8] * 0.1365686f;
    coeffs[6] = {last.x, last.y, last.z, 1};
}

// Band 1 is a vector. Band 2 is a quadratic form: its matrix is evaluated along the axes that the rotation turns into
// x, y and z.
void Convolution::RotateSH(Harmonics& sh, const Vector3& euler) {
    constexpr float kMixed = 1.092548f / 2, kZZ = 0.315392f, kXXYY = 0.546274f;
    const engine::Quaternion turn = engine::Quaternion::Euler(euler), back = turn.Inverse();
    const Vector3 x = back * Vector3::Right(), y = back * Vector3::Up(), z = back * Vector3::Forward();
    for (float Vector3::* channel : kChannels) {
        auto l = [&](int index) -> float& { return sh[index].*channel; };
        const Vector3 linear = turn * Vector3{l(3), l(1), l(2)};
        const Vector3 rowX{kXXYY * l(8) - kZZ * l(6), kMixed * l(4), kMixed * l(7)};
        const Vector3 rowY{kMixed * l(4), -kXXYY * l(8) - kZZ * l(6), kMixed * l(5)};
        const Vector3 rowZ{kMixed * l(7), kMixed * l(5), 2 * kZZ * l(6)};
        auto form = [&](const Vector3& a, const Vector3& b) {
            return Dot(a, {Dot(rowX, b), Dot(rowY, b), Dot(rowZ, b)});
        };
        l(1) = linear.y;
        l(2) = linear.z;
        l(3) = linear.x;
        l(4) = form(x, y) / kMixed;
        l(5) = form(y, z) / kMixed;
        l(6) = form(z, z) / (2 * kZZ);
        l(7) = form(x, z) / kMixed;
        l(8) = (form(x, x) - form(y, y)) / (2 * kXXYY);
    }
}

}  // namespace Vosk::IBL
