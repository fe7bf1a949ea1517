#include "ui/scrollers/ControllableScrollRect.h"

#include "engine/scene/Type.h"

static const auto type = engine::Describe<ControllableScrollRect, engine::ScrollView>("ControllableScrollRect")
                             .Field("canStartDrag", &ControllableScrollRect::canStartDrag)
                             .Field("canContinueDrag", &ControllableScrollRect::canContinueDrag);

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
