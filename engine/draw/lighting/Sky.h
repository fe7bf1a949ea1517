#pragma once
// What the sky of the scene means for the things below it.
#include <memory>

#include "engine/base/Math.h"

namespace engine {

class CubeMap;

struct SkyColors {
    Color up, horizon, ground;

    static SkyColors Current();                           // of the sky's material; else of the trilight settings
    static const std::shared_ptr<CubeMap>& Reflection();  // what shiny things mirror
};

}  // namespace engine
