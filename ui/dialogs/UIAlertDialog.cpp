#include "ui/dialogs/UIAlertDialog.h"

#include "engine/scene/Type.h"
#include "engine/scene/World.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/Text.h"
#include "ui/UISound.h"

DESCRIBE(UIAlertDialog, UIWindow) {
    FIELDS(tfTitle, tfMessage, ribbon, buttons);
    METHODS(OnShow);
}

void UIAlertDialog::OnShow(const AlertDialog::Content& content) {
    tfTitle->SetText(content.title);
    ribbon->SetActive(!content.title.empty());
    tfMessage->SetText(content.message);
    while (buttons->ChildCount() > 0) buttons->Child(0)->DestroyNow();
    firstButton_ = content.button;
    AddButton("ui/ButtonPlain", content.button);
    for (const std::string& other : content.otherButtons) AddButton("ui/ButtonGo", other);
    UISound::Panel();
    Enter();
}

void UIAlertDialog::AddButton(const char* look, const std::string& text) {
    engine::SceneObject* button = engine::World::Clone(look, buttons);
    if (auto* label = button->GetBelow<engine::Text>()) label->SetText(text);
    if (auto* control = button->Get<engine::Button>()) control->onClick.Add([this, text] { Answer(text); });
}

void UIAlertDialog::Answer(const std::string& button) {
    if (!Press(Gate::None)) return;
    Close();
    AlertDialog::Answer(button);
}

void UIAlertDialog::OnBackButtonAction() {
    Answer(firstButton_);
}
