#pragma once
// How a special event looks.
#include <memory>

#include "engine/base/Math.h"
#include "engine/scene/Ref.h"

namespace engine {
class SceneObject;
class Sprite;
}  // namespace engine

struct SpecialEventDataSO {
    std::shared_ptr<const engine::Sprite> Logo;
    engine::Color LogoBgColor;
    engine::Ref<engine::SceneObject> eventUIEffect;  // a template with particles, or none
};
