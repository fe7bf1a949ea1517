#pragma once
// A text that slides in from the side. Another text waits until the first is out of view.
#include <optional>
#include <string>

#include "engine/base/Math.h"
#include "engine/scene/Component.h"

namespace engine {
class Text;
}

class SimpleNotificationArea : public engine::Component {
public:
    engine::Vector2 outPositionOffset;     // from its normal position to where it is hidden
    float EnterExitAnimationDuration = 0;  // seconds

    void Show(const std::string& text);
    void Hide();
    void Reset();  // out and hidden at once

    void OnFrame() override;

private:
    void Initialize();
    void Place(float progress);

    engine::Ref<engine::Text> textField_;  // the first below it
    engine::Vector2 basePosition_;
    float progress_ = 0;  // 0 out, 1 in
    bool visible_ = false;
    std::optional<std::string> pendingText_;
};
