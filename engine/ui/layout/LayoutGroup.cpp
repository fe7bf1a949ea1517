#include "engine/ui/layout/LayoutGroup.h"

#include "engine/scene/Type.h"

namespace engine {

DESCRIBE(LayoutGroup) {
    type.Needs<RectTransform>();
    PROPERTIES(Padding, Align, RightToLeft);
}

std::vector<RectTransform*> LayoutGroup::Children() const {
    std::vector<RectTransform*> children;
    for (SceneObject* child : Owner().Children())
        if (RectTransform* rect = RectTransform::Of(*child);
            rect && child->IsActiveSelf() && !Layout::IsIgnored(*child))
            children.push_back(rect);
    return children;
}

// Keeps the result during an arrangement, because nested groups ask for it many times.
LayoutWish LayoutGroup::Wish(Axis axis) {
    int i = static_cast<int>(axis);
    unsigned round = Layout::Round();
    if (round && measuredIn_[i] == round) return measured_[i];
    measuredIn_[i] = round;
    return measured_[i] = Measure(axis, Children());
}

}  // namespace engine
