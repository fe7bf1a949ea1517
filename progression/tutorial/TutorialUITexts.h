#pragma once
// The tutorial's words over the menus: a panel that slides in from the upper edge, and out again before the next text.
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

    bool visible_ = false;                    // sliding in, or in place
    std::optional<std::string> pendingText_;  // shown when the panel has slid out
    float animationTime_ = 0;                 // 0: the panel has slid out
    engine::Color fullColor_;
};
