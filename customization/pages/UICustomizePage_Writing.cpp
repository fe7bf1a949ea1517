#include "customization/equipment/PlayerCustomizationDataHolder.h"
#include "customization/equipment/PlayerCustomizationDataManager.h"
#include "customization/pages/UICustomizePage.h"
#include "engine/animation/Animator.h"
#include "engine/base/Text.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/controls/InputField.h"
#include "engine/ui/UIImage.h"
#include "match/ObjPresenterManager.h"
#include "ui/shell/UI3DManager.h"
#include "ui/UISound.h"

engine::InputField& UICustomizePage::Field(int entry) const {
    return entry == kName ? *tfPlayerNameText : *ifPlayerNumberText;
}

int UICustomizePage::WritingSlot() const {
    return PlayerCustomizationDataManager::Get()->GetBestFitActiveSlotForCharacter(selectedCharacter);
}

void UICustomizePage::SetupWritings() {
    SwitchWritings();
    playerNameTextBgColor_ = playerNameTextBg->GetColor();
    followingWriting_.Stop();
    followingWriting_ = StartRoutine(FollowWriting());
}

void UICustomizePage::SwitchWritings() {
    editing_.reset();
    PlayerCustomizationDataHolder& holder = *PlayerCustomizationDataHolder::Get();
    holder.EnsureWritingSlot(WritingSlot());
    const std::vector<std::string>* writing = holder.GetWritingList(WritingSlot());
    for (int entry : {kName, kNumber}) {
        acceptedText_[entry] = writing && writing->size() > 1 ? (*writing)[static_cast<size_t>(entry)] : "";
        Field(entry).SetText(acceptedText_[entry]);
    }
}

// Writes the text on the shirt. The field then shows what the filter has left of it.
void UICustomizePage::Write(int entry, const std::string& text) {
    PlayerCustomizationDataManager& wardrobe = *PlayerCustomizationDataManager::Get();
    wardrobe.Write(WritingSlot(), entry, text);
    acceptedText_[entry] = wardrobe.GetWriting(WritingSlot(), entry);
    Field(entry).SetText(acceptedText_[entry]);
}

void UICustomizePage::UpdateWritings() {
    for (int entry : {kName, kNumber}) {
        const std::string text = Field(entry).GetText();
        if (text == acceptedText_[entry]) continue;
        if (int number = 0; entry == kName || text.empty() || (engine::Parse(text, number) && number >= 0))
            Write(entry, text);
        else
            Field(entry).SetText(acceptedText_[entry]);
    }
}

void UICustomizePage::OpenMobileKeyboardIfSupported(const std::string& text, ScreenKeyboard::Kind kind) {
    if (!*ScreenKeyboard::open)
        keyboard_.reset();
    else if (!IsKeyboardActiveSafe())
        keyboard_ = (*ScreenKeyboard::open)(text, kind);
}

void UICustomizePage::CheckKeyboardState() {
    if (!editing_) return;
    if (IsKeyboardDoneSafe()) {
        Field(*editing_).SetText(WasKeyboardCanceledSafe() ? startText_ : acceptedText_[*editing_]);
        EndEditing(*editing_, true);
    } else if (!Field(*editing_).IsFocused()) {  // after Enter, or a press outside of it
        EndEditing(*editing_, false);
    }
}

void UICustomizePage::HandleWritingState() {
    for (int entry : {kName, kNumber})
        if (Field(entry).IsFocused()) StartEditing(entry);
}

void UICustomizePage::StartEditing(int entry) {
    if (editing_ == entry) return;
    if (editing_) EndEditing(*editing_, true);
    UISound::Click();
    editing_ = entry;
    startText_ = acceptedText_[entry] = Field(entry).GetText();
    OpenMobileKeyboardIfSupported(startText_,
                                  entry == kName ? ScreenKeyboard::Kind::Default : ScreenKeyboard::Kind::NumberPad);
    if (!Field(entry).IsFocused()) Field(entry).Activate();
    (entry == kName ? playerNameTextBg : playerNumberTextBg)->SetColor(textFieldSelectedColor);
}

void UICustomizePage::EndEditing(int entry, bool keepTyped) {
    engine::InputField& field = Field(entry);
    const std::string text = keepTyped || !field.WasCanceled() ? field.GetText() : startText_;
    field.Deactivate();
    keyboard_.reset();
    editing_.reset();
    Write(entry, std::string(engine::Trim(text)));
    PlayerCustomizationDataManager::Get()->SynchServer();
    (entry == kName ? playerNameTextBg : playerNumberTextBg)->SetColor(playerNameTextBgColor_);
}

void UICustomizePage::CancelEditingName() {
    UISound::Click();
    EndEditing(kName, true);
}

void UICustomizePage::CancelEditingNumber() {
    UISound::Click();
    EndEditing(kNumber, true);
}

// The figure shows its back while the player writes, and stays so while he goes from one field to the other.
engine::Routine UICustomizePage::FollowWriting() {
    engine::Animator& animator = *Get<engine::Animator>();
    auto hasEnded = [&] { return !IsWritingUiOpen() && animator.GetBool("writing"); };
    while (true) {
        co_await engine::Seconds(0.1);
        if (IsWritingUiOpen() && !animator.GetBool("writing")) {
            ObjPresenterManager::Instance()->Reset();
            UI3DManager::Get()->PlayAnimation("start_writing", true);
            animator.SetBool("writing", true);
        }
        if (!hasEnded()) continue;
        co_await engine::Seconds(0.3);
        if (!hasEnded()) continue;
        UI3DManager::Get()->PlayAnimation("end_writing", true);
        animator.SetBool("writing", false);
    }
}
