#include "engine/ui/controls/ScrollView.h"

#include <algorithm>
#include <limits>
#include <utility>

#include "engine/scene/Time.h"
#include "engine/scene/Type.h"

namespace engine {

DESCRIBE(ScrollView) {
    type.Needs<RectTransform>();
    FIELDS(content, viewport, horizontalBar, verticalBar, horizontal, vertical, movement, elasticity, inertia, slowing,
           wheelStep, onValueChanged);
}

void ScrollView::LetGo() {
    finger_.reset();
    velocity_ = {};
}

// --- Position of the content

ScrollView::Extent ScrollView::ExtentAlong(Axis axis) const {
    RectTransform& view = View();
    Matrix4 toView = view.Owner().WorldMatrix().Inverse() * content->Owner().WorldMatrix();
    Rect own = content->LocalRect(), window = view.LocalRect();
    Vector2 a = static_cast<Vector2>(toView.Point({own.x, own.y, 0})),
            b = static_cast<Vector2>(toView.Point({own.Right(), own.Top(), 0}));
    Extent extent{std::min(Along(a, axis), Along(b, axis)), std::max(Along(a, axis), Along(b, axis)),
                  Along(Vector2{window.x, window.y}, axis), Along(Vector2{window.Right(), window.Top()}, axis)};
    // Content that is smaller than the view is aligned in it by its pivot.
    float spare = extent.viewTo - extent.viewFrom - (extent.to - extent.from), pivot = Along(content->Pivot(), axis);
    if (spare > 0) extent.from -= spare * pivot, extent.to += spare * (1 - pivot);
    return extent;
}

float ScrollView::Excess(Axis axis, float step) const {
    if (movement == MovementType::Unrestricted) return 0;
    Extent e = ExtentAlong(axis);
    if (e.from + step > e.viewFrom) return e.from + step - e.viewFrom;
    return std::min(e.to + step - e.viewTo, 0.0f);
}

Vector2 ScrollView::NormalizedPosition() const {
    Vector2 position;
    if (!content) return position;
    for (Axis axis : kAxes) {
        Extent e = ExtentAlong(axis);
        float hidden = e.to - e.from - (e.viewTo - e.viewFrom);
        Along(position, axis) = hidden > 0.01f ? (e.viewFrom - e.from) / hidden : axis == Axis::Vertical;
    }
    return position;
}

void ScrollView::SetNormalizedPosition(Vector2 wanted) {
    if (!content) return;
    Vector2 position = content->AnchoredPosition();
    for (Axis axis : kAxes) {
        Extent e = ExtentAlong(axis);
        float hidden = std::max(e.to - e.from - (e.viewTo - e.viewFrom), 0.0f);
        Along(position, axis) += e.viewFrom - hidden * Along(wanted, axis) - e.from;
    }
    MoveContent(position);
}

void ScrollView::MoveContent(Vector2 position) {
    Vector2 now = content->AnchoredPosition();
    content->SetAnchoredPosition({horizontal ? position.x : now.x, vertical ? position.y : now.y});
}

// --- Finger and wheel

void ScrollView::OnDragPrepared(PointerEvent& event) {
    // A press on running content only stops it. Controls that lie over the list and don't move are clicked as usual.
    const bool isOnContent = content && event.object && event.object->IsChildOf(content->Owner());
    if (runs_ && isOnContent) event.clicked = event.pressed = nullptr;
    velocity_ = {};
}

void ScrollView::OnBeginDrag(PointerEvent& event) {
    if (!content || finger_.value_or(event.finger) != event.finger) return;
    finger_ = event.finger;
    dragPoint_ = View().FromScreen(event.position);
    dragStart_ = content->AnchoredPosition();
}

// Beyond an end the content follows the finger less and less.
static float Stretched(float excess, float view) {
    return view > 0 ? std::copysign(1 - 1 / (std::abs(excess) * 0.55f / view + 1), excess) * view : 0;
}

void ScrollView::OnDrag(PointerEvent& event) {
    std::optional<Vector2> point =
        content && finger_ == event.finger ? View().FromScreen(event.position) : std::nullopt;
    if (!point || !dragPoint_) return;
    Vector2 now = content->AnchoredPosition(), position = dragStart_ + *point - *dragPoint_;
    for (Axis axis : kAxes) {
        float excess = Excess(axis, Along(position, axis) - Along(now, axis));
        Along(position, axis) -= excess;
        if (movement == MovementType::Elastic) Along(position, axis) += Stretched(excess, Along(View().Size(), axis));
    }
    MoveContent(position);
    isMeasured_ = event.seconds > 0;
    if (isMeasured_) MeasureSpeed(event.seconds);
}

// Averages the speed; the result is the same at each frame rate.
void ScrollView::MeasureSpeed(float seconds) {
    if (!inertia) return;
    const Vector2 speed = (content->AnchoredPosition() - lastPosition_) / seconds;
    const int count = std::max(RoundToInt(seconds * 60), 1);
    for (int i = 0; i < count; ++i) velocity_ = Lerp(velocity_, speed, seconds / static_cast<float>(count) * 10);
    lastPosition_ = content->AnchoredPosition();
}

void ScrollView::OnEndDrag(PointerEvent& event) {
    if (finger_ == event.finger) finger_.reset();
}

void ScrollView::OnWheel(PointerEvent& event) {
    if (!content) return;
    velocity_ = {};
    Axis axis = vertical ? Axis::Vertical : Axis::Horizontal;
    float step = event.wheel * (vertical ? -wheelStep : wheelStep);
    Vector2 position = content->AnchoredPosition();
    Along(position, axis) += step - Excess(axis, step);
    MoveContent(position);
}

// --- Inertia and springs

float ScrollView::Glide(Axis axis, float seconds) {
    float at = Along(content->AnchoredPosition(), axis), &speed = Along(velocity_, axis);
    float excess = Excess(axis, 0);
    if (movement == MovementType::Elastic && std::abs(excess) > 0.01f) {
        at = SmoothDamp(at, at - excess, speed, elasticity, std::numeric_limits<float>::infinity(), seconds);
    } else {
        speed *= inertia ? std::pow(slowing, seconds) : 0;
        at += speed * seconds;
    }
    if (std::abs(speed) < 1) speed = 0;
    if (movement == MovementType::Clamped) {
        float beyond = Excess(axis, at - Along(content->AnchoredPosition(), axis));
        if (beyond != 0) speed = 0;
        at -= beyond;
    }
    return at;
}

void ScrollView::OnLateFrame() {
    float seconds = Time::UnscaledDelta();
    if (!content || seconds <= 0) return;
    FollowBar(horizontalBar, Axis::Horizontal);
    FollowBar(verticalBar, Axis::Vertical);
    const bool isMeasured = std::exchange(isMeasured_, false);
    if (!finger_) {
        if (!steered_) MoveContent({Glide(Axis::Horizontal, seconds), Glide(Axis::Vertical, seconds)});
    } else if (!isMeasured) {
        MeasureSpeed(seconds);
    }
    // The smaller of both speeds counts, because other code may hold the content where it is.
    runs_ = std::min(Distance(content->AnchoredPosition(), lastPosition_) / seconds, velocity_.Length()) > kAimable;
    lastPosition_ = content->AnchoredPosition();
    const Vector2 before = std::exchange(shown_, NormalizedPosition());
    ShowOnBar(horizontalBar, Axis::Horizontal);
    ShowOnBar(verticalBar, Axis::Vertical);
    if (shown_ != before) onValueChanged.Invoke(shown_);
}

void ScrollView::FollowBar(const Scrollbar* bar, Axis axis) {
    if (!bar || Along(onBars_, axis) < 0 || bar->Value() == Along(onBars_, axis)) return;
    Vector2 position = NormalizedPosition();
    Along(position, axis) = bar->Value();
    velocity_ = {};
    SetNormalizedPosition(position);
}

void ScrollView::ShowOnBar(Scrollbar* bar, Axis axis) {
    if (!bar) return;
    Extent e = ExtentAlong(axis);
    bar->SetSize((e.viewTo - e.viewFrom) / std::max(e.to - e.from, 0.01f));
    bar->SetValue(Along(shown_, axis));
    Along(onBars_, axis) = bar->Value();
}

}  // namespace engine
