#include "engine/ui/layout/ContentSizeFitter.h"

#include "engine/scene/Type.h"

namespace engine {

DESCRIBE(ContentSizeFitter) {
    type.Needs<RectTransform>();
    PROPERTIES(Width, Height);
}

void ContentSizeFitter::Set(int axis, FitSize fit) {
    fit_[axis] = fit;
    Layout::MarkDirty(Owner());
}

void ContentSizeFitter::Arrange(Axis axis) {
    FitSize fit = fit_[static_cast<int>(axis)];
    if (fit == FitSize::Off) return;
    float size = fit == FitSize::Least ? Layout::LeastSize(Owner(), axis) : Layout::PreferredSize(Owner(), axis);
    RectTransform* rect = RectTransform::Of(Owner());
    if (axis == Axis::Horizontal)
        rect->SetWidth(size);
    else
        rect->SetHeight(size);
}

}  // namespace engine
