#include "engine/draw/lighting/SceneLook.h"

#include "engine/draw/lighting/CubeMap.h"
#include "engine/draw/Material.h"
#include "engine/scene/Type.h"

namespace engine {

DESCRIBE_RECORD(RenderSettings) {
    FIELDS(ambientMode, ambientIntensity, ambientLight, ambientSky, ambientEquator, ambientGround, reflectionMode,
           customReflection, reflectionIntensity, skybox, fog, fogColor, fogStart, fogEnd, shadowDistance);
}

DESCRIBE(SceneLook) {
    FIELDS(settings);
}

}  // namespace engine
