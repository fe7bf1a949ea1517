#include "economy/wheel/UISlotItem.h"

#include "engine/scene/Type.h"
#include "engine/ui/Text.h"

DESCRIBE(UISlotItem) {
    FIELDS(tfLabelTemp);
}

void UISlotItem::Setup(SpinAndWinData::SlotItemType type) {
    itemType = type;
    tfLabelTemp->SetText(engine::Str("ITEM_", static_cast<int>(type)));
}
