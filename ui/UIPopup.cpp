#include "ui/UIPopup.h"

#include "ui/UIManager.h"

static const auto type = engine::Describe<UIPopup>("UIPopup")
                             .Field("onShow", &UIPopup::onShow)
                             .Field("onHide", &UIPopup::onHide)
                             .Field("onRemoveFromStack", &UIPopup::onRemoveFromStack)
                             .Field("showOnAwake", &UIPopup::showOnAwake)
                             .Field("pausesGame", &UIPopup::pausesGame);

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
