#pragma once
// Sounds and music, during a match.
#include "ui/UIWindow.h"

class UIToggleGameObjectSwapper;

class UIOptionsPopupIngame : public UIWindow {
public:
    engine::Ref<UIToggleGameObjectSwapper> audioToggle, musicToggle;  // set by the scene

    void OnEnter();
    void Signal_OnAudioSwitch();
    void Signal_OnMusicSwitch();
    void Signal_BtCloseRelease();
    void Signal_BtUnPauseRelease() { Signal_BtCloseRelease(); }
    void OnBackButtonAction() override { Signal_BtCloseRelease(); }

private:
    void ShowSwitches() const;
    void OnLeft() override;
};
