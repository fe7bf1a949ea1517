#pragma once
// Scales its object so that what it holds fits into its parent.
#include "engine/scene/Component.h"
#include "engine/ui/layout/Layout.h"

namespace engine {

class ScaleToFit final : public Component, public LayoutController {
public:
    Vector2 room{100, 100};  // its content's size at scale 1; height 0: the preferred height
    float largest = 1;       // scale

    void Arrange(Axis axis) override;
    bool ArrangesChildren() const override { return false; }
    void OnEnable() override { Layout::MarkDirty(Owner()); }
};

}  // namespace engine
