#pragma once
// The place of its object's renderer in a baked light map, which shaders read as _LightmapIndex and _LightmapTiling.
#include "engine/base/Math.h"
#include "engine/scene/Component.h"

namespace Vosk::IBL {

class LightmapBakeData : public engine::Component {
public:
    int lightmapIndex = 0;
    engine::Vector4 lightmapScaleOffset{1, 1, 0, 0};

    void Apply(bool forced = false);  // once, unless it is forced

    void OnCreate() override { Apply(); }

private:
    bool applied_ = false;
};

}  // namespace Vosk::IBL
