#include "ui/layout/UIRatioAdapter.h"

#include "app/GameUtils.h"
#include "core/native/NotchUtils.h"
#include "core/native/PluginsUtils.h"
#include "engine/scene/Type.h"
#include "engine/ui/Canvas.h"

DESCRIBE(UIRatioAdapter) {
    METHODS(Fit);
}

void UIRatioAdapter::Fit() {
    engine::Canvas* canvas = GameUtils::GetCanvas(Owner());
    if (!canvas || !NotchUtils::IsNotchActive()) return;
    float top = 0, bottom = 0;  // pixels
    for (const NotchUtils::NotchData& notch : NotchUtils::GetNotchesData()) {
        if (notch.position == NotchUtils::NotchPosition::Top) top = static_cast<float>(notch.height);
        if (notch.position == NotchUtils::NotchPosition::Bottom) bottom = static_cast<float>(notch.height);
    }
    const float screen = PluginsUtils::GetNativeScreenHeight();
    if (bottom == 0) bottom = screen * ANDROID_PERMANENT_BOTTOM_MARGIN_HEIGHT_PERCENT / 100;
    const float unitsPerPixel = engine::RectTransform::Of(canvas->Root()->Owner())->Height() / screen;
    topMargin_ = top * unitsPerPixel;
    bottomMargin_ = bottom * unitsPerPixel;
    engine::RectTransform& rect = *engine::RectTransform::Of(Owner());
    rect.SetOffsetMin({rect.OffsetMin().x, bottomMargin_});
    rect.SetOffsetMax({rect.OffsetMax().x, -topMargin_});
}
