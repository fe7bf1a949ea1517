#pragma once
// How the sky lights the scene: ambient colours and reflections.
#include <memory>

#include "engine/base/Math.h"

namespace engine {

class CubeMap;

struct SkyColors {
    Color up, horizon, ground;

    static SkyColors Current();                           // from the skybox material, else from the trilight settings
    static const std::shared_ptr<CubeMap>& Reflection();  // what shiny things mirror
};

}  // namespace engine
