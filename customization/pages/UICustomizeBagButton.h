#pragma once
// Leads from the customize page to the shop's bags, and shows how many bags the player owns.
#include "engine/scene/Component.h"

namespace engine {
class Button;
class Text;
class UIImage;
}  // namespace engine

class UICustomizeBagButton : public engine::Component {
public:
    engine::Ref<engine::UIImage> icon;
    engine::Ref<engine::Text> tfMore, tfBadgeLabel;
    engine::Ref<engine::SceneObject> badgeGo, raysRoot;
    engine::Ref<engine::Button> button;

    void Setup();
    void SetInteractable(bool value);
    void UpdateStatus() {}
    void Signal_OnPressed();

    void OnEnable() override { Setup(); }
};
