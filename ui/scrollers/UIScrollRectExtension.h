#pragma once
// A scroll view that springs back at one side and stops dead at the other.
#include "engine/ui/controls/ScrollView.h"

class UIScrollRectExtension : public engine::ScrollView {
public:
    // Of content that is pulled to the right, and to the left. Only Clamped differs from the view's own movement.
    engine::MovementType leftMovementType = engine::MovementType::Elastic;
    engine::MovementType rightMovementType = engine::MovementType::Elastic;
    float delta = 0.1f;  // units by which it may pass

    void OnDrag(engine::PointerEvent& event) override;
    void OnWheel(engine::PointerEvent& event) override;
    void OnLateFrame() override;

private:
    bool KeepBetweenEnds();
};
