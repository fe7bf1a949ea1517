#include "ui/layout/UIGfxExtensions.h"

#include "core/native/NotchUtils.h"
#include "engine/scene/Type.h"

DESCRIBE(UIGfxExtensions) {
    FIELDS(gfxExtensions);
}

void UIGfxExtensions::OnCreate() {
    if (!NotchUtils::IsNotchActive()) return;
    for (const auto& object : gfxExtensions)
        if (object) object->SetActive(true);
}
