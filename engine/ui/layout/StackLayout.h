#pragma once
// Children in a row or a column.
#include "engine/base/EnumNames.h"
#include "engine/ui/layout/LayoutGroup.h"

namespace engine {

enum class ChildSize {
    Own,        // as its rectangle says
    Preferred,  // its preferred size, or less if there isn't enough room
    Fill,       // the same, plus a share of the room left over, even without a LayoutElement that asks for it
};
template <>
struct EnumNames<ChildSize> {
    static constexpr EnumName<ChildSize> names[] = {
        {"Own", ChildSize::Own}, {"Preferred", ChildSize::Preferred}, {"Fill", ChildSize::Fill}};
};

class StackLayout : public LayoutGroup {
public:
    float Spacing() const { return spacing_; }
    void SetSpacing(float spacing) { Set(spacing_, spacing); }
    ChildSize ChildWidth() const { return childSize_[0]; }
    void SetChildWidth(ChildSize size) { Set(childSize_[0], size); }
    ChildSize ChildHeight() const { return childSize_[1]; }
    void SetChildHeight(ChildSize size) { Set(childSize_[1], size); }

    void Arrange(Axis axis) override;

protected:
    explicit StackLayout(Axis along) : along_(along) {}
    LayoutWish Measure(Axis axis, const std::vector<RectTransform*>& children) override;

private:
    LayoutWish WishOf(const RectTransform& child, Axis axis) const;
    void ArrangeAlong(const std::vector<RectTransform*>& children, float room);
    void ArrangeAcross(const std::vector<RectTransform*>& children, Axis axis, float room);

    Axis along_;
    float spacing_ = 0;
    ChildSize childSize_[2] = {ChildSize::Own, ChildSize::Own};
};

class HorizontalLayout final : public StackLayout {
public:
    HorizontalLayout() : StackLayout(Axis::Horizontal) {}
};

class VerticalLayout final : public StackLayout {
public:
    VerticalLayout() : StackLayout(Axis::Vertical) {}
};

}  // namespace engine
