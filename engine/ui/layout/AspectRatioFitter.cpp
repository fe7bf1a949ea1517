#include "engine/ui/layout/AspectRatioFitter.h"

#include <algorithm>

#include "engine/scene/Type.h"

namespace engine {

DESCRIBE(AspectRatioFitter) {
    type.Needs<RectTransform>();
    PROPERTIES(Mode, Ratio);
}

void AspectRatioFitter::SetMode(AspectMode mode) {
    mode_ = mode;
    Layout::MarkDirty(Owner());
}

void AspectRatioFitter::SetRatio(float ratio) {
    ratio_ = std::max(ratio, 0.001f);
    Layout::MarkDirty(Owner());
}

void AspectRatioFitter::Arrange(Axis axis) {
    RectTransform& rect = *RectTransform::Of(Owner());
    if (mode_ == AspectMode::WidthControlsHeight) {
        if (axis == Axis::Vertical) rect.SetHeight(rect.Width() / ratio_);
    } else if (mode_ == AspectMode::HeightControlsWidth) {
        if (axis == Axis::Horizontal) rect.SetWidth(rect.Height() * ratio_);
    } else if (const RectTransform* parent = rect.ParentRect()) {
        Vector2 room = parent->Size();
        bool wide = room.x / std::max(room.y, 0.001f) > ratio_;
        float width = wide == (mode_ == AspectMode::FitInParent) ? room.y * ratio_ : room.x;
        if (axis == Axis::Horizontal)
            rect.SetWidth(width);
        else
            rect.SetHeight(width / ratio_);
    }
}

}  // namespace engine
