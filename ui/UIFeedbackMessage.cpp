#include "ui/UIFeedbackMessage.h"

#include <utility>

#include "engine/scene/Type.h"
#include "engine/ui/Text.h"
#include "ui/UIRoot.h"
#include "ui/UISound.h"

DESCRIBE(UIFeedbackMessage) {
    FIELDS(tfTitle, tfMessage, ribbon, bgImage);
    METHODS(OnShow, Signal_OnContinueRelease, OnBackButtonAction);
}

void UIFeedbackMessage::Setup(const std::string& title, const std::string& message,
                              std::function<void()> pContinueFun) {
    tfTitle->SetText(title);
    ribbon->SetActive(!title.empty());
    tfMessage->SetText(message);
    action_ = std::move(pContinueFun);
}

void UIFeedbackMessage::OnShow(float bgAlpha) {
    bgImage->SetAlpha(bgAlpha);
    motion_.Enter(*this);
}

void UIFeedbackMessage::Signal_OnContinueRelease() {
    if (!motion_.Leave()) return;
    UISound::Click();
    if (action_) std::exchange(action_, nullptr)();
}

void UIFeedbackMessage::OnFrame() {
    if (motion_.HasLeft()) UIRoot::Instance()->RemoveFeedbackMessage();
}
