#include "customization/pages/UICustomizeButton.h"

#include "engine/scene/Type.h"
#include "ui/Show.h"

DESCRIBE(UICustomizeButton) {
    FIELDS(badge);
}

void UICustomizeButton::UpdateBadgeState() {
    Show(badge, false);
}
