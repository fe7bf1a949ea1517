#include "ui/UIFeedbackNegativeMessage.h"

#include "engine/scene/Type.h"
#include "engine/ui/Text.h"
#include "ui/UIRoot.h"
#include "ui/UISound.h"

using Message = UIFeedbackNegativeMessage;
static const auto type = engine::Describe<Message>("UIFeedbackNegativeMessage")
                             .Field("tfFeedback", &Message::tfFeedback)
                             .Method("OnShow", &Message::OnShow)
                             .Method("Signal_OnContinueRelease", &Message::Signal_OnContinueRelease)
                             .Method("OnBackButtonAction", &Message::OnBackButtonAction);

void UIFeedbackNegativeMessage::OnShow(const std::string& textKey) {
    tfFeedback->SetKey(textKey);
}

void UIFeedbackNegativeMessage::Signal_OnContinueRelease() {
    UISound::Click();
    UIRoot::Instance()->RemoveFeedbackNegativeMessage();
}
