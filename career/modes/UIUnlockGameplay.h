#pragma once
// Announces a kind of match that is now unlocked, and offers free kicks at once.
#include <string>

#include "ui/UIWindow.h"

namespace engine {
class Text;
}

class UIUnlockGameplay : public UIWindow {
public:
    engine::Ref<engine::Text> tfTitle, tfUnlockedDescr, tfGameplayName, tfPlay;

    using UIWindow::OnShow;
    void OnShow(const std::string& title, const std::string& unlockedDescr, const std::string& gameplayName);
    void Signal_OnPlayRelease();
    void Signal_OnContinueRelease() { Signal_OnCloseRelease(); }
    void OnBackButtonAction() override { Close(); }
};
