#pragma once
// The pause menu: continue, options, or leave. The match goes on behind it.
#include "ui/UIWindow.h"

namespace engine {
class Text;
}

class UIPausePopup : public UIWindow {
public:
    engine::Ref<engine::Text> tfQuit;  // set by the scene

    void OnEnter();
    void Signal_BtContinueRelease() { Choose(Choice::Continue); }
    void Signal_BtUnPauseRelease() { Choose(Choice::Continue); }
    void Signal_BtOptionsRelease() { Choose(Choice::Options); }
    void Signal_BtQuitRelease();
    void OnBackButtonAction() override { Signal_BtContinueRelease(); }
    void RemovePopup() { Close(); }  // without resuming the match's time

    void OnFrame() override;

private:
    enum class Choice { Continue, Options, Quit, EndMatch };
    void Choose(Choice choice);
    void OnLeft() override;

    Choice choice_ = Choice::Continue;
};
