#pragma once
// A popup with a title, a text and a button that closes it.
#include <string>

#include "ui/UIWindow.h"

namespace engine {
class Text;
}

class UIServiceMessage : public UIWindow {
public:
    engine::Ref<engine::Text> tfTitle, tfMessage;

    void OnShow(const std::string& title, const std::string& message);

    void OnEnable() override { Enter(); }
};
