#pragma once
// How a target appears.
#include "engine/scene/Ref.h"
#include "engine/scene/Routine.h"

namespace engine {
class Renderer;
}

class TargetsUtils {
public:
    static engine::Routine FadeInTarget(engine::Ref<engine::Renderer> renderer);  // by its "_Alpha"
};
