#include "ui/dialogs/UIServiceMessage.h"

#include "engine/scene/Type.h"
#include "engine/ui/Text.h"

DESCRIBE(UIServiceMessage, UIWindow) {
    FIELDS(tfTitle, tfMessage);
    METHODS(OnShow);
}

void UIServiceMessage::OnShow(const std::string& title, const std::string& message) {
    tfTitle->SetText(title);
    tfMessage->SetText(message);
    Enter();
}
