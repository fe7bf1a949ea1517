#include "ui/scrollers/SScrollerController.h"

#include <algorithm>
#include <cmath>
#include <cstdlib>

#include "core/TimeManager.h"
#include "engine/scene/Time.h"
#include "engine/scene/Type.h"
#include "engine/scene/World.h"
#include "engine/ui/controls/ScrollView.h"

namespace UI::SmartScroller {

using engine::Vector2;

DESCRIBE(SScrollItem) {}

DESCRIBE(SScrollerController) {
    FIELDS(content, parent, snappingOn);
}

engine::ScrollView* SScrollerController::ScrollRect() {
    if (scrollRect_) return scrollRect_;
    scrollRect_ = Get<engine::ScrollView>();
    if (scrollRect_)
        scrollRect_->onValueChanged.Add(this, &SScrollerController::BindRows);  // before the frame is drawn
    return scrollRect_;
}

void SScrollerController::Setup(SScrollItem* prefab, int count, int startIndex, float pivot) {
    itemPrefab_ = prefab;
    for (SScrollItemData& row : poolItems_) row.index = -1;
    itemsCount_ = std::max(count, 0);
    CountRows();
    activeCount_ = visibleCount_ + extraItemsCount;
    content->SetHeight(childSize_.y * static_cast<float>(itemsCount_));
    futureUpdateTime_ = -1;
    forceUpdate_ = true;
    MakeRows();
    for (auto row = poolItems_.begin() + activeCount_; row != poolItems_.end(); ++row)
        row->scrollItem->Owner().SetActive(false);  // the view was larger before
    SetCurrentIndex(startIndex, pivot);
    OnSetup.Invoke();
}

void SScrollerController::SetDirty() {
    parentSize_ = parent->Size();
    if (itemPrefab_) childSize_ = engine::RectTransform::Of(itemPrefab_->Owner())->SizeDelta();
}

void SScrollerController::CountRows() {
    SetDirty();
    visibleCount_ = childSize_.y > 0 ? std::max(static_cast<int>(std::ceil(parentSize_.y / childSize_.y)), 1) : 1;
}

// A larger view needs more rows, and a smaller one keeps them.
void SScrollerController::OnSizeChanged() {
    if (!itemPrefab_) return;
    CountRows();
    if (activeCount_ >= visibleCount_ + extraItemsCount) return;
    activeCount_ = visibleCount_ + extraItemsCount;
    MakeRows();
    BindRows();
}

void SScrollerController::MakeRows() {
    while (static_cast<int>(poolItems_.size()) < activeCount_) {
        engine::SceneObject* row = engine::World::Clone(itemPrefab_->Owner(), &content->Owner());
        SScrollItemData data{-1, row->Get<SScrollItem>(), engine::RectTransform::Of(*row)};
        data.scrollItem->Init(OnItemSetup, OnItemClick);
        poolItems_.push_back(data);
    }
}

float SScrollerController::PositionOf(int index, float pivot) const {
    return std::max(childSize_.y * (pivot + static_cast<float>(index)) - parentSize_.y * pivot, 0.0f);
}

void SScrollerController::SetCurrentIndex(int index, float pivot) {
    content->SetAnchoredY(PositionOf(index, pivot));
    BindRows();
}

SScrollItem* SScrollerController::GetItemAt(int index) const {
    for (int i = 0; i < activeCount_; ++i)
        if (const SScrollItemData& row = poolItems_[static_cast<size_t>(i)]; row.index == index) return row.scrollItem;
    return nullptr;
}

void SScrollerController::RequestUpdate(float afterTime) {
    for (SScrollItemData& row : poolItems_) row.index = -1;
    if (afterTime <= 0)
        forceUpdate_ = true;
    else
        futureUpdateTime_ = TimeManager::time() + afterTime;
    if (afterTime < 0) BindRows();
}

// --- Each frame

void SScrollerController::OnFrame() {
    BindRows();
    Settle();
    if (futureUpdateTime_ < 0 || TimeManager::time() <= futureUpdateTime_) return;
    futureUpdateTime_ = -1;
    RequestUpdate(0);
}

void SScrollerController::TellScrolling() {
    prevYPos_ = Position();
    OnScrolling.Invoke();
}

// Row object i shows the indices whose remainder modulo activeCount_ is i, so none changes while it is in view.
void SScrollerController::BindRows() {
    if (activeCount_ == 0 || childSize_.y <= 0) return;
    if (Position() != prevYPos_) TellScrolling();
    currentIndex_ = static_cast<int>(std::floor(Position() / childSize_.y));
    for (int idx = currentIndex_ - 1; idx < currentIndex_ - 1 + activeCount_; ++idx) {
        SScrollItemData& row = poolItems_[static_cast<size_t>((idx % activeCount_ + activeCount_) % activeCount_)];
        bool isThere = idx >= 0 && idx < itemsCount_;
        if (idx >= 0 && (forceUpdate_ || (isThere && idx != row.index))) {
            row.index = idx;
            row.transform->SetAnchoredY(static_cast<float>(-idx) * childSize_.y);
            if (isThere) row.scrollItem->OnItemIndexChanged(idx);
        }
        row.scrollItem->Owner().SetActive(isThere);
    }
    forceUpdate_ = false;
}

void SScrollerController::Settle() {
    engine::ScrollView* view = ScrollRect();
    if (!view || animation_.IsRunning() || childSize_.y <= 0) return;
    Vector2 velocity = view->Velocity();
    if (snappingOn && std::abs(velocity.y) < 80) {
        float target = std::nearbyint(Position() / childSize_.y) * childSize_.y;
        float end = content->Height() - parentSize_.y;  // the scroll position at the end of the list
        if (std::max(target, Position() + 5) < end && std::abs(target - Position()) > 5)
            velocity.y = (target - Position()) * 3;
    }
    if (std::abs(velocity.y) < 2) velocity.y = 0;
    view->SetVelocity(velocity);
}

// --- Animated scrolling to a row

void SScrollerController::AnimateToIndex(int index, float duration, float delay, float pivot) {
    animation_ = StartRoutine(AnimatingToIndex(index, duration, delay, pivot));
}

engine::Routine SScrollerController::AnimatingToIndex(int index, float duration, float delay, float pivot) {
    OnAnimateToPosition.Invoke(index, duration, delay, pivot, false);
    if (delay > 0) co_await engine::Seconds(delay);
    if (ScrollRect()) ScrollRect()->StopMovement();
    float from = Position(), to = PositionOf(index, pivot);
    for (float t = 0; t < duration; t += engine::Time::Delta()) {
        content->SetAnchoredY(engine::Lerp(from, to, t / duration));
        TellScrolling();
        co_await engine::NextFrame();
    }
    content->SetAnchoredY(to);
    TellScrolling();
    OnAnimateToPosition.Invoke(index, duration, delay, pivot, true);
}

// --- A row that moves to another place

void SScrollerController::MoveItem(int index, int toIndex, float duration, float delay) {
    StartRoutine(MovingItem(index, toIndex, duration, delay));
}

SScrollItemData* SScrollerController::NearestRow(int index) {
    SScrollItemData* nearest = activeCount_ > 0 ? &poolItems_[0] : nullptr;
    for (int i = 1; i < activeCount_; ++i) {
        SScrollItemData& row = poolItems_[static_cast<size_t>(i)];
        if (!row.scrollItem->Owner().IsActiveSelf()) continue;
        bool isNearer = std::abs(row.index - index) <= std::abs(nearest->index - index);
        if (isNearer || !nearest->scrollItem->Owner().IsActiveSelf()) nearest = &row;
    }
    return nearest;
}

engine::Routine SScrollerController::MovingItem(int index, int toIndex, float duration, float delay) {
    OnMoveItem.Invoke(index, toIndex, duration, delay, false);
    if (delay > 0) co_await engine::Seconds(delay);
    SScrollItemData* moving = NearestRow(index);
    if (!moving) co_return;
    // References, because the pool may grow during the waits.
    const engine::Ref<SScrollItem> row = moving->scrollItem;
    const engine::Ref<engine::RectTransform> place = moving->transform;
    const int begin = moving->index;
    row->OnItemIndexChanged(index);
    row->Owner().SetAsLastSibling();
    row->Owner().SetActive(true);
    if (float wait = row->OnItemMoving(true); wait > 0) co_await engine::Seconds(wait);

    const float held = Position(), from = place->AnchoredPosition().y;
    const auto slots = static_cast<float>(std::min(std::abs(begin - toIndex), activeCount_ + 1));
    const float total = slots * duration;
    for (float t = 0;; t += engine::Time::Delta()) {
        float share = t < duration ? t / duration : 1;
        for (int i = 0; i < activeCount_; ++i) {
            SScrollItemData& other = poolItems_[static_cast<size_t>(i)];
            if (other.scrollItem == row || !other.scrollItem->Owner().IsActiveSelf()) continue;
            bool goesDown = other.index >= toIndex && other.index < index;
            bool goesUp = other.index > index && other.index <= toIndex;
            float step = goesDown ? share : goesUp ? -share : 0;
            if (step != 0) other.transform->SetAnchoredY(-(static_cast<float>(other.index) + step) * childSize_.y);
        }
        place->SetAnchoredY(from + slots * childSize_.y * (t < total ? t / total : 1));
        content->SetAnchoredY(held);
        row->Owner().SetActive(true);
        if (t >= total) break;
        co_await engine::NextFrame();
    }
    if (float wait = row->OnItemMoving(false); wait > 0) co_await engine::Seconds(wait);
    OnMoveItem.Invoke(index, toIndex, duration, delay, true);
}

}  // namespace UI::SmartScroller
