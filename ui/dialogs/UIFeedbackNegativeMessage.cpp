#include "ui/dialogs/UIFeedbackNegativeMessage.h"

#include "engine/scene/Type.h"
#include "engine/ui/Text.h"
#include "ui/UIRoot.h"
#include "ui/UISound.h"

using Message = UIFeedbackNegativeMessage;
DESCRIBE_AS("UIFeedbackNegativeMessage", Message) {
    FIELDS(tfFeedback);
    METHODS(OnShow, Signal_OnContinueRelease, OnBackButtonAction);
}

void UIFeedbackNegativeMessage::OnShow() {
    tfFeedback->SetText(feedback_);
}

void UIFeedbackNegativeMessage::Signal_OnContinueRelease() {
    UISound::Click();
    UIRoot::Instance()->RemoveFeedbackNegativeMessage();
}
