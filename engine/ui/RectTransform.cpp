#include "engine/ui/RectTransform.h"

#include "engine/scene/Type.h"
#include "engine/ui/layout/Layout.h"
#include "engine/ui/UIParts.h"

namespace engine {

template <>
struct FieldTraits<std::optional<Insets>> {
    static bool Parse(const FieldSource& source, std::optional<Insets>& insets) {
        return fields::Parse(source, insets.emplace());
    }
    static std::string Text(const std::optional<Insets>&) { return {}; }
};

// --- Fields of content

void RectTransform::SetAnchorSpan(const Span& span) {
    for (Axis axis : kAxes)
        if (Along(anchorMin_, axis) == Along(anchorMax_, axis) && Along(span.from, axis) != Along(span.to, axis))
            Along(sizeDelta_, axis) = Along(anchoredPosition_, axis) = 0;
    SetAnchors(span.from, span.to);
    SetPivot((span.from + span.to) / 2);
}

void RectTransform::SetMargins(const std::optional<Insets>& margins) {
    if (!margins) return;
    Vector2 size = sizeDelta_, position = anchoredPosition_;
    for (Axis axis : kAxes) {
        float from = Along(anchorMin_, axis), to = Along(anchorMax_, axis), pivot = Along(pivot_, axis);
        float low = Along(margins->Low(), axis), high = Along(margins->High(), axis);
        if (from != to) Along(size, axis) = -low - high;
        float length = Along(size, axis);
        if (from == to && from == 1)
            Along(position, axis) = -high - length * (1 - pivot);
        else if (from != to || from == 0)
            Along(position, axis) = low + length * pivot;
    }
    SetSizeDelta(size);
    SetAnchoredPosition(position);
}

DESCRIBE(RectTransform) {
    type.Field("anchor", &Self::Anchors, &Self::SetAnchorSpan);
    PROPERTIES(AnchorMin, AnchorMax);
    type.Field("pivot", &Self::PivotSpot, &Self::SetPivotSpot);
    type.Field("size", &Self::SizeDelta, &Self::SetSizeDelta);
    type.Field("width", &Self::SizeDeltaX, &Self::SetSizeDeltaX);
    type.Field("height", &Self::SizeDeltaY, &Self::SetSizeDeltaY);
    PROPERTIES(Margins);
    type.Field("at", &Self::AnchoredPosition, &Self::SetAnchoredPosition);
}

RectTransform::RectTransform() : parts_(std::make_unique<UIParts>()) {}
RectTransform::~RectTransform() = default;

// --- Values

void RectTransform::SetAnchors(Vector2 min, Vector2 max) {
    if (min == anchorMin_ && max == anchorMax_) return;
    anchorMin_ = min;
    anchorMax_ = max;
    Changed();
}

void RectTransform::SetPivot(Vector2 pivot) {
    if (pivot == pivot_) return;
    pivot_ = pivot;
    Changed();
}

Vector2 RectTransform::AnchoredPosition() const {
    Layout::Finish();
    return anchoredPosition_;
}

void RectTransform::SetAnchoredPosition(Vector2 position) {
    if (position == anchoredPosition_) return;
    anchoredPosition_ = position;
    if (!stale_) Place();
}

Vector2 RectTransform::SizeDelta() const {
    Layout::Finish();
    return sizeDelta_;
}

void RectTransform::SetSizeDelta(Vector2 delta) {
    if (delta == sizeDelta_) return;
    sizeDelta_ = delta;
    Changed();
}

void RectTransform::SetOffsetMin(Vector2 offset) {
    Vector2 step = offset - OffsetMin();
    SetSizeDelta(sizeDelta_ - step);
    SetAnchoredPosition(anchoredPosition_ + step * (Vector2{1, 1} - pivot_));
}

void RectTransform::SetOffsetMax(Vector2 offset) {
    Vector2 step = offset - OffsetMax();
    SetSizeDelta(sizeDelta_ + step);
    SetAnchoredPosition(anchoredPosition_ + step * pivot_);
}

void RectTransform::SetWidth(float width) {
    SetSizeDelta({SizeDelta().x + width - Width(), sizeDelta_.y});
}
void RectTransform::SetHeight(float height) {
    SetSizeDelta({SizeDelta().x, sizeDelta_.y + height - Height()});
}

void RectTransform::PlaceAlong(Axis axis, float distance, float size) {
    const Vector2 min = anchorMin_, max = anchorMax_, delta = sizeDelta_;
    bool down = axis == Axis::Vertical;
    Along(anchorMin_, axis) = Along(anchorMax_, axis) = down ? 1 : 0;
    Along(sizeDelta_, axis) = size;
    Along(anchoredPosition_, axis) = down ? -distance - size * (1 - pivot_.y) : distance + size * pivot_.x;
    if (min != anchorMin_ || max != anchorMax_ || delta != sizeDelta_)
        MarkStale();
    else if (!stale_)
        Place();
}

// --- Place and size

Vector2 RectTransform::Size() const {
    Owner().GetPlacement()->Resolve();
    return size_;
}

Rect RectTransform::LocalRect() const {
    Vector2 size = Size();
    return {-size.x * pivot_.x, -size.y * pivot_.y, size.x, size.y};
}

std::array<Vector3, 4> RectTransform::WorldCorners() const {
    Rect r = LocalRect();
    const Matrix4& world = Owner().WorldMatrix();
    return {world.Point({r.x, r.y}), world.Point({r.x, r.Top()}), world.Point({r.Right(), r.Top()}),
            world.Point({r.Right(), r.y})};
}

void RectTransform::Changed() {
    MarkStale();
    Layout::MarkDirty(Owner());
}

void RectTransform::MarkStale() {
    if (stale_) return;
    stale_ = true;
    Layout::SizeMayChange(*this);
    for (SceneObject* child : Owner().Children())
        if (RectTransform* below = Of(*child)) below->MarkStale();
}

void RectTransform::Resolve() {
    Layout::Finish();
    if (stale_) Place();
}

Vector2 RectTransform::Reference() const {
    const RectTransform* parent = ParentRect();
    if (!parent) return {};
    Vector2 share = anchorMin_ + (anchorMax_ - anchorMin_) * pivot_;
    return parent->size_ * (share - parent->pivot_);
}

void RectTransform::Place() {
    RectTransform* parent = ParentRect();
    if (parent && parent->stale_) parent->Place();
    stale_ = false;
    size_ = sizeDelta_ + (parent ? parent->size_ * (anchorMax_ - anchorMin_) : Vector2{});
    Owner().PlaceLocally(Reference() + anchoredPosition_);
}

void RectTransform::Moved() {
    anchoredPosition_ = static_cast<Vector2>(Owner().LocalPosition()) - Reference();
}

// --- Hierarchy

void RectTransform::OnAttach() {
    Owner().SetPlacement(this);
    for (Component* component : Owner().Components())
        if (component) parts_->Add(*component);
}

void RectTransform::ComponentAdded(Component& component) {
    parts_->Add(component);
    Layout::SizeMayChange(*this);
}

void RectTransform::ParentChanged() {
    MarkStale();
}

void RectTransform::ChildrenChanged() {
    Layout::MarkDirty(Owner());
}

void RectTransform::OnEnable() {
    Layout::SizeMayChange(*this);
    Layout::MarkDirty(Owner());
}

void RectTransform::OnDisable() {
    if (Owner().Parent()) Layout::MarkDirty(*Owner().Parent());
}

}  // namespace engine
