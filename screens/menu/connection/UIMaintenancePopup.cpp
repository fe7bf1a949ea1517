#include "screens/menu/connection/UIMaintenancePopup.h"

#include "engine/scene/Type.h"
#include "ui/UISound.h"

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
