#include "customization/pages/UIChangeNamePopup.h"

#include <algorithm>

#include "app/PlayerData.h"
#include "app/Translate.h"
#include "engine/base/Text.h"
#include "engine/input/Input.h"
#include "engine/scene/Type.h"
#include "engine/scene/World.h"
#include "engine/storage/Settings.h"
#include "engine/text/TextLayout.h"
#include "engine/text/Unicode.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/controls/InputField.h"
#include "engine/ui/Text.h"
#include "net/ServerConnection.h"
#include "protocol/searched_user_info.h"
#include "protocol/user_data.h"
#include "social/profile/UIUserDataHeader.h"
#include "social/profile/UIUserPanel.h"
#include "social/profile/UIUserProfilePanel.h"
#include "ui/Show.h"
#include "ui/UIRoot.h"
#include "ui/UISound.h"

DESCRIBE(UIChangeNamePopup, UIWindow) {
    FIELDS(nameInput, tfError, tfTitle, btSubmit, btClose, btCancel, btBackgroundClose, waitingForSave,
           currentErrorLocaleId);
    METHODS(OnChangeLanguage, Signal_OnSubmitRelease, Signal_OnCancelRelease);
}

static void RememberNamePrompt(std::string_view key) {
    engine::Settings::Shared().SetInt(key, 1);
    engine::Settings::Shared().Save();
}

void UIChangeNamePopup::OnCreate() {
    if (btSubmit) btSubmit->onClick.Add(this, &UIChangeNamePopup::Signal_OnSubmitRelease);
    if (nameInput) {
        nameInput->onValueChanged.Add(this, &UIChangeNamePopup::OnEdit);
        nameInput->onEndEdit.Add(this, &UIChangeNamePopup::OnEndEdit);
    }
    for (engine::Button* button : {btClose.Get(), btCancel.Get(), btBackgroundClose.Get()})
        if (button) button->onClick.Add(this, &UIChangeNamePopup::Signal_OnCloseRelease);
}

void UIChangeNamePopup::OnEnable() {
    if (ServerConnection* connection = ServerConnection::Instance())
        connection->DisplayNameChangeResponse.Add(this, &UIChangeNamePopup::OnDisplayNameChangeResponse);
}

void UIChangeNamePopup::OnDisable() {
    if (ServerConnection* connection = ServerConnection::Instance()) connection->DisplayNameChangeResponse.Remove(this);
    timeOut_.Stop();
}

void UIChangeNamePopup::OnShow() {
    RememberNamePrompt(UIRoot::ChangeUsernameShownPrefsKey);
    StopWaiting();
    currentErrorLocaleId.clear();
    std::string name;
    if (const PlayerData* player = PlayerData::Instance(); player && player->dataPlayerReady)
        name = player->userData.user_name.empty() ? player->userData.diplay_name : player->userData.user_name;
    OnChangeLanguage();
    Enter();
    if (nameInput) {
        nameInput->SetText(name);
        nameInput->ActivateSelected();
    }
    UISound::Play("menu_big_panel_open");
}

void UIChangeNamePopup::OnChangeLanguage() {
    ShowText(tfTitle, Translate("change_name_title"));
    if (btSubmit) ShowText(btSubmit->Owner().GetBelow<engine::Text>(true), Translate("change_name_submit"));
    if (btCancel) ShowText(btCancel->Owner().GetBelow<engine::Text>(true), Translate("menu_cancel"));
    ShowError(currentErrorLocaleId);
}

void UIChangeNamePopup::ShowError(std::string_view key) {
    currentErrorLocaleId = std::string(key);
    Show(tfError, !currentErrorLocaleId.empty());
    ShowText(tfError, currentErrorLocaleId.empty() ? "" : Translate(currentErrorLocaleId));
}

void UIChangeNamePopup::Refuse(std::string_view key) {
    ShowError(key);
    if (nameInput) nameInput->Activate();  // so that the player can correct the name
}

bool UIChangeNamePopup::IsValidUsername(std::string_view name, std::string& errorLocaleId) {
    name = engine::Trim(name);
    const std::string seen =
        engine::Replace(std::string(name), "\u200C", "");  // the zero-width non-joiner between words of a Persian name
    auto isAllowed = [](char32_t c) {
        return (engine::IsLetter(c) || engine::IsDecimalDigit(c)) && engine::FontsHave(c);
    };
    errorLocaleId = seen.empty()                                                      ? "change_name_error_empty"
                    : engine::Utf16Length(seen) < 3 || engine::Utf16Length(name) > 14 ? "change_name_error_length"
                    : !std::ranges::all_of(engine::ToUtf32(seen), isAllowed)          ? "change_name_error_chars"
                                                                                      : "";
    return errorLocaleId.empty();
}

void UIChangeNamePopup::Signal_OnSubmitRelease() {
    if (exiting || waitingForSave) return;
    ServerConnection* connection = ServerConnection::Instance();
    if (!connection || !connection->IsConnected()) return Refuse("change_name_error_not_connected");
    if (!connection->SessionStateArrived()) return Refuse("change_name_error_still_connecting");
    const std::string name(engine::Trim(nameInput ? nameInput->GetText() : ""));
    if (std::string error; !IsValidUsername(name, error)) return Refuse(error);

    ShowError({});
    pendingName = name;
    waitingForSave = true;
    UISound::Click();
    timeOut_ = StartRoutine(TimeOut());
    if (connection->SendSetDisplayNameRequest(name)) return;
    StopWaiting();
    Refuse("change_name_error_send_failed");
}

void UIChangeNamePopup::OnEndEdit() {
    if (engine::Input::WentDown(engine::Key::Enter)) Signal_OnSubmitRelease();
}

engine::Routine UIChangeNamePopup::TimeOut() {
    co_await engine::RealSeconds(SaveTimeoutSeconds);
    StopWaiting();
    Refuse("change_name_error_timeout");
}

void UIChangeNamePopup::StopWaiting() {
    waitingForSave = false;
    pendingName.clear();
    timeOut_.Stop();
}

void UIChangeNamePopup::OnDisplayNameChangeResponse(const std::vector<vazizo::searched_user_info>& results) {
    if (!waitingForSave) return;
    const std::string wanted = engine::UpperLetters(pendingName);
    StopWaiting();
    const PlayerData* player = PlayerData::Instance();
    if (!player || !player->dataPlayerReady) return Refuse("change_name_error_player_not_ready");
    for (const vazizo::searched_user_info& user : results)
        if (user.user_id != player->userData.id && engine::UpperLetters(user.display_name.value_or("")) == wanted)
            return Refuse("change_name_error_taken");
    for (const vazizo::searched_user_info& user : results)
        if (user.user_id == player->userData.id && !user.display_name.value_or("").empty())
            return Accept(*user.display_name);
    Refuse("change_name_error_save_failed");
}

void UIChangeNamePopup::Accept(const std::string& name) {
    PlayerData& player = *PlayerData::Instance();
    player.ApplyDisplayNameFromServer(name);
    const engine::SceneObject* screen = UIRoot::Instance()->UserProfilePanel.Object();
    const auto* profile = screen ? screen->Get<UIUserProfilePanel>() : nullptr;
    if (profile && profile->userDataHeader && profile->userDataHeader->Owner().IsActive())
        profile->userDataHeader->FillData(player.GetAsUser_data(), player.userData.id,
                                          ServerConnection::AvatarUrlSizeTier::Small, true);
    if (auto* strip = engine::World::FindFirst<UIUserPanel>()) strip->SetupUserPanel();
    RememberNamePrompt("ChangeNamePromptCompleted");
    ClosePopup();
}

void UIChangeNamePopup::Signal_OnCloseRelease() {
    if (Press(Gate::None)) ClosePopup();
}

void UIChangeNamePopup::ClosePopup() {
    StopWaiting();
    if (Close()) UISound::Play("menu_big_panel_close");
}
