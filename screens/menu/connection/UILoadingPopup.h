#pragma once
// Covers a wait for the server, or says what went wrong. Its button leaves the queue for a match.
#include <string>

#include "engine/base/Math.h"
#include "engine/scene/Component.h"

namespace engine {
class Text;
}

class UILoadingPopup : public engine::Component {
public:
    engine::Ref<engine::Text> tfLoadingTitle, tfLoadingDescription, tfErrorText;
    engine::Ref<engine::SceneObject> errorGroup, loadingIcon, closeButton;

    void OnShow();
    void SetLoadingTitleVisibility(bool visible);  // also shows or hides the icon
    void SetLoadingDescritpionText(const std::string& text);
    void SetErrorText(const std::string& text, engine::Color textColor, bool loadingVisible);
    void Signal_BtCloseConnectionRelease();
    void OnBackButtonAction() { Signal_BtCloseConnectionRelease(); }

    void OnFrame() override;
};
