#pragma once
// Keeps the proportions of its object's rectangle.
#include "engine/base/EnumNames.h"
#include "engine/scene/Component.h"
#include "engine/ui/layout/Layout.h"

namespace engine {

enum class AspectMode {
    WidthControlsHeight,
    HeightControlsWidth,
    FitInParent,     // as large as fits
    EnvelopeParent,  // the smallest size that covers the parent
};
template <>
struct EnumNames<AspectMode> {
    static constexpr EnumName<AspectMode> names[] = {{"WidthControlsHeight", AspectMode::WidthControlsHeight},
                                                     {"HeightControlsWidth", AspectMode::HeightControlsWidth},
                                                     {"FitInParent", AspectMode::FitInParent},
                                                     {"EnvelopeParent", AspectMode::EnvelopeParent}};
};

class AspectRatioFitter final : public Component, public LayoutController {
public:
    AspectMode Mode() const { return mode_; }
    void SetMode(AspectMode mode);
    float Ratio() const { return ratio_; }  // width / height
    void SetRatio(float ratio);

    void Arrange(Axis axis) override;
    bool ArrangesChildren() const override { return false; }
    void OnEnable() override { Layout::MarkDirty(Owner()); }

private:
    AspectMode mode_ = AspectMode::FitInParent;
    float ratio_ = 1;
};

}  // namespace engine
