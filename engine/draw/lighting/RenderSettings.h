#pragma once
// What all cameras share: the light that comes from everywhere, fog, and the sky. Plain values: keep a copy to bring a
// look back.
#include <memory>

#include "engine/base/EnumNames.h"
#include "engine/base/Math.h"

namespace engine {

class CubeMap;
class Material;

enum class AmbientMode { Skybox = 0, Trilight = 1, Flat = 3, Custom = 4 };
template <>
struct EnumNames<AmbientMode> {
    static constexpr EnumName<AmbientMode> names[] = {{"Skybox", AmbientMode::Skybox},
                                                      {"Trilight", AmbientMode::Trilight},
                                                      {"Flat", AmbientMode::Flat},
                                                      {"Custom", AmbientMode::Custom}};
};

enum class ReflectionMode { Skybox, Custom };
template <>
struct EnumNames<ReflectionMode> {
    static constexpr EnumName<ReflectionMode> names[] = {{"Skybox", ReflectionMode::Skybox},
                                                         {"Custom", ReflectionMode::Custom}};
};

// Light from all directions as nine coefficients for each of red, green and blue, in the usual real basis.
struct LightProbe {
    Vector3 coefficients[9];
    Color Toward(const Vector3& direction) const;
    bool operator==(const LightProbe&) const = default;
};

struct RenderSettings {
    AmbientMode ambientMode = AmbientMode::Flat;
    float ambientIntensity = 1;  // of the modes Skybox and Custom; the others say it with their colours
    Color ambientLight = {0.45f, 0.47f, 0.52f, 1};  // Flat
    Color ambientSky = {0.55f, 0.62f, 0.75f, 1}, ambientEquator = {0.45f, 0.47f, 0.5f, 1},
          ambientGround = {0.3f, 0.32f, 0.28f, 1};  // Trilight, and what Skybox finds in a sky without colours
    LightProbe ambientProbe;                        // Custom

    ReflectionMode reflectionMode = ReflectionMode::Skybox;
    std::shared_ptr<CubeMap> customReflection;
    float reflectionIntensity = 1;
    std::shared_ptr<Material> skybox;  // drawn behind everything by cameras that clear to the sky

    bool fog = false;  // grows evenly from its start to its end
    Color fogColor = {0.5f, 0.5f, 0.5f, 1};
    float fogStart = 0, fogEnd = 300;

    float shadowDistance = 40;  // from the camera

    static RenderSettings& Current();
};

}  // namespace engine
