#pragma once
// A phrase or an emoticon in the chat's menu.
#include "engine/scene/Component.h"

namespace engine {
class Text;
}

class UIChatBaloon : public engine::Component {
public:
    int ChatID = -1;                        // one of ChatManager::ChatIDs
    engine::Ref<engine::Text> BalloonText;  // emoticons have none

    void SetText();
    void OnBalloonClick();

    void OnEnable() override { SetText(); }
};
