#include "engine/ui/controls/SlideControl.h"

#include <utility>

#include "engine/scene/Type.h"

namespace engine {

DESCRIBE(SlideControl, Selectable) {
    FIELDS(direction, handle, onValueChanged);
}

static Axis AxisOf(SlideDirection direction) {
    return direction < SlideDirection::BottomToTop ? Axis::Horizontal : Axis::Vertical;
}
static bool IsReversed(SlideDirection direction) {
    return direction == SlideDirection::RightToLeft || direction == SlideDirection::TopToBottom;
}

void SlideControl::Span(RectTransform& rect, float from, float to) const {
    if (IsReversed(direction)) from = 1 - std::exchange(to, 1 - from);
    Vector2 min = rect.AnchorMin(), max = rect.AnchorMax();
    Along(min, AxisOf(direction)) = from;
    Along(max, AxisOf(direction)) = to;
    rect.SetAnchors(min, max);
}

std::optional<float> SlideControl::ShareAt(Vector2 screenPoint) const {
    const RectTransform* track = handle ? handle->ParentRect() : RectTransform::Of(Owner());
    std::optional<Vector2> point = track->FromScreen(screenPoint);
    Rect area = track->LocalRect();
    float length = Along(area.Size(), AxisOf(direction));
    if (!point || length <= 0) return {};
    float share = Along(*point - Vector2{area.x, area.y}, AxisOf(direction)) / length;
    return IsReversed(direction) ? 1 - share : share;
}

// A finger on the handle takes hold of it; a finger beside it moves the handle there at once.
void SlideControl::OnPointerDown(PointerEvent& event) {
    Selectable::OnPointerDown(event);
    std::optional<float> share = ShareAt(event.position);
    if (!share || !IsInteractable()) return;
    bool held = handle && handle->ContainsScreenPoint(event.position);
    Vector2 anchors = held ? (handle->AnchorMin() + handle->AnchorMax()) / 2 : Vector2{};
    float middle = Along(anchors, AxisOf(direction));
    grip_ = held ? *share - (IsReversed(direction) ? 1 - middle : middle) : 0;
    if (!held) MoveTo(*share);
}

void SlideControl::OnDrag(PointerEvent& event) {
    std::optional<float> share = ShareAt(event.position);
    if (share && IsInteractable()) MoveTo(*share - grip_);
}

}  // namespace engine
