#pragma once
// Where the player chooses the name that others see. The server accepts or refuses it.
#include <string>
#include <vector>

#include "protocol/forward.h"
#include "ui/UIWindow.h"

namespace engine {
class Button;
class InputField;
class Text;
}  // namespace engine

class UIChangeNamePopup : public UIWindow {
public:
    static constexpr float SaveTimeoutSeconds = 12;

    // Set by the scene
    engine::Ref<engine::InputField> nameInput;
    engine::Ref<engine::Text> tfError, tfTitle;
    engine::Ref<engine::Button> btSubmit, btClose, btCancel, btBackgroundClose;

    bool waitingForSave = false;
    std::string pendingName;           // the one that was sent
    std::string currentErrorLocaleId;  // empty: no error

    // 3 to 14 letters and digits of any script.
    static bool IsValidUsername(std::string_view name, std::string& errorLocaleId);

    void OnShow() override;
    void OnChangeLanguage();
    void OnDisplayNameChangeResponse(const std::vector<vazizo::searched_user_info>& results);
    void Signal_OnSubmitRelease();
    void Signal_OnCloseRelease() override;
    void Signal_OnCancelRelease() { Signal_OnCloseRelease(); }

    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;

private:
    void ShowError(std::string_view key);
    void Refuse(std::string_view key);
    void StopWaiting();
    engine::Routine TimeOut();
    void Accept(const std::string& name);
    void ClosePopup();
    void OnEdit() { ShowError({}); }
    void OnEndEdit();

    engine::RoutineHandle timeOut_;
};
