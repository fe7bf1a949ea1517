#pragma once
// Settings that all cameras share: ambient light, fog and sky. To restore a look later, keep a copy.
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

// Ambient light by direction, as spherical harmonics: nine coefficients for each of red, green and blue.
struct LightProbe {
    Vector3 coefficients[9];
    Color Toward(const Vector3& direction) const;
    bool operator==(const LightProbe&) const = default;
};

struct RenderSettings {
    AmbientMode ambientMode = AmbientMode::Flat;
    float ambientIntensity = 1;                     // for Skybox and Custom; the other modes have it in their colours
    Color ambientLight = {0.45f, 0.47f, 0.52f, 1};  // Flat
    Color ambientSky = {0.55f, 0.62f, 0.75f, 1}, ambientEquator = {0.45f, 0.47f, 0.5f, 1},
          ambientGround = {0.3f, 0.32f, 0.28f, 1};  // Trilight, and Skybox if the sky's material has no colours
    LightProbe ambientProbe;                        // Custom

    ReflectionMode reflectionMode = ReflectionMode::Skybox;
    std::shared_ptr<CubeMap> customReflection;
    float reflectionIntensity = 1;
    std::shared_ptr<Material> skybox;  // drawn behind everything by cameras with CameraClear::Skybox

    bool fog = false;  // linear, from fogStart to fogEnd
    Color fogColor = {0.5f, 0.5f, 0.5f, 1};
    float fogStart = 0, fogEnd = 300;

    float shadowDistance = 40;  // from the camera

    static RenderSettings& Current();
};

}  // namespace engine
