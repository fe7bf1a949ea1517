#include "engine/draw/SceneLook.h"

#include "engine/draw/CubeMap.h"
#include "engine/draw/Material.h"
#include "engine/scene/Type.h"

namespace engine {

static const auto settings = DescribeRecord<RenderSettings>()
    .Field("ambientMode", &RenderSettings::ambientMode)
    .Field("ambientIntensity", &RenderSettings::ambientIntensity)
    .Field("ambientLight", &RenderSettings::ambientLight)
    .Field("ambientSky", &RenderSettings::ambientSky)
    .Field("ambientEquator", &RenderSettings::ambientEquator)
    .Field("ambientGround", &RenderSettings::ambientGround)
    .Field("reflectionMode", &RenderSettings::reflectionMode)
    .Field("customReflection", &RenderSettings::customReflection)
    .Field("reflectionIntensity", &RenderSettings::reflectionIntensity)
    .Field("skybox", &RenderSettings::skybox)
    .Field("fog", &RenderSettings::fog)
    .Field("fogColor", &RenderSettings::fogColor)
    .Field("fogStart", &RenderSettings::fogStart)
    .Field("fogEnd", &RenderSettings::fogEnd)
    .Field("shadowDistance", &RenderSettings::shadowDistance);

static const auto type = Describe<SceneLook>("SceneLook").Field("settings", &SceneLook::settings);

}  // namespace engine
