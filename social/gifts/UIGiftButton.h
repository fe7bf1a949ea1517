#pragma once
// A button that leads to the gifts, with a badge that counts the inbox.
#include "engine/scene/Component.h"

namespace engine {
class Button;
class Text;
}  // namespace engine

class UIGiftButton : public engine::Component {
public:
    engine::Ref<engine::SceneObject> badgeGo;
    engine::Ref<engine::Text> tfBadgeLabel;
    engine::Ref<engine::Button> button;

    void Setup();  // whenever the count may have changed
    void Signal_GiftingClick();

private:
    int prevValue_ = -1;
};
