#include "core/lighting/IBLSettings.h"

#include "engine/draw/lighting/CubeMap.h"
#include "engine/draw/Shader.h"
#include "engine/scene/Type.h"

DESCRIBE(Vosk::IBL::IBLSettings) {
    FIELDS(exposure, lmExposure, gamma, applyOnEnable, bdrfLUT, irrMap, envMap);
    METHODS(Apply);
}

namespace Vosk::IBL {

void IBLSettings::Apply() {
    *current = this;
    engine::PropertyTable& globals = engine::Shader::Globals();
    globals.Set("_IrrMap", irrMap);
    globals.Set("_EnvMap", envMap);
    globals.Set("_BRDFLUT", bdrfLUT);
}

void IBLSettings::OnEnable() {
    if (applyOnEnable) Apply();
}

void IBLSettings::OnFrame() {
    engine::PropertyTable& globals = engine::Shader::Globals();
    globals.Set("_IBLExposure", exposure);
    globals.Set("_IBLLMExposure", lmExposure);
    globals.Set("_IBLOoGamma", 1 / gamma);
}

}  // namespace Vosk::IBL
