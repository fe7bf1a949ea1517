#pragma once
// A popup with a title, a text and a button that closes it.
#include <string>

#include "engine/scene/Component.h"
#include "ui/PopupMotion.h"

namespace engine {
class Text;
}

class UIServiceMessage : public engine::Component {
public:
    engine::Ref<engine::Text> tfTitle, tfMessage;

    void OnShow(const std::string& title, const std::string& message);
    void Signal_OnCloseRelease();
    void OnBackButtonAction() { Signal_OnCloseRelease(); }

    void OnEnable() override { motion_.Enter(*this); }
    void OnFrame() override;

private:
    PopupMotion motion_;
};
