#pragma once
// A horizontal scroll view that can spring back at one end and stop dead at the other.
#include "engine/ui/controls/ScrollView.h"

class UIScrollRectExtension : public engine::ScrollView {
public:
    // For content that is pulled to the right, and to the left. Only Clamped changes the behaviour of the ScrollView.
    engine::MovementType leftMovementType = engine::MovementType::Elastic;
    engine::MovementType rightMovementType = engine::MovementType::Elastic;
    float delta = 0.1f;  // units that clamped content may go past its end

    void OnDrag(engine::PointerEvent& event) override;
    void OnWheel(engine::PointerEvent& event) override;
    void OnLateFrame() override;

private:
    bool KeepBetweenEnds();
};
