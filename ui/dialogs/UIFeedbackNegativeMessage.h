#pragma once
// Tells the player that something didn't work. Open it with UIRoot::ShowFeedbackNegativeMessage.
#include <string>

#include "engine/scene/Component.h"

namespace engine {
class Text;
}

class UIFeedbackNegativeMessage : public engine::Component {
public:
    engine::Ref<engine::Text> tfFeedback;

    void Setup(const std::string& text) { feedback_ = text; }  // for the next OnShow
    void OnShow();
    void Signal_OnContinueRelease();
    void OnBackButtonAction() { Signal_OnContinueRelease(); }

private:
    std::string feedback_;
};
