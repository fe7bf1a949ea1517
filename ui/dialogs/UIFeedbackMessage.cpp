#include "ui/dialogs/UIFeedbackMessage.h"

#include <utility>

#include "engine/scene/Type.h"
#include "engine/ui/Text.h"

DESCRIBE(UIFeedbackMessage, UIWindow) {
    FIELDS(tfTitle, tfMessage, ribbon, bgImage);
    METHODS(OnShow, Signal_OnContinueRelease);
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
    Enter();
}

void UIFeedbackMessage::Signal_OnContinueRelease() {
    if (!Press(Gate::None)) return;
    Close();
    if (action_) std::exchange(action_, nullptr)();
}
