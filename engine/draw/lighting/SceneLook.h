#pragma once
// The light, fog and sky that a scene comes with: they hold from when this is created until something else sets them.
#include "engine/draw/lighting/RenderSettings.h"
#include "engine/scene/Component.h"

namespace engine {

class SceneLook : public Component {
public:
    RenderSettings settings;
    void OnCreate() override { RenderSettings::Current() = settings; }
};

}  // namespace engine
