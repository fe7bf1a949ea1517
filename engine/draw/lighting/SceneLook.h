#pragma once
// The light, fog and sky of a scene, set when this component is created. Other code may change them later.
#include "engine/draw/lighting/RenderSettings.h"
#include "engine/scene/Component.h"

namespace engine {

class SceneLook : public Component {
public:
    RenderSettings settings;
    void OnCreate() override { RenderSettings::Current() = settings; }
};

}  // namespace engine
