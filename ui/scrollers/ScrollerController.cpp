#include "ui/scrollers/ScrollerController.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "core/TimeManager.h"
#include "engine/draw/Screen.h"
#include "engine/input/Input.h"
#include "engine/scene/Type.h"
#include "engine/ui/controls/ScrollView.h"

using engine::Along;
using engine::RectTransform;
using engine::SceneObject;
using engine::Vector2;
using engine::Vector3;

DESCRIBE(ScrollerController) {
    type.Needs<engine::ScrollView>();
    FIELDS(scrollerContent, horizontal, scrollTotItems, initOnStart, itemsMargin, itemsSpace, slideVelThreshold,
           lerpCoeff, itemSize, offset, snappingOn, itemsScaleOut, autoResizeOnAwake, changeLastSiblingEnabled,
           disactivateItemsOutOfScroll, mirrorHorizontal, onActualItemIdxChanged);
    METHODS(GetActualItemIdx, SetScrollActualItemIdx, GoToNext, GoToPrevious);
}

void ScrollerController::OnCreate() {
    if (!autoResizeOnAwake) return;
    Vector2 screen = engine::Screen::Size();
    float factor = horizontal ? screen.x / 640 : screen.y / 960;
    for (float* size : {&itemsMargin, &itemsSpace, &itemSize}) *size *= factor;
}

void ScrollerController::OnStart() {
    if (initOnStart) Init(-1, 0);
}

void ScrollerController::Init(int preSize, int scrollId) {
    items.clear();
    for (SceneObject* child : scrollerContent->Children()) {
        if (std::find(itemsPool.begin(), itemsPool.end(), child) == itemsPool.end()) itemsPool.push_back(child);
        if (child->IsActiveSelf()) items.push_back(child);
    }
    scrollTotItems = preSize < 0 ? static_cast<int>(items.size()) : preSize;
    dragging_ = haveToSnap_ = false;
    scrollRect_ = Get<engine::ScrollView>();
    EndGlide();
    scrollRect_->onValueChanged.Remove(this);
    scrollRect_->onValueChanged.Add(this, &ScrollerController::FollowCurrentItem);  // before the frame is drawn
    if (horizontal) scrollRect_->wheelStep = 0;                                     // see OnWheel
    if (horizontal)
        Content().SetWidth(Length());
    else
        Content().SetHeight(Length());
    for (size_t i = 0; i < items.size(); ++i) Place(*items[i], ToLayout(Distance(static_cast<float>(i))));
    SetScrollActualItemIdx(scrollId);
}

// --- Positions

float ScrollerController::Distance(float idx) const {
    return itemsMargin + itemSize / 2 + (itemSize + itemsSpace) * idx;
}

float ScrollerController::Length() const {
    return std::max(Distance(0) + Distance(static_cast<float>(scrollTotItems - 1)), 0.0f);
}

float ScrollerController::ToLayout(float distance) const {
    return horizontal && !mirrorHorizontal ? distance - Length() / 2 : Length() / 2 - distance;
}

float ScrollerController::FromLayout(float place) const {
    return Length() / 2 + (horizontal && !mirrorHorizontal ? place : -place);
}

float ScrollerController::ContentPosition() const {
    return Along(static_cast<Vector2>(scrollerContent->LocalPosition()), Axis());
}

void ScrollerController::MoveContent(float position) {
    Vector2 place = static_cast<Vector2>(scrollerContent->LocalPosition());
    Along(place, Axis()) = position;
    scrollerContent->SetLocalPosition(place);
}

float ScrollerController::GetNormalizedScrollPos() const {
    float first = Distance(0), last = Distance(static_cast<float>(scrollTotItems - 1));
    return first == last ? 1 : (FromLayout(offset - ContentPosition()) - first) / (last - first);
}

void ScrollerController::SetNormalizedScrollPos(float position) {
    MoveContent(Along(IdxToPosition(position * static_cast<float>(scrollTotItems - 1)), Axis()));
}

Vector2 ScrollerController::IdxToPosition(float idx) const {
    Vector2 place = static_cast<Vector2>(scrollerContent->LocalPosition());
    Along(place, Axis()) = offset - ToLayout(Distance(idx));
    return place;
}

Vector2 ScrollerController::IdxToLocalPosition(float idx) const {
    Vector2 place = static_cast<Vector2>(scrollerContent->LocalPosition());
    Along(place, Axis()) = ToLayout(Distance(idx));
    return place;
}

int ScrollerController::NearestIdx(float normalized) const {
    if (scrollTotItems < 2) return scrollTotItems - 1;
    float idx = engine::Clamp01(normalized) / NormalizedStep();
    return engine::Clamp(static_cast<int>(std::ceil(idx - 0.5f)), 0, scrollTotItems - 1);  // halfway: the lower one
}

void ScrollerController::Place(SceneObject& item, float along) {
    item.SetLocalPosition(horizontal ? Vector3{along, 0.5f} : Vector3{0.5f, along});
}

// --- Going to an item

void ScrollerController::SetScrollActualItemIdx(int value) {
    scrollActualItemIdx = value;
    SetNormalizedScrollPos(scrollTotItems < 2 ? 0 : static_cast<float>(value) * NormalizedStep());
    onActualItemIdxChanged.Invoke(value);
    BringToFront(value);
    ScaleItems();
    if (scrollRect_) scrollRect_->LetGo();
    SettleSoon();
}

void ScrollerController::Step(int by) {
    int idx = NearestIdx(GetNormalizedScrollPos()) + by;
    if (idx < 0 || idx >= scrollTotItems) return;
    GlideTo(idx);
    scrollActualItemIdx = idx;
    onActualItemIdxChanged.Invoke(idx);
    BringToFront(idx);
}

void ScrollerController::GlideTo(int idx) {
    lerping_ = true;
    haveToSnap_ = false;
    snapIdx_ = idx;
    SteerView();
}

void ScrollerController::EndGlide() {
    lerping_ = false;
    SteerView();
}

// Stops the ScrollView's own movement during a glide, and while the list fits into the view: the ScrollView would move
// such a list to its middle.
void ScrollerController::SteerView() {
    const bool fits = withDragLimit_ && minPos_ == maxPos_;
    if (scrollRect_) scrollRect_->Steer(lerping_ || fits);
}

void ScrollerController::SettleSoon() {
    haveToSnap_ = true;
    checkVel_ = false;
    maxVel_ = 0;
}

SceneObject* ScrollerController::ItemAt(int idx) const {
    return idx >= 0 && idx < static_cast<int>(items.size()) ? items[static_cast<size_t>(idx)].Get() : nullptr;
}

void ScrollerController::BringToFront(int idx) {
    SceneObject* item = changeLastSiblingEnabled ? ItemAt(idx) : nullptr;
    if (item) item->SetAsLastSibling();
}

void ScrollerController::SetupMinMaxDragIdx(float minDragIdx, float maxDragIdx) {
    withDragLimit_ = true;
    dragMinIdx_ = minDragIdx;
    dragMaxIdx_ = maxDragIdx;
    float a = Along(IdxToPosition(minDragIdx), Axis()), b = Along(IdxToPosition(maxDragIdx), Axis());
    minPos_ = std::min(a, b);
    maxPos_ = std::max(a, b);
    SteerView();
}

int ScrollerController::WithinDragLimit(int idx) const {
    if (!withDragLimit_) return idx;
    return static_cast<int>(engine::Clamp(static_cast<float>(idx), dragMinIdx_, dragMaxIdx_));
}

// --- Finger and wheel

void ScrollerController::FollowFinger() {
    if (!snappingOn || !scrollRect_) return;
    const bool wasDragging = std::exchange(dragging_, scrollRect_->IsDragging());
    if (dragging_ && lerping_) EndGlide();
    if (wasDragging && !dragging_) SettleSoon();
}

// The wheel turns a carousel item by item. A vertical list moves freely, as its ScrollView does it.
void ScrollerController::OnWheel(engine::PointerEvent&) {
    if (!horizontal) return StopAtEnds();
    const int notches = engine::Input::WheelNotches();
    if (!snappingOn || dragging_ || notches == 0) return;
    const int from = lerping_ ? snapIdx_ : scrollActualItemIdx;
    GlideTo(WithinDragLimit(std::clamp(from - notches, 0, std::max(scrollTotItems - 1, 0))));
}

// Keeps the wheel from moving a list past its first and last item; only a finger can do that.
void ScrollerController::StopAtEnds() {
    if (lerping_) EndGlide();
    if (!snappingOn || !withDragLimit_ || dragging_) return;
    FollowCurrentItem();  // its listener may change the offset
    const float idx = GetNormalizedScrollPos() / NormalizedStep();
    SetNormalizedScrollPos(engine::Clamp(idx, std::ceil(dragMinIdx_), std::floor(dragMaxIdx_)) * NormalizedStep());
}

// --- Each frame

void ScrollerController::OnFrame() {
    if (!snappingOn || !scrollRect_) return;
    FollowFinger();
    bool moves = haveToSnap_ || dragging_ || lerping_;
    if (haveToSnap_ && !dragging_) DecideSnap();
    if (lerping_) Glide();
    if (scrollTotItems > 0) KeepWithinDragLimit();
    if (moves) ScaleItems();
    FollowCurrentItem();
    if (scrollTotItems > 0) ShowItemsInView();
}

void ScrollerController::DecideSnap() {
    if (!checkVel_) {
        checkVel_ = true;
        return;
    }
    Vector2 velocity = scrollRect_->Velocity();
    float speed = velocity.Length();
    bool back = horizontal ? (mirrorHorizontal ? velocity.x < 0 : velocity.x > 0) : velocity.y < 0;
    maxVel_ = back ? std::max(maxVel_, speed) : std::min(maxVel_, -speed);
    if (speed >= slideVelThreshold) return;

    float position = GetNormalizedScrollPos();
    int idx = WithinDragLimit(NearestIdx(position));
    float there = static_cast<float>(idx) * NormalizedStep();
    if (maxVel_ < -10 && position > there && idx < scrollTotItems - 1) {
        if (!withDragLimit_ || static_cast<float>(idx + 1) <= dragMaxIdx_) ++idx;
    } else if (maxVel_ > 10 && position < there && idx > 0) {
        if (!withDragLimit_ || static_cast<float>(idx - 1) >= dragMinIdx_) --idx;
    }
    GlideTo(idx);
}

void ScrollerController::Glide() {
    float goal = static_cast<float>(snapIdx_) * NormalizedStep();
    float position = engine::Lerp(GetNormalizedScrollPos(), goal, TimeManager::deltaTime() * lerpCoeff);
    if (std::abs(position - goal) < std::min(0.0003f, NormalizedStep() * 0.03f)) {
        position = goal;
        EndGlide();
    }
    SetNormalizedScrollPos(position);
}

void ScrollerController::KeepWithinDragLimit() {
    float position = ContentPosition();
    if (!withDragLimit_ || (position >= minPos_ && position <= maxPos_)) return;
    MoveContent(engine::Clamp(position, minPos_, maxPos_));
    scrollRect_->StopMovement();
}

void ScrollerController::FollowCurrentItem() {
    if (!snappingOn || scrollTotItems <= 0) return;
    int idx = NearestIdx(GetNormalizedScrollPos());
    bool isAhead = lerping_ && scrollActualItemIdx == snapIdx_;  // the glide to the new current item is still under way
    if (idx == scrollActualItemIdx || isAhead) return;
    scrollActualItemIdx = idx;
    onActualItemIdxChanged.Invoke(idx);
    BringToFront(idx);
}

// An item's position in the content; also for an item that is outside it at the moment.
static Vector2 PlaceIn(const RectTransform& content, const RectTransform& item) {
    Vector2 pinned = item.AnchorMin() + (item.AnchorMax() - item.AnchorMin()) * item.Pivot();
    return item.AnchoredPosition() + content.Size() * (pinned - content.Pivot());
}

void ScrollerController::ShowItemsInView() {
    if (!disactivateItemsOutOfScroll) return;
    const engine::Matrix4 toView = Owner().WorldMatrix().Inverse() * scrollerContent->WorldMatrix();
    Vector2 view = RectTransform::Of(Owner())->Size();
    float half = horizontal ? view.x / 2 : view.y / 2 + itemSize * 2;
    const auto all = items;  // hooks may change the list
    for (size_t i = 0; i < all.size() && static_cast<int>(i) < scrollTotItems; ++i) {
        if (!all[i]) continue;
        Vector3 place = toView.Point(PlaceIn(Content(), *RectTransform::Of(*all[i])));
        float at = Along(static_cast<Vector2>(place), Axis());
        float nearer = std::min(std::abs(at - itemSize / 2), std::abs(at + itemSize / 2));
        bool visible = horizontal ? nearer < half : nearer <= half;
        if (visible == all[i]->IsActiveSelf()) continue;
        all[i]->SetActive(visible);
        all[i]->SetParent(visible ? scrollerContent.Get() : Owner().Parent(), false);
    }
}

// Items beside the current one shrink, and close up towards it.
void ScrollerController::ScaleItems() {
    if (itemsScaleOut == 1 || itemSize <= 0) return;
    const engine::Matrix4 toView = Owner().WorldMatrix().Inverse() * scrollerContent->WorldMatrix();
    for (size_t i = 0; i < items.size(); ++i) {
        if (!items[i]) continue;
        float along = ToLayout(Distance(static_cast<float>(i)));
        Vector3 place = toView.Point(horizontal ? Vector3{along, 0.5f} : Vector3{0.5f, along});
        float at = Along(static_cast<Vector2>(place), Axis());
        float scale = engine::Lerp(1, itemsScaleOut, std::abs(at) / itemSize);
        Place(*items[i], along + (at > 0 ? -1.0f : 1.0f) * (1 - scale) * itemSize / 2);
        items[i]->SetLocalScale({scale, scale, scale});
    }
}

// --- The pool

SceneObject* ScrollerController::GetItemFromPool(int idx, bool activating) {
    SceneObject* item = idx >= 0 && idx < ItemsPoolSize() ? itemsPool[static_cast<size_t>(idx)].Get() : nullptr;
    if (!item) return nullptr;
    if (item->Parent() != scrollerContent) {
        item->SetParent(scrollerContent, false);
        if (activating) item->SetActive(true);
    }
    item->SetSiblingIndex(idx);
    return item;
}

void ScrollerController::SetPoolItemAt(int idx, SceneObject* item) {
    if (idx < 0) return;
    if (idx >= ItemsPoolSize()) itemsPool.resize(static_cast<size_t>(idx) + 1);
    itemsPool[static_cast<size_t>(idx)] = item;
}

void ScrollerController::ClearPoolItemAt(int idx, bool destroy) {
    if (idx < 0 || idx >= ItemsPoolSize()) return;
    engine::Ref<SceneObject> item = std::exchange(itemsPool[static_cast<size_t>(idx)], nullptr);
    if (destroy && item) item->Destroy();
}

void ScrollerController::DeattachChild(int idx) {
    SceneObject* child = scrollerContent->Child(idx);
    if (!child) return;
    child->SetParent(Owner().Parent(), false);
    child->SetActive(false);
}
