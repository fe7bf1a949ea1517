#include "customization/pages/UIEquipmentTab.h"

#include "engine/scene/Type.h"

DESCRIBE(UIEquipmentTab) {
    FIELDS(newIndicator, selected, locked);
    METHODS(Signal_OnOver, Signal_OnOut);
}

void UIEquipmentTab::SetOver(bool over) {
    if (locked || selected) return;
    isOver = over;
    UpdateGfx();
}
