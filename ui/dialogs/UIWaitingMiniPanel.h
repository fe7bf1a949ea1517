#pragma once
// A small note in a match that the game is waiting for something. Of several pending messages the one with the highest
// priority shows; among equals, the last one.
#include <string>
#include <vector>

#include "ui/UIWindow.h"

namespace engine {
class Text;
}

class UIWaitingMiniPanel : public UIWindow {
public:
    engine::Ref<engine::Text> tfFeedback;
    engine::Ref<engine::SceneObject> loadingIcon;

    void OnShow(const std::string& str, int priority);
    void OnHide(const std::string& str);  // drops that message; the panel closes itself after the last one
    void OnHide() override;               // drops all messages
    void OnBackButtonAction() override {}

    bool HasPriority(int priority) const;  // nothing pending is more important
    std::string GetHighestPriorityMsg() const;
    void ClearMsg(const std::string& str);
    void ClearAllMsg() { messages_.clear(); }

    void OnDisable() override { ClearAllMsg(); }
    void OnFrame() override;

private:
    struct Message {
        std::string text;
        int priority;
    };
    std::vector<Message> messages_;  // in the order in which they came
    float angle_ = 0;
};
