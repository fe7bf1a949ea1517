#include "ui/dialogs/UIInputBlockingPopup.h"

#include "engine/scene/Type.h"
#include "services/platform/VazizoNewsfeed.h"
#include "ui/UIManager.h"

DESCRIBE(UIInputBlockingPopup) {
    METHODS(Signal_OnClosePopup);
}

void UIInputBlockingPopup::Signal_OnClosePopup() {
    if (VazizoNewsfeed* news = VazizoNewsfeed::Instance()) news->DismissBoard();
    UIManager::Get()->PopPopup();
}
