#include "ui/dialogs/UIFeedbackNegativeMessage.h"

#include "app/LocalizationManager.h"
#include "engine/scene/Type.h"
#include "engine/ui/Text.h"
#include "ui/UIRoot.h"
#include "ui/UISound.h"

using Message = UIFeedbackNegativeMessage;
DESCRIBE_AS("UIFeedbackNegativeMessage", Message) {
    FIELDS(tfFeedback);
    METHODS(OnShow, Signal_OnContinueRelease, OnBackButtonAction);
}

// Some callers have the words already.
void UIFeedbackNegativeMessage::OnShow(const std::string& textKey) {
    const LocalizationManager* texts = LocalizationManager::Instance();
    if (std::string known; texts && !texts->TryGetLocaleString(textKey, known)) return tfFeedback->SetText(textKey);
    tfFeedback->SetKey(textKey);
}

void UIFeedbackNegativeMessage::Signal_OnContinueRelease() {
    UISound::Click();
    UIRoot::Instance()->RemoveFeedbackNegativeMessage();
}
