#pragma once
// Shows a message over everything until the player continues. Open it with UIRoot::ShowFeedbackMessage.
#include <functional>
#include <string>

#include "ui/UIWindow.h"

namespace engine {
class Graphic;
class Text;
}  // namespace engine

class UIFeedbackMessage : public UIWindow {
public:
    engine::Ref<engine::Text> tfTitle, tfMessage;
    engine::Ref<engine::SceneObject> ribbon;  // under the title, which not every message has
    engine::Ref<engine::Graphic> bgImage;

    void Setup(const std::string& title, const std::string& message, std::function<void()> pContinueFun);
    void OnShow(float bgAlpha);  // opacity of the dark background
    void Signal_OnContinueRelease();
    void OnBackButtonAction() override { Signal_OnContinueRelease(); }

private:
    std::function<void()> action_;
};
