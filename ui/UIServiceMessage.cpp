#include "ui/UIServiceMessage.h"

#include "engine/scene/Type.h"
#include "engine/ui/Text.h"
#include "ui/UIManager.h"
#include "ui/UIPopup.h"
#include "ui/UISound.h"

static const auto type = engine::Describe<UIServiceMessage>("UIServiceMessage")
                             .Field("tfTitle", &UIServiceMessage::tfTitle)
                             .Field("tfMessage", &UIServiceMessage::tfMessage)
                             .Method("OnShow", &UIServiceMessage::OnShow)
                             .Method("Signal_OnCloseRelease", &UIServiceMessage::Signal_OnCloseRelease)
                             .Method("OnBackButtonAction", &UIServiceMessage::OnBackButtonAction);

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
