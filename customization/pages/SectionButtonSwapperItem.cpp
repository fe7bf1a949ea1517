#include "customization/pages/SectionButtonSwapperItem.h"

#include "engine/scene/Type.h"
#include "ui/widgets/ButtonStateSwapper.h"

DESCRIBE(SectionButtonSwapperItem, SectionBarItem) {
    FIELDS(buttonState);
}

void SectionButtonSwapperItem::Setup(int index) {
    SectionBarItem::Setup(index);
    buttonState = Get<ButtonStateSwapper>();
}

void SectionButtonSwapperItem::SetSelected(bool selected) {
    const bool wasSelected = isSelected();
    SectionBarItem::SetSelected(selected);
    if (selected != wasSelected) buttonState->SetSelected(selected);
}

void SectionButtonSwapperItem::SetTabEnabled(bool enabled) {
    const bool wasEnabled = isEnabled();
    SectionBarItem::SetTabEnabled(enabled);
    if (enabled && !wasEnabled) buttonState->SetEnabled();
    if (!enabled && wasEnabled) buttonState->SetDisabled();
}
