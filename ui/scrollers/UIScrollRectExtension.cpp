#include "ui/scrollers/UIScrollRectExtension.h"

#include "engine/scene/Type.h"

using engine::MovementType;

DESCRIBE(UIScrollRectExtension, engine::ScrollView) {
    FIELDS(leftMovementType, rightMovementType, delta);
}

// True when the content had to be moved back.
bool UIScrollRectExtension::KeepBetweenEnds() {
    if (!content) return false;
    float x = content->AnchoredPosition().x;
    if (x > delta && leftMovementType == MovementType::Clamped)
        content->SetAnchoredX(delta);
    else if (x < -delta && rightMovementType == MovementType::Clamped)
        content->SetAnchoredX(-delta);
    else
        return false;
    return true;
}

void UIScrollRectExtension::OnDrag(engine::PointerEvent& event) {
    ScrollView::OnDrag(event);
    KeepBetweenEnds();
}

void UIScrollRectExtension::OnWheel(engine::PointerEvent& event) {
    ScrollView::OnWheel(event);
    if (KeepBetweenEnds()) StopMovement();
}

void UIScrollRectExtension::OnLateFrame() {
    ScrollView::OnLateFrame();
    if (KeepBetweenEnds()) StopMovement();
}
