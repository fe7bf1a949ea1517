#include "screens/menu/more/UIGameModeItem.h"

#include "engine/scene/Type.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/Text.h"

DESCRIBE(UIGameModeItem) {
    FIELDS(tfLabel, tfDescr, tfBadge, badge);
}

void UIGameModeItem::OnCreate() {
    button = Owner().FindChild("bt")->Get<engine::Button>();
}
