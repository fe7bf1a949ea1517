#pragma once
// Bakes the two halves of specular light by the split sum: a blurred environment, and a table of the BRDF.
#include <memory>

#include "engine/base/Math.h"

namespace engine {
class CubeMap;
class Texture;
}  // namespace engine

namespace Vosk::IBL {

class Environment;

class Preprocessing {
public:
    static constexpr int kMipLevels = 7, kLUTSize = 128;

    static int EnvMapSize() { return envMapSize_; }
    static void SetEnvMapSize(int size) { envMapSize_ = engine::Clamp(size, 128, 1024); }
    static int NumSamples() { return numSamples_; }
    static void SetNumSamples(int count) { numSamples_ = engine::Clamp(count, 8, 1024); }

    static engine::Color Prefilter(const Environment& cubemap, float roughness, const engine::Vector3& r);
    static std::shared_ptr<engine::CubeMap> CreateEnvMap(const Environment& cubemap);  // rougher with each mipmap

    static float G_Smith(float roughness, float NoV, float NoL);
    static engine::Color IntegrateBRDF(float roughness, float NoV);  // red: the scale of F0; green: the bias
    static std::shared_ptr<engine::Texture> CreateBRDF();            // NoV along u, roughness along v

private:
    static inline int envMapSize_ = 256, numSamples_ = 32;
};

}  // namespace Vosk::IBL
