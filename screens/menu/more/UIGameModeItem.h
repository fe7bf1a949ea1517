#pragma once
// A way to play as an entry of a menu: its name, a line about it, and a badge.

#include "engine/scene/Component.h"

namespace engine {
class Button;
class Text;
}  // namespace engine

class UIGameModeItem : public engine::Component {
public:
    engine::Ref<engine::Text> tfLabel, tfDescr, tfBadge;
    engine::Ref<engine::SceneObject> badge;
    engine::Ref<engine::Button> button;  // of its child "bt"

    void SetInteractable(bool /*value*/) {}  // entries are never grey
    void OnCreate() override;
};
