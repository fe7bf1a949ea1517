#include "ui/UIYesOrNoPopup.h"

#include <utility>

#include "engine/scene/Type.h"
#include "engine/ui/Text.h"
#include "ui/UIManager.h"
#include "ui/UIPopup.h"
#include "ui/UISound.h"

DESCRIBE(UIYesOrNoPopup) {
    FIELDS(tfTitle, tfDescr, tfYes, tfNo);
    METHODS(OnEnter, Signal_BtYesRelease, Signal_BtNoRelease, OnBackButtonAction);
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
    motion_.Enter(*this);
    confirmed_ = false;
    UIManager* manager = UIManager::Get();
    manager->OnChangingPage.Remove(this);
    manager->OnChangingPage.Add(this, &UIYesOrNoPopup::Leave);
}

void UIYesOrNoPopup::Close(bool confirmed) {
    if (motion_.IsLeaving()) return;
    UISound::Click();
    confirmed_ = confirmed;
    Leave();
}

void UIYesOrNoPopup::Leave() {
    if (motion_.Leave()) UISound::Panel();
}

void UIYesOrNoPopup::OnFrame() {
    if (!motion_.HasLeft()) return;
    UIManager* manager = UIManager::Get();
    manager->OnChangingPage.Remove(this);
    manager->RemovePopupFromStack(Get<UIPopup>());
    if (callback_) std::exchange(callback_, nullptr)(confirmed_);
}
