#pragma once
// Asks whether the player really gives up the match.
#include "ui/UIWindow.h"

namespace engine {
class Text;
}

class UIQuitConfirmPopup : public UIWindow {
public:
    engine::Ref<engine::Text> tfDescr, tfQuit;  // set by the scene

    void OnEnter();
    void Signal_BtQuitRelease() { Answer(true); }
    void Signal_BtKeepPlayingRelease() { Answer(false); }
    void Signal_BtUnPauseRelease() { Answer(false); }
    void OnBackButtonAction() override { Answer(false); }

private:
    void Answer(bool quit);
    void OnLeft() override;

    bool quit_ = false;
};
