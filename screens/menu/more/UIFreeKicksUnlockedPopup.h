#pragma once
// Tells the new player that free kicks are unlocked, and leads into the lesson in goal. In that step of the tutorial,
// it can't be closed without starting the lesson.

#include "ui/UIWindow.h"

namespace engine {
class Button;
}

class UIFreeKicksUnlockedPopup : public UIWindow {
public:
    engine::Ref<engine::Button> btCloseButton;

    void OnEnter();
    void Signal_BtKeepPlayingRelease();
    void Signal_BtQuitRelease();
    void OnBackButtonAction() override { Signal_BtQuitRelease(); }
    void ApplyUnlockTutorialInputLock(bool active);

private:
    void ClosePopupInternal();
    void OnLeft() override;

    bool startTutorial_ = false;  // once the popup has closed
};
