#pragma once
// The player's marker on the map: his picture and his level.
#include "engine/scene/Component.h"

namespace engine {
class ClipPlayer;
class Text;
class UIImage;
}  // namespace engine

class UIPlayerLabel : public engine::Component {
public:
    engine::Ref<engine::UIImage> avatarImage;
    engine::Ref<engine::SceneObject> loadingAvatar;
    engine::Ref<engine::ClipPlayer> anim;
    engine::Ref<engine::Text> tfLevel;

    void FillData();
    void SetAnimEnabled(bool value);

    void OnFrame() override;
};
