#include "ui/UIFeedbackNegativeMessage.h"

#include "engine/scene/Type.h"
#include "engine/ui/Text.h"
#include "ui/UIRoot.h"
#include "ui/UISound.h"

using Message = UIFeedbackNegativeMessage;
DESCRIBE_AS("UIFeedbackNegativeMessage", Message) {
    FIELDS(tfFeedback);
    METHODS(OnShow, Signal_OnContinueRelease, OnBackButtonAction);
}

void UIFeedbackNegativeMessage::OnShow(const std::string& textKey) {
    tfFeedback->SetKey(textKey);
}

void UIFeedbackNegativeMessage::Signal_OnContinueRelease() {
    UISound::Click();
    UIRoot::Instance()->RemoveFeedbackNegativeMessage();
}
