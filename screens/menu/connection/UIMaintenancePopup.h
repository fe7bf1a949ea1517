#pragma once
#include "ui/UIWindow.h"

// Says that the service is under maintenance.
class UIMaintenancePopup : public UIWindow {
public:
    void OnEnter() { Enter(); }
    void Signal_BtQuitRelease();
    void OnBackButtonAction() override { Signal_BtQuitRelease(); }
    void ClosePopupInternal();
};
