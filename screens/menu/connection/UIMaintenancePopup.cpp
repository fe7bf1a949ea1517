#include "screens/menu/connection/UIMaintenancePopup.h"

//INC Type UISound

DESCRIBE(UIMaintenancePopup, UIWindow) {
    METHODS(OnEnter, Signal_BtQuitRelease);
}

void UIMaintenancePopup::Signal_BtQuitRelease() {
    UISound::Click();
    ClosePopupInternal();
}

void UIMaintenancePopup::ClosePopupInternal() {
    if (Close()) UISound::Panel();
}
