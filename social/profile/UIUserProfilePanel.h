#pragma once
#include "engine/scene/Component.h"

class UIUserDataContent;

// The player's own profile.
class UIUserProfilePanel : public engine::Component {
public:
    engine::Ref<UIUserDataContent> userDataContent;
    engine::Ref<engine::SceneObject> AchiGoogleButton;
};
