#pragma once
// A line of text over everything, which appears and disappears by itself. Toasts show one after the other.
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Math.h"
#include "engine/scene/Component.h"

namespace engine {
class Text;
}  // namespace engine

class UIToastItem : public engine::Component {
public:
    static constexpr const char* HIDE_ANIM = "Hide@ToastItem";
    static constexpr const char* SHOW_ANIM = "Show@ToastItem";
    static constexpr const char* SHOWSLOW_ANIM = "ShowSlow@ToastItem";

    engine::Ref<engine::Text> textShower;
    bool autoDisable = true;              // its object is off while nothing waits
    int stringLenthForLongDuration = 60;  // texts with at least this many letters stay longer

    // Without an id, or with one that is already waiting, nothing happens. No text: the translation of the id.
    void ShowToast(const std::string& id, const std::string& text);
    void ShowToast(const std::string& id, const engine::Color& color, const std::string& text);
    void ShowToast(const std::string& id, const engine::Color& color, const engine::Color& outlineColor,
                   const std::string& text);
    bool HasScheduledToast(std::string_view id) const;

    void OnDisable() override;  // drops whatever waits
    void OnFrame() override;

private:
    struct ToastData {
        std::string id, text;
        engine::Color color;
        bool useOutline = false;
        engine::Color outlineColor;
    };
    void Add(ToastData toast);
    void Show(const ToastData& toast);

    std::vector<ToastData> queue_;  // the first one shows, or is next
    bool isShowing_ = false;
};
