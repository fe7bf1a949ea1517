#include "ui/dialogs/UIYesOrNoPopup.h"

#include <utility>

#include "engine/scene/Type.h"
#include "engine/ui/Text.h"
#include "ui/UIManager.h"
#include "ui/UIPopup.h"
#include "ui/UISound.h"

DESCRIBE(UIYesOrNoPopup, UIWindow) {
    FIELDS(tfTitle, tfDescr, tfYes, tfNo);
    METHODS(OnEnter, Signal_BtYesRelease, Signal_BtNoRelease);
}

void UIYesOrNoPopup::Configure(const std::string& titleId, const std::string& descrId, const std::string& yesId,
                               const std::string& noId, YesOrNoResponse callback) {
    tfTitle->SetKey(titleId);
    tfDescr->SetKey(descrId);
    tfYes->SetKey(yesId.empty() ? "menu_yes" : yesId);
    tfNo->SetKey(noId.empty() ? "menu_no" : noId);
    callback_ = std::move(callback);
}

void UIYesOrNoPopup::OnEnter(UIPopup*) {
    UISound::Panel();
    Enter();
    confirmed_ = false;
    UIManager* manager = UIManager::Get();
    manager->OnChangingPage.Remove(this);
    manager->OnChangingPage.Add(this, &UIYesOrNoPopup::UIManager_OnChangingPage);
}

void UIYesOrNoPopup::Answer(bool confirmed) {
    if (!Press(Gate::None)) return;
    confirmed_ = confirmed;
    ClosePopupInternal();
}

void UIYesOrNoPopup::ClosePopupInternal() {
    if (Close()) UISound::Panel();
}

void UIYesOrNoPopup::OnLeft() {
    UIManager::Get()->OnChangingPage.Remove(this);
    Remove();
    if (callback_) std::exchange(callback_, nullptr)(confirmed_);
}
