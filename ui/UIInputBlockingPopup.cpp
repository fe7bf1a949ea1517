#include "ui/UIInputBlockingPopup.h"

#include "engine/scene/Type.h"
#include "services/VazizoNewsfeed.h"
#include "ui/UIManager.h"

static const auto type = engine::Describe<UIInputBlockingPopup>("UIInputBlockingPopup")
                             .Method("Signal_OnClosePopup", &UIInputBlockingPopup::Signal_OnClosePopup);

void UIInputBlockingPopup::Signal_OnClosePopup() {
    if (VazizoNewsfeed* news = VazizoNewsfeed::Instance()) news->DismissBoard();
    UIManager::Get()->PopPopup();
}
