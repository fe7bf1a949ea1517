#include "core/lighting/Preprocessing.h"

#include "core/lighting/CubemapSampling.h"
#include "core/lighting/ImportanceSample.h"
#include "engine/draw/lighting/CubeMap.h"

namespace Vosk::IBL {

using engine::Clamp01;
using engine::Color;
using engine::Vector3;

Color Preprocessing::Prefilter(const Environment& cubemap, float roughness, const Vector3& r) {
    Color sum = Color::Clear();
    float weights = 0;
    ImportanceSample::HammersleySample sample(numSamples_);
    do {
        const Vector3 half = ImportanceSample::Next(sample, roughness, r), light = half * (2 * Dot(r, half)) - r;
        const float NoL = Dot(r, light);
        if (NoL <= 0) continue;
        const auto [u, v, face] = CubemapSampling::GetCoords(light);
        sum = sum + ToLinear(CubemapSampling::BilinearSample(cubemap, face, u, v)) * Color{0.5f, 0.5f, 0.5f, 1} * NoL;
        weights += NoL;
    } while (sample.Next());
    return sum * (1 / weights);
}

std::shared_ptr<engine::CubeMap> Preprocessing::CreateEnvMap(const Environment& cubemap) {
    auto facesOf = [&](int level) {
        const float roughness = static_cast<float>(level) / kMipLevels;
        return CubemapSampling::Paint(envMapSize_ >> level,
                                      [&](const Vector3& r) { return Prefilter(cubemap, roughness, r); });
    };
    auto map = std::make_shared<engine::CubeMap>("", facesOf(0));
    for (int level = 1; level <= kMipLevels; ++level) map->AddMipmap(facesOf(level));
    return map;
}

float Preprocessing::G_Smith(float roughness, float NoV, float NoL) {
    const float k = roughness * roughness / 2;
    return NoV / (k + (1 - k) * NoV) * NoL / (k + (1 - k) * NoL);
}

Color Preprocessing::IntegrateBRDF(float roughness, float NoV) {
    constexpr int kSamples = 128;
    const Vector3 view{std::sqrt(1 - NoV * NoV), 0, NoV};
    Color sum = Color::Clear();
    ImportanceSample::HammersleySample sample(kSamples);
    do {
        const Vector3 half = ImportanceSample::Next(sample, roughness, Vector3::Forward());
        const float VoH = Dot(view, half), NoL = Clamp01(2 * VoH * half.z - NoV);
        if (NoL <= 0) continue;
        const float visible = G_Smith(roughness, NoV, NoL) * Clamp01(VoH) / (Clamp01(half.z) * NoV);
        const float fresnel = std::pow(1 - Clamp01(VoH), 5.0f);
        sum.r += (1 - fresnel) * visible;
        sum.g += fresnel * visible;
    } while (sample.Next());
    return sum * (1.0f / kSamples);
}

std::shared_ptr<engine::Texture> Preprocessing::CreateBRDF() {
    auto share = [](int texel) { return static_cast<float>(texel + 1) / kLUTSize; };
    engine::Image table(kLUTSize, kLUTSize);
    for (int y = 0; y < kLUTSize; ++y)
        for (int x = 0; x < kLUTSize; ++x) table.Set(x, y, IntegrateBRDF(share(y), share(x)).WithAlpha(1));
    table.TurnOver();  // texture coordinates start at the bottom
    return std::make_shared<engine::Texture>(std::move(table));
}

}  // namespace Vosk::IBL
