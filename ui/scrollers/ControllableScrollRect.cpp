#include "ui/scrollers/ControllableScrollRect.h"

#include "engine/scene/Type.h"

DESCRIBE(ControllableScrollRect, engine::ScrollView) {
    FIELDS(canStartDrag, canContinueDrag);
}

void ControllableScrollRect::OnBeginDrag(engine::PointerEvent& event) {
    if (!canStartDrag) return;
    OnUserDrag.Invoke(this);
    ScrollView::OnBeginDrag(event);
}

void ControllableScrollRect::OnDrag(engine::PointerEvent& event) {
    if (canContinueDrag)
        ScrollView::OnDrag(event);
    else
        LetGo();
}
