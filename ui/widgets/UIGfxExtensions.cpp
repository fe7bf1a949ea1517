#include "ui/widgets/UIGfxExtensions.h"

#include "core/native/NotchUtils.h"
#include "engine/scene/Type.h"

static const auto type =
    engine::Describe<UIGfxExtensions>("UIGfxExtensions").Field("gfxExtensions", &UIGfxExtensions::gfxExtensions);

void UIGfxExtensions::OnCreate() {
    if (!NotchUtils::IsNotchActive()) return;
    for (const auto& object : gfxExtensions)
        if (object) object->SetActive(true);
}
