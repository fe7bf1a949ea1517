#pragma once
// Base of the components that arrange the children of their object.
#include <vector>

#include "engine/scene/Component.h"
#include "engine/ui/layout/Layout.h"

namespace engine {

class LayoutGroup : public Component, public LayoutSource, public LayoutController {
public:
    const Insets& Padding() const { return padding_; }
    void SetPadding(const Insets& padding) { Set(padding_, padding); }
    const Spot& Align() const { return align_; }  // where the children lie in room that is left over
    void SetAlign(const Spot& align) { Set(align_, align); }
    // Rows begin at the right, as readers of Persian expect.
    bool RightToLeft() const { return rightToLeft_; }
    void SetRightToLeft(bool rightToLeft) { Set(rightToLeft_, rightToLeft); }

    LayoutWish Wish(Axis axis) final;
    void OnEnable() override { Layout::MarkDirty(Owner()); }
    void OnDisable() override { Layout::MarkDirty(Owner()); }

protected:
    virtual LayoutWish Measure(Axis axis, const std::vector<RectTransform*>& children) = 0;
    // The children that take part, in their order.
    std::vector<RectTransform*> Children() const;
    RectTransform& OwnRect() const { return *RectTransform::Of(Owner()); }
    float PaddingAlong(Axis axis) const { return Along(padding_.Total(), axis); }
    float PaddingBefore(Axis axis) const { return axis == Axis::Horizontal ? padding_.left : padding_.top; }
    float AlignAlong(Axis axis) const { return axis == Axis::Horizontal ? align_.share.x : 1 - align_.share.y; }

    template <class T>
    void Set(T& field, const T& value) {
        if (field == value) return;
        field = value;
        Layout::MarkDirty(Owner());
    }

private:
    Insets padding_;
    Spot align_{{0, 1}};
    bool rightToLeft_ = false;
    unsigned measuredIn_[2] = {0, 0};  // Layout::Round when measured_ was computed
    LayoutWish measured_[2];
};

}  // namespace engine
