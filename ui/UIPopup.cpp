#include "ui/UIPopup.h"

#include "ui/UIManager.h"

DESCRIBE(UIPopup) {
    FIELDS(onShow, onHide, onRemoveFromStack, showOnAwake, pausesGame);
}

void UIPopup::OnCreate() {
    UIManager* manager = UIManager::Get();
    if (!showOnAwake || !manager || manager->IsPopupInStack(this)) return;
    awakeGuard_ = true;
    manager->PushPopup(this);
    awakeGuard_ = false;
}

void UIPopup::OnEnable() {
    if (!awakeGuard_) onShow.Invoke(this);
}

void UIPopup::OnDisable() {
    if (!awakeGuard_) onHide.Invoke(this);
}

void UIPopup::OnRemoveFromStack() {
    if (Owner().IsActive()) {
        onRemoveFromStack.Invoke(this);
        return;
    }
    awakeGuard_ = true;
    Owner().SetActive(true);
    onRemoveFromStack.Invoke(this);
    Owner().SetActive(false);
    awakeGuard_ = false;
}

void UIPopup::OnEnd() {
    if (UIManager* manager = UIManager::Get()) manager->RemovePopup(this);
}
