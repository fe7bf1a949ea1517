#pragma once
// One picture of the avatar picker.
#include "engine/scene/Component.h"

class UIAvatarSelectPanel;
namespace engine {
class UIImage;
}

class AvatarSelectCell : public engine::Component {
public:
    int index = 0;  // index in PlayerAvatars
    engine::Ref<engine::UIImage> background, face;

    void Bind(UIAvatarSelectPanel* panel);
    void SetSelected(bool selected);

private:
    void Choose();

    engine::Ref<UIAvatarSelectPanel> panel_;
};
