#include "ui/core/UIScroller.h"

#include <algorithm>
#include <cmath>

#include "core/math/VoskMath.h"
#include "engine/draw/MeshRenderer.h"
#include "engine/physics/BoxCollider2D.h"
#include "ui/core/UIButton.h"
#include "ui/UIManager.h"

using engine::Along;
using engine::Clamp;
using engine::Rect;
using engine::Vector2;
using engine::Vector3;
using Axis = engine::Axis;

DESCRIBE(UIScroller) {
    type.Needs<engine::BoxCollider2D>();
    FIELDS(inputLayer, mSpringK, mSpringBounce, mSpringRebound, mDamping, xDragSets, yDragSets, mSnapSpace,
           snapStartXInterval, snapEndXInterval, snapStartYInterval, snapEndYInterval, dampTime, onSnapDataChangedEvent,
           onClickEvent, offsetNode);
    type.Field("mScrollArea", &Self::ScrollArea, &Self::SetScrollArea);
}

static constexpr float kStep = 0.02f, kLongestFrame = 0.04f;  // seconds
static constexpr float kSlowest = 0.4f;                       // it stands still below that speed
static constexpr float kSnapped = 0.01f;                      // near enough to a cell

static float From(const Rect& rect, Axis axis) {
    return axis == Axis::Horizontal ? rect.x : rect.y;
}
static float To(const Rect& rect, Axis axis) {
    return axis == Axis::Horizontal ? rect.Right() : rect.Top();
}
static float Length(const Rect& rect, Axis axis) {
    return Along(rect.Size(), axis);
}

void UIScroller::OnCreate() {
    startInputLayer_ = inputLayer;
    k_.value = mSpringK;
    bounce_.value = mSpringBounce;
    rebound_.value = mSpringRebound;
    SetDamping(mDamping);
    if (!offsetNode) offsetNode = engine::World::Create("offsetNode", &Owner());
    offsetNode->SetLayer(Owner().Layer());
    Gather();
    SetScrollArea(scrollArea_);
}

void UIScroller::OnEnable() {
    offsetNode->SetActive(true);
    if (UIManager* manager = UIManager::Get()) manager->AddScroller(this);
}

void UIScroller::OnDisable() {
    if (offsetNode) offsetNode->SetActive(false);
    if (UIManager* manager = UIManager::Get()) manager->RemoveScroller(this);
}

// --- Content

void UIScroller::Gather() {
    offsetNode->SetLocalPosition({});
    const auto children = Owner().Children();
    for (engine::SceneObject* child : children)
        if (child != offsetNode.Get()) child->SetParent(offsetNode);
    Collect();
}

void UIScroller::BeginAddElements() {
    if (!offsetNode) offsetNode = engine::World::Create("offsetNode", &Owner());
    Collect();
}

void UIScroller::AddElement(engine::SceneObject& element) {
    element.SetParent(offsetNode);
    AddElement(element, element.LocalScale());
}

void UIScroller::AddElement(engine::SceneObject& element, const Vector3& localScale) {
    element.SetParent(offsetNode);
    element.SetLocalScale(localScale);
    elementCount_ = offsetNode->ChildCount();
    Enclose(element);
}

void UIScroller::EndAddElements() {
    if (!isMeasured_) totalArea_ = scrollArea_;
    UpdateOffsetRect();
    UpdateSnapData();
}

void UIScroller::Collect() {
    offsetNode->SetLocalPosition({});
    elementCount_ = offsetNode->ChildCount();
    SetTotalArea();
}

void UIScroller::Enclose(const engine::SceneObject& element) {
    for (const engine::Renderer* renderer : element.GetAllBelow<engine::Renderer>(true))
        ExtendsAreaBounds(renderer->WorldBounds());
    for (UIButton* button : element.GetAllBelow<UIButton>(true)) {
        button->inputLayer = startInputLayer_ + 1;
        buttons_.emplace_back(button);
    }
}

void UIScroller::ExtendsAreaBounds(const engine::Bounds& worldBounds) {
    engine::Bounds all = engine::Moved(worldBounds, offsetNode->WorldMatrix().Inverse());
    if (isMeasured_) {
        all.Include({totalArea_.x, totalArea_.y, 0});
        all.Include({totalArea_.Right(), totalArea_.Top(), 0});
    }
    totalArea_ = {all.Min().x, all.Min().y, all.Size().x, all.Size().y};
    isMeasured_ = true;
}

void UIScroller::SetTotalArea() {
    isMeasured_ = false;
    buttons_.clear();
    Enclose(*offsetNode);
    if (!isMeasured_) totalArea_ = scrollArea_;
    UpdateOffsetRect();
}

void UIScroller::SetScrollArea(const Rect& area) {
    scrollArea_ = area;
    if (!offsetNode) return;
    auto* box = Get<engine::BoxCollider2D>();
    box->offset = area.Center();
    box->size = area.Size();
    UpdateOffsetRect();
    UpdateSnapData();
}

bool UIScroller::Contains(Vector2 worldPoint) const {
    return scrollArea_.Contains(Vector2(Owner().ToLocal({worldPoint, Owner().Position().z})));
}

// --- Offset

UIScroller::Range UIScroller::OffsetRange(Axis axis) const {
    if (!Scrolls(axis)) return {};
    const float from = To(scrollArea_, axis) - To(totalArea_, axis);
    const float to = From(scrollArea_, axis) - From(totalArea_, axis);
    if (from <= to) return {from, to};
    const float rest = axis == Axis::Horizontal ? to : from;  // small content lies at the left and at the top
    return {rest, rest};
}

Rect UIScroller::OffsetRect() const {
    const Range x = OffsetRange(Axis::Horizontal), y = OffsetRange(Axis::Vertical);
    return {x.from, y.from, x.to - x.from, y.to - y.from};
}

UIScroller::Range UIScroller::ExtraRange(Axis axis) const {
    if (!Scrolls(axis)) return {};
    const Range range = OffsetRange(axis);
    const float more = std::min(Length(totalArea_, axis), Length(scrollArea_, axis));
    return {range.from - more, range.to + more};
}

void UIScroller::UpdateOffsetRect() {
    for (Axis axis : engine::kAxes) Along(offset_, axis) = ExtraRange(axis).Clamped(Along(offset_, axis));
}

void UIScroller::SetOffset(Vector2 offset) {
    offset_ = offset;
    wayBack_ = {};  // no spring has brought it there
    for (SnapState& snap : snaps_) snap.isEasing = false;
    UpdateOffsetRect();
    UpdateSnapData();
}

void UIScroller::SetOffsetVelocity(Vector2 velocity) {
    velocity_ = {Clamp(velocity.x, -maxSpeed, maxSpeed), Clamp(velocity.y, -maxSpeed, maxSpeed)};
}

void UIScroller::SetIsDragging(bool dragging) {
    if (dragging == isDragging_) return;
    isDragging_ = dragging;
    if (dragging) k_ = bounce_ = rebound_ = {};
    for (const auto& button : buttons_) {
        if (!button) continue;
        button->inputLayer = dragging ? -1 : startInputLayer_ + 1;
        if (dragging && !button->IsDisabled()) button->SetState(UIButton::StateType::Normal);
    }
}

// --- Cells

int UIScroller::SnapInInterval(Axis axis, int index) const {
    return axis == Axis::Horizontal ? Clamp(index, snapStartXInterval, snapEndXInterval)
                                    : Clamp(index, snapStartYInterval, snapEndYInterval);
}

UIScroller::SnapState& UIScroller::AimAtSnap(Axis axis, int index) {
    SnapState& snap = snaps_[static_cast<int>(axis)];
    snap.index = SnapInInterval(axis, index);
    snap.target = static_cast<float>(snap.index) * Along(mSnapSpace, axis);
    return snap;
}

void UIScroller::JumpToSnap(Axis axis, int index) {
    SnapState& snap = AimAtSnap(axis, index);
    snap.isEasing = false;
    Along(offset_, axis) = snap.target;
}

void UIScroller::EaseToSnap(Axis axis, int index) {
    if (DragSets(axis) == DragActions::Snap) AimAtSnap(axis, index).isEasing = true;
}

void UIScroller::UpdateSnapData() {
    int changes = 0;
    for (Axis axis : engine::kAxes) {
        SnapState& snap = snaps_[static_cast<int>(axis)];
        const float cell = Along(mSnapSpace, axis);
        if (DragSets(axis) != DragActions::Snap || cell <= 0 || snap.isEasing) continue;
        const int nearest = engine::CeilToInt(Along(offset_, axis) / cell - 0.5f);  // halfway: the lower cell
        const int index = SnapInInterval(axis, nearest);
        changes += index != snap.index;
        snap.index = index;
        snap.target = static_cast<float>(index) * cell;
    }
    while (changes-- > 0) onSnapDataChangedEvent.Invoke(this);
}

// --- Motion

void UIScroller::Spring::Approach(float goal, float time, float step) {
    value = engine::SmoothDamp(value, goal, velocity, time, goal / time, step);
}

float UIScroller::SpringForce(Axis axis) {
    float& at = Along(offset_, axis);
    const float speed = Along(velocity_, axis);
    auto pull = [&](float way, float strength) {
        return way * strength - speed * (way * speed >= 0 ? rebound_.value : bounce_.value);
    };
    if (DragSets(axis) == DragActions::Snap && Along(mSnapSpace, axis) > 0) {
        SnapState& snap = snaps_[static_cast<int>(axis)];
        const float way = snap.target - at;
        if (std::abs(way) > kSnapped) return pull(way, k_.value);
        at = snap.target;
        snap.isEasing = false;
        return 0;
    }
    const Range range = OffsetRange(axis);
    float& wayBack = Along(wayBack_, axis);
    if (at < range.from || at > range.to) {
        wayBack = range.Clamped(at) - at;
        return pull(wayBack, mSpringK);
    }
    if (wayBack != 0) {  // it has arrived at the edge, and stays there
        at = wayBack > 0 ? range.from : range.to;
        Along(velocity_, axis) = wayBack = 0;
    }
    return 0;
}

void UIScroller::UpdateScroller(float deltaTime, bool held) {
    if (!offsetNode) return;
    if (Owner().ChildCount() > 1 || offsetNode->ChildCount() != elementCount_) Gather();
    const float time = std::min(deltaTime, kLongestFrame);
    offset_ += velocity_ * time;
    velocity_ *= std::pow(1 - damping_, time);
    if (velocity_.Length() <= kSlowest) velocity_ = {};
    UpdateOffsetRect();
    offsetNode->SetLocalPosition(offset_);
    UpdateSnapData();
    if (elementCount_ == 0 || held || time < Vosk::Math::VoskMath::Epsilon) return;
    for (float left = time; left > 0; left -= kStep) {
        const float step = std::min(left, kStep);
        k_.Approach(mSpringK, dampTime, step);
        bounce_.Approach(mSpringBounce, dampTime, step);
        rebound_.Approach(mSpringRebound, dampTime, step);
        const Vector2 force(SpringForce(Axis::Horizontal), SpringForce(Axis::Vertical));
        SetOffsetVelocity(velocity_ + force * step);
    }
}

// --- Scroll bars

float UIScroller::BarWay(Axis axis) const {
    const float total = Length(totalArea_, axis), seen = Length(scrollArea_, axis);
    return total > seen ? seen * (total - seen) / total : 0;
}

Vector3 UIScroller::BarStart(Axis axis) const {
    const Range range = OffsetRange(axis);
    const float share = engine::InverseLerp(range.from, range.to, Along(offset_, axis));
    const float along = From(scrollArea_, axis) + BarWay(axis) * (1 - share);
    return Owner().ToWorld(axis == Axis::Horizontal ? Vector3(along, scrollArea_.y)
                                                    : Vector3(scrollArea_.Right(), along));
}

float UIScroller::OffsetFromBarStart(Axis axis, const Vector3& worldPoint) const {
    const float along = Along(Vector2(Owner().ToLocal(worldPoint)), axis) - From(scrollArea_, axis);
    const float way = BarWay(axis);
    const Range range = OffsetRange(axis);
    return engine::Lerp(range.from, range.to, way > 0 ? 1 - along / way : 0);
}
