#pragma once
// One step of an event's track. The panel drives it.
#include "engine/scene/Component.h"

namespace engine {
class Animator;
class UIImage;
}  // namespace engine

class SpecialEventProgressUI : public engine::Component {
public:
    engine::Ref<engine::Animator> anim;                // "active", "deactive", "next", "activating"
    engine::Ref<engine::UIImage> active, placeholder;  // when it is won, and before; the second is optional
    engine::Ref<engine::SceneObject> activeNormal, activeVip;
};
