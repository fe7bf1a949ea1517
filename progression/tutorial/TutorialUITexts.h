#pragma once
// The tutorial's words over the menus: a panel that slides in from the upper edge, and out again for the next ones.
#include <optional>
#include <string>

#include "engine/base/Math.h"
#include "engine/scene/Component.h"

namespace engine {
class RectTransform;
class Text;
class UIImage;
}  // namespace engine

class TutorialUITexts : public engine::Component {
public:
    engine::Ref<engine::RectTransform> TextPanel;
    engine::Ref<engine::UIImage> Bg;  // fades with the slide
    engine::Ref<engine::Text> textField;
    float yOut = 0, yIn = 0;
    float animationDuration = 0.3f;  // seconds of game time

    void ShowText(const std::string& text);
    void HideText();

    void OnCreate() override;
    void OnFrame() override;

private:
    void Place();

    bool visible_ = false;                    // on its way in, or in
    std::optional<std::string> pendingText_;  // shows once the panel is out
    float animationTime_ = 0;                 // 0 is out
    engine::Color fullColor_;
};
