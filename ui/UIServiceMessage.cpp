#include "ui/UIServiceMessage.h"

#include "engine/scene/Type.h"
#include "engine/ui/Text.h"
#include "ui/UIManager.h"
#include "ui/UIPopup.h"
#include "ui/UISound.h"

DESCRIBE(UIServiceMessage) {
    FIELDS(tfTitle, tfMessage);
    METHODS(OnShow, Signal_OnCloseRelease, OnBackButtonAction);
}

void UIServiceMessage::OnShow(const std::string& title, const std::string& message) {
    tfTitle->SetText(title);
    tfMessage->SetText(message);
    motion_.Enter(*this);
}

void UIServiceMessage::Signal_OnCloseRelease() {
    if (motion_.Leave()) UISound::Click();
}

void UIServiceMessage::OnFrame() {
    if (motion_.HasLeft()) UIManager::Get()->RemovePopupFromStack(Get<UIPopup>());
}
