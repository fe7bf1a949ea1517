#include "ui/UIPopup.h"

#include "engine/scene/World.h"
#include "ui/UIManager.h"

using engine::World;

DESCRIBE(UIPopup) {
    FIELDS(onShow, onHide, onRemoveFromStack, showOnAwake, pausesGame, isQuestion);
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
    if (World::IsQuitting()) return;
    if (Owner().IsActive() || isEnding_) return onRemoveFromStack.Invoke(this);
    awakeGuard_ = true;
    Owner().SetActive(true);
    onRemoveFromStack.Invoke(this);
    Owner().SetActive(false);
    awakeGuard_ = false;
}

void UIPopup::OnEnd() {
    isEnding_ = true;
    if (UIManager* manager = UIManager::Get()) manager->RemovePopup(this);
}
