#include "ui/layout/RtlRow.h"

#include "engine/scene/Type.h"
#include "engine/ui/layout/LayoutGroup.h"
#include "engine/ui/RectTransform.h"
#include "ui/layout/RtlUiLayoutHelper.h"
#include "ui/text/RtlTextEx.h"

DESCRIBE(RtlRow) {
    FIELDS(flipped, kept);
    METHODS(SyncLanguageLayout);
}

void RtlRow::SyncLanguageLayout() {
    bool rtl = RtlTextEx::IsCurrentLanguageRtl();
    if (auto* group = Get<engine::LayoutGroup>())
        group->SetRightToLeft(rtl);
    else
        RtlUiLayoutHelper::ApplyRowLayout(&Owner(), rtl);
    for (const auto& child : kept)
        if (child) RtlUiLayoutHelper::ApplyMirroredLayout(engine::RectTransform::Of(*child), false);
    for (const auto& picture : flipped)
        if (picture) picture->SetLocalScale({rtl ? -1.0f : 1.0f, 1, 1});
}
