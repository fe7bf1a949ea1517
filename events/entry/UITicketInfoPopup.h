#pragma once
// Explains what an event's tickets are for, and where they come from.
#include "ui/UIWindow.h"

class UITicketInfoPopup : public UIWindow {
public:
    void OnEnter();
    void Signal_BtQuitRelease();
    void OnBackButtonAction() override { Signal_BtQuitRelease(); }
};
