#pragma once
// The button to the shop, with the number of bags that wait there.
#include "engine/scene/Component.h"

namespace engine {
class Button;
class Text;
}  // namespace engine

class UIShopButton : public engine::Component {
public:
    // Set by the scene
    bool BadgeEnabled = true;
    engine::Ref<engine::Text> tfLabel, tfBadgeLabel;
    engine::Ref<engine::Button> button;
    engine::Ref<engine::SceneObject> badgeGo;

    void Setup();
};
