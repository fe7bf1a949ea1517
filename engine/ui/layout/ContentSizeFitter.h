#pragma once
// Gives its object the least or the preferred size of its content.
#include "engine/base/EnumNames.h"
#include "engine/scene/Component.h"
#include "engine/ui/layout/Layout.h"

namespace engine {

enum class FitSize { Off, Least, Preferred };
template <>
struct EnumNames<FitSize> {
    static constexpr EnumName<FitSize> names[] = {
        {"Off", FitSize::Off}, {"Least", FitSize::Least}, {"Preferred", FitSize::Preferred}};
};

class ContentSizeFitter final : public Component, public LayoutController {
public:
    FitSize Width() const { return fit_[0]; }
    void SetWidth(FitSize fit) { Set(0, fit); }
    FitSize Height() const { return fit_[1]; }
    void SetHeight(FitSize fit) { Set(1, fit); }

    void Arrange(Axis axis) override;
    bool ArrangesChildren() const override { return false; }
    void OnEnable() override { Layout::MarkDirty(Owner()); }

private:
    void Set(int axis, FitSize fit);
    FitSize fit_[2] = {FitSize::Off, FitSize::Off};
};

}  // namespace engine
