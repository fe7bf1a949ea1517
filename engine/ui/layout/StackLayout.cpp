#include "engine/ui/layout/StackLayout.h"

#include <algorithm>

#include "engine/scene/Type.h"

namespace engine {

DESCRIBE(StackLayout, LayoutGroup) {
    PROPERTIES(Spacing, ChildWidth, ChildHeight);
}

DESCRIBE(HorizontalLayout, StackLayout) {}

DESCRIBE(VerticalLayout, StackLayout) {}

LayoutWish StackLayout::WishOf(const RectTransform& child, Axis axis) const {
    ChildSize mode = childSize_[static_cast<int>(axis)];
    if (mode == ChildSize::Own) {
        float size = Along(child.SizeDelta(), axis);
        return {size, size, 0};
    }
    const SceneObject& object = child.Owner();
    float share = std::max(Layout::Share(object, axis), mode == ChildSize::Fill ? 1.0f : 0.0f);
    return {Layout::LeastSize(object, axis), Layout::PreferredSize(object, axis), share};
}

LayoutWish StackLayout::Measure(Axis axis, const std::vector<RectTransform*>& children) {
    LayoutWish sum{0, 0, 0};
    for (const RectTransform* child : children) {
        LayoutWish wish = WishOf(*child, axis);
        if (axis == along_) {
            sum.least += wish.least;
            sum.preferred += wish.preferred;
            sum.share += wish.share;
        } else {
            sum.least = std::max(sum.least, wish.least);
            sum.preferred = std::max(sum.preferred, wish.preferred);
            sum.share = std::max(sum.share, wish.share);
        }
    }
    float around = PaddingAlong(axis);
    if (axis == along_ && !children.empty()) around += spacing_ * static_cast<float>(children.size() - 1);
    sum.least += around;
    sum.preferred += around;
    return sum;
}

void StackLayout::Arrange(Axis axis) {
    std::vector<RectTransform*> children = Children();
    if (axis == Axis::Horizontal && axis == along_ && RightToLeft()) std::reverse(children.begin(), children.end());
    float room = Along(OwnRect().Size(), axis) - PaddingAlong(axis);
    if (axis == along_)
        ArrangeAlong(children, room);
    else
        ArrangeAcross(children, axis, room);
}

// All children get their least size, then as much of their preferred size as fits, then a share of the rest.
void StackLayout::ArrangeAlong(const std::vector<RectTransform*>& children, float room) {
    LayoutWish all = Measure(along_, children);
    float around = PaddingAlong(along_), least = all.least - around, preferred = all.preferred - around;
    float wished = preferred > least ? Clamp01((room - least) / (preferred - least)) : 1;
    float rest = all.share > 0 ? std::max(room - preferred, 0.0f) : 0;
    float at = PaddingBefore(along_);
    const float align = along_ == Axis::Horizontal && RightToLeft() ? 1 - AlignAlong(along_) : AlignAlong(along_);
    if (rest <= 0) at += (room - least - (preferred - least) * wished) * align;
    for (RectTransform* child : children) {
        LayoutWish wish = WishOf(*child, along_);
        float size = wish.least + (wish.preferred - wish.least) * wished;
        if (rest > 0) size += rest * wish.share / all.share;
        child->PlaceAlong(along_, at, size);
        at += size + spacing_;
    }
}

void StackLayout::ArrangeAcross(const std::vector<RectTransform*>& children, Axis axis, float room) {
    for (RectTransform* child : children) {
        LayoutWish wish = WishOf(*child, axis);
        float size = std::max(wish.least, wish.share > 0 ? room : std::min(room, wish.preferred));
        float align = AlignAlong(axis);
        if (axis == Axis::Horizontal && RightToLeft()) align = 1 - align;
        child->PlaceAlong(axis, PaddingBefore(axis) + (room - size) * align, size);
    }
}

}  // namespace engine
