#pragma once
// The menu of a match, which goes on below it: continue, options, or leave.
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
    void RemovePopup() { Close(); }  // leaves the match's stopwatch as it is

    void OnFrame() override;

private:
    enum class Choice { Continue, Options, Quit, EndMatch };
    void Choose(Choice choice);
    void OnLeft() override;

    Choice choice_ = Choice::Continue;
};
