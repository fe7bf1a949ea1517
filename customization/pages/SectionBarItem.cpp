#include "customization/pages/SectionBarItem.h"

#include "engine/scene/Type.h"
#include "engine/ui/controls/Button.h"

DESCRIBE(SectionBarItem) {
    FIELDS(btListener);
    METHODS(Signal_OnClick);
}

void SectionBarItem::AddButtonCallback(std::function<void()> callback) {
    btListener->onClick.Add(std::move(callback));
}

void SectionBarItem::SetSelected(bool selected) {
    if (!isEnabled()) SetTabEnabled(true);
    currentState = selected ? SectionBarItemState::Selected : SectionBarItemState::Normal;
}

void SectionBarItem::SetTabEnabled(bool enabled) {
    btListener->interactable = enabled;
    if (enabled != isEnabled()) currentState = enabled ? SectionBarItemState::Normal : SectionBarItemState::Disabled;
}
