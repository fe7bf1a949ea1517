#pragma once
// Shows the questions that a phone would ask in a window of its own, such as whether to quit. See AlertDialog.
#include "core/native/AlertDialog.h"
#include "ui/UIWindow.h"

namespace engine {
class Text;
}

class UIAlertDialog : public UIWindow {
public:
    engine::Ref<engine::Text> tfTitle, tfMessage;
    engine::Ref<engine::SceneObject> ribbon;   // under the title, which not every question has
    engine::Ref<engine::SceneObject> buttons;  // are put here

    void OnShow(const AlertDialog::Content& content);
    void OnBackButtonAction() override;  // what the first button says

private:
    void AddButton(const char* look, const std::string& text);
    void Answer(const std::string& button);

    std::string firstButton_;
};
