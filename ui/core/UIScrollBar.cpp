#include "ui/core/UIScrollBar.h"

#include <algorithm>

#include "engine/draw/Camera.h"
#include "engine/input/Input.h"
#include "engine/physics/BoxCollider2D.h"
#include "ui/core/UIButton.h"
#include "ui/core/UINineSlice.h"
#include "ui/core/UIScroller.h"
#include "ui/UIManager.h"

using engine::Along;
using engine::Axis;
using engine::Vector2;
using engine::Vector3;

DESCRIBE(UIScrollBar) {
    FIELDS(scroller, minWidth, minHeight, draggable, bg);
    METHODS(Signal_OnScrollbarPressed, Signal_OnScrollbarRelease);
}

static float& LengthOf(UINineSlice& bar, Axis axis) {
    return axis == Axis::Horizontal ? bar.width : bar.height;
}
static float& AlongOf(Vector3& point, Axis axis) {
    return axis == Axis::Horizontal ? point.x : point.y;
}

void UIScrollBar::OnStart() {
    if (draggable && !Get<UIButton>()) {
        auto* button = Owner().AddComponent<UIButton>();
        button->inputLayer = scroller->inputLayer + 2;
        button->onPressedEvent.AddTarget(Owner(), "Signal_OnScrollbarPressed");
        button->onReleaseEvent.AddTarget(Owner(), "Signal_OnScrollbarRelease");
        button->onReleaseOutsideEvent.AddTarget(Owner(), "Signal_OnScrollbarRelease");
    }
    SetBar();
}

void UIScrollBar::SetBar() {
    scrollArea_ = scroller->ScrollArea();
    offset_ = scroller->Offset();
    for (Axis axis : engine::kAxes)
        if (scroller->Scrolls(axis)) PlaceAlong(axis);
    UINineSlice& bar = *Get<UINineSlice>();
    bar.ApplyParameters();
    if (!draggable) return;
    auto* box = Get<engine::BoxCollider2D>();
    box->size = {bar.width, bar.height};
    box->offset = bar.LocalRect().Center();
}

void UIScrollBar::PlaceAlong(Axis axis) {
    UINineSlice& bar = *Get<UINineSlice>();
    const float seen = Along(scrollArea_.Size(), axis), total = Along(scroller->TotalArea().Size(), axis);
    const float least = axis == Axis::Horizontal ? minWidth : minHeight;
    const float length = std::max(std::min(total > 0 ? seen * seen / total : seen, seen), least);
    LengthOf(bar, axis) = length;
    Along(bar.pivot, axis) = length / 2;
    const Vector3 scale = scroller->Owner().Scale();
    Vector3 place = scroller->BarStart(axis);
    AlongOf(place, axis) += (axis == Axis::Horizontal ? scale.x : scale.y) * length / 2;
    Owner().SetPosition(place);
    if (!bg) return;
    LengthOf(*bg, axis) = seen;
    Along(bg->pivot, axis) = seen / 2;
    bg->sortingOrder = bar.sortingOrder - 1;
    bg->ApplyParameters();
    const Vector3 middle = scroller->Owner().ToWorld(scrollArea_.Center());
    AlongOf(place, axis) = axis == Axis::Horizontal ? middle.x : middle.y;
    bg->Owner().SetPosition(place);
}

Vector3 UIScrollBar::PointerInWorld() const {
    return UIManager::Get()->ScreenToWorld(engine::Input::PointerPosition());
}

void UIScrollBar::Signal_OnScrollbarPressed() {
    isDragging_ = draggable;
    lastInputPosition_ = PointerInWorld();
    inputOffset_ = lastInputPosition_ - Owner().Position();
}

void UIScrollBar::UpdateDragging() {
    const Vector3 pointer = PointerInWorld();
    if (AlmostSame(pointer, lastInputPosition_)) return;
    lastInputPosition_ = pointer;
    const UINineSlice& bar = *Get<UINineSlice>();
    const Vector3 start = pointer - inputOffset_ - Vector3(bar.width, bar.height) / 2;
    Vector2 offset = scroller->Offset();
    for (Axis axis : engine::kAxes)
        if (scroller->Scrolls(axis)) Along(offset, axis) = scroller->OffsetFromBarStart(axis, start);
    scroller->SetOffset(offset);
}

void UIScrollBar::OnFrame() {
    if (!scroller) return;
    if (isDragging_) UpdateDragging();
    if (scroller->ScrollArea() != scrollArea_ || scroller->Offset() != offset_) SetBar();
}
