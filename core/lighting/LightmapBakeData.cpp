#include "core/lighting/LightmapBakeData.h"

#include "engine/draw/Renderer.h"
#include "engine/scene/Type.h"

DESCRIBE(Vosk::IBL::LightmapBakeData) {
    FIELDS(lightmapIndex, lightmapScaleOffset);
}

void Vosk::IBL::LightmapBakeData::Apply(bool forced) {
    auto* renderer = Get<engine::Renderer>();
    if (!renderer || (applied_ && !forced)) return;
    renderer->properties.Set("_LightmapIndex", lightmapIndex);
    renderer->properties.Set("_LightmapTiling", lightmapScaleOffset);
    applied_ = true;
}
