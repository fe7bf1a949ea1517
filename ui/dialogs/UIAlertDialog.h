#pragma once
// Shows the questions that a phone would ask in a system dialog, such as whether to quit. See AlertDialog.
#include "core/native/AlertDialog.h"
#include "ui/UIWindow.h"

namespace engine {
class Text;
}

class UIAlertDialog : public UIWindow {
public:
    engine::Ref<engine::Text> tfTitle, tfMessage;
    engine::Ref<engine::SceneObject> ribbon;   // under the title, which not every question has
    engine::Ref<engine::SceneObject> buttons;  // the buttons are added here

    void OnShow(const AlertDialog::Content& content);
    void OnBackButtonAction() override;  // same as the first button

private:
    void AddButton(const char* look, const std::string& text);
    void Answer(const std::string& button);

    std::string firstButton_;
};
