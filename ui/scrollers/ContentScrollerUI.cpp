#include "ui/scrollers/ContentScrollerUI.h"

#include <algorithm>
#include <cmath>

#include "economy/balls/BallObj.h"
#include "engine/device/DeviceProfile.h"
#include "engine/input/Input.h"
#include "engine/scene/Time.h"
#include "engine/scene/Type.h"
#include "engine/scene/World.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/controls/Scrollbar.h"
#include "engine/ui/controls/ScrollView.h"
#include "engine/ui/EventSystem.h"
#include "match/Vazizo.h"

using engine::Input;
using engine::RectTransform;
using engine::SceneObject;
using engine::ScrollView;
using engine::Vector2;

DESCRIBE(ContentScrollerUI) {
    type.Needs<engine::CanvasGroup>();
    FIELDS(prefab, loadingView, scrollBar);
    METHODS(UpdateAllChildren, DisableAllChildren);
}

constexpr int kCells = 3;
constexpr float kPull = 140;  // units that the list can be pulled past its ends

void ContentScrollerUI::Initialize() {
    if (inited_) return;
    inited_ = true;
    canvasGroup_ = Get<engine::CanvasGroup>();
    canvasGroup_->interactable = true;
    childHeight_ = std::max(RectTransform::Of(*prefab)->SizeDelta().y, 1.0f);
    if (scrollBar) scrollBar->onValueChanged.Add(this, &ContentScrollerUI::OnScrollBar);
}

float ContentScrollerUI::PixelsPerUnit() const {
    engine::Canvas* canvas = engine::Canvas::Of(Owner());
    return canvas ? std::max(canvas->ScaleFactor(), 0.001f) : 1;
}

void ContentScrollerUI::Setup(Balls balls, const std::shared_ptr<BallObj>& startBall, float waitAmount) {
    Initialize();
    balls_ = std::move(balls);
    finger_.reset();
    flying_ = false;
    scrollDelta_ = 0;
    FitView();
    auto count = static_cast<int>(balls_.size());
    if (scrollBar) {
        scrollBar->SetSize(1 - engine::Clamp01(static_cast<float>(count - 1) / 99));
        scrollBar->Owner().SetActive(fullScroll_ > 0);
    }
    if (balls_.empty()) {
        StopAllRoutines();
        for (Row& row : pool_) row.object->SetActive(false);
        if (loadingView) loadingView->SetActive(false);
        return;
    }
    if (std::ranges::all_of(pool_, [](const Row& row) { return row.object->IsActive(); })) return UpdateAllChildren();
    auto start = startBall ? std::find(balls_.begin(), balls_.end(), startBall) : balls_.end();
    DisableAllChildren();  // some rows may have been shown before the panel was closed
    StartRoutine(
        ShowRowsOneByOne(start == balls_.end() ? 0 : static_cast<int>(start - balls_.begin()) / kCells, waitAmount));
}

// Makes as many row objects as fit, and one more. At the end of the list, the last row lies at the lower edge.
void ContentScrollerUI::FitView() {
    const float height = RectTransform::Of(Owner())->Height();
    const auto needed = static_cast<size_t>(std::ceil(height / childHeight_)) + 1;
    const bool shown = std::ranges::any_of(pool_, [](const Row& row) { return row.object->IsActiveSelf(); });
    while (pool_.size() < needed) {
        pool_.push_back({engine::World::Clone(*prefab, &Owner())});
        pool_.back().object->SetActive(shown);
    }
    const auto rows = static_cast<float>((balls_.size() + kCells - 1) / kCells);
    fullScroll_ = std::max(childHeight_ * rows - height, 0.0f);
}

engine::Routine ContentScrollerUI::ShowRowsOneByOne(int startRow, float waitAmount) {
    if (waitAmount > 0) co_await engine::Seconds(waitAmount);
    scrollDelta_ = std::min(childHeight_ * static_cast<float>(startRow), fullScroll_);
    const auto first = static_cast<size_t>(scrollDelta_ / childHeight_), count = pool_.size();
    for (size_t i = first; i < first + count; ++i) {
        Row& row = pool_[i % count];
        for (SceneObject* cell : row.object->Children())
            Vazizo::ToggleCanvasGroup(cell->Get<engine::CanvasGroup>(), false);
        row.object->SetActive(true);
        row.shown = -1;
        co_await engine::NextFrame();
        if (loadingView) loadingView->SetActive(false);
    }
}

void ContentScrollerUI::UpdateAllChildren() {
    for (Row& row : pool_) row.shown = -1;
}

void ContentScrollerUI::DisableAllChildren() {
    StopAllRoutines();
    for (Row& row : pool_) row.object->SetActive(false);
    if (loadingView) loadingView->SetActive(true);
}

// --- Finger and wheel

void ContentScrollerUI::OnFrame() {
    if (balls_.empty()) return;
    FitView();  // the window may have been resized
    TurnWheel();
    FollowFinger();
    if (!finger_) MoveByItself();
    ShowOnBar();
    PlaceRows();
}

bool ContentScrollerUI::IsOver(Vector2 point) const {
    return engine::EventSystem::Reaches(Owner(), point);
}

void ContentScrollerUI::TurnWheel() {
    if (std::abs(Input::Wheel()) < 0.01f || fullScroll_ <= 0 || !IsOver(Input::PointerPosition())) return;
    scrollDelta_ = engine::Clamp(scrollDelta_ - Input::Wheel() * childHeight_ * 0.35f, 0.0f, fullScroll_);
    flying_ = false;
}

void ContentScrollerUI::FollowFinger() {
    const engine::Touch* touch = Input::FindTouch(0);
    if (!touch) {
        finger_.reset();
        canvasGroup_->interactable = true;
    } else if (touch->phase == engine::TouchPhase::Began) {
        if (!IsOver(touch->position)) return;
        finger_ = {touch->position, scrollDelta_, engine::Time::Now()};
        flying_ = false;
        canvasGroup_->interactable = true;
    } else if (finger_) {
        DragTo(touch->position);
        if (touch->phase == engine::TouchPhase::Ended || touch->phase == engine::TouchPhase::Canceled)
            Release(touch->position);
    }
}

void ContentScrollerUI::DragTo(Vector2 point) {
    float way = point.y - finger_->from.y;
    scrollDelta_ = engine::Clamp(finger_->scroll + way / PixelsPerUnit(), -kPull, fullScroll_ + kPull);
    if (IsFar(point)) canvasGroup_->interactable = false;
}

bool ContentScrollerUI::IsFar(Vector2 point) const {
    return std::abs(point.y - finger_->from.y) > 0.2f * engine::DeviceProfile::Current().Dpi();
}

// Clicks on cards are handled before OnFrame(), and in a long frame the finger may both move far and lift.
bool ContentScrollerUI::TakesTouches() const {
    const engine::Touch* touch = finger_ ? Input::FindTouch(0) : nullptr;
    return !touch || !IsFar(touch->position);
}

void ContentScrollerUI::OnDragPrepared(engine::PointerEvent& event) {
    // With long frames the list creeps on for seconds. Slow content still takes taps.
    const bool runs = flying_ && std::abs(scrollInertia_) > ScrollView::kAimable * engine::Time::Delta();
    if (runs || scrollDelta_ < 0 || scrollDelta_ > fullScroll_) event.clicked = event.pressed = nullptr;
    event.dragged = nullptr;  // the list handles drags itself; the event system would cancel the click sooner
}

void ContentScrollerUI::Release(Vector2 point) {
    float seconds = engine::Time::Now() - finger_->time, way = (point.y - finger_->from.y) / PixelsPerUnit();
    finger_.reset();
    flying_ = true;
    flyingStartDelta_ = scrollDelta_;
    scrollInertia_ = seconds > 0 ? engine::Time::Delta() * way / seconds * 0.8f : 0;
}

void ContentScrollerUI::MoveByItself() {
    bool isPastEnd = scrollDelta_ < 0 || scrollDelta_ > fullScroll_;
    if (flying_) {
        bool beganPastEnd = flyingStartDelta_ < 0 || flyingStartDelta_ > fullScroll_;
        bool isFarPastEnd = scrollDelta_ < -kPull || scrollDelta_ > fullScroll_ + kPull;
        scrollInertia_ *= 0.95f;
        flying_ = !beganPastEnd && !isFarPastEnd && std::abs(scrollInertia_) > 2 * PixelsPerUnit();
        if (flying_) scrollDelta_ += scrollInertia_;
    } else if (isPastEnd) {
        float end = engine::Clamp(scrollDelta_, 0.0f, fullScroll_);
        scrollDelta_ = engine::MoveTowards(scrollDelta_, end, childHeight_ * 3 * engine::Time::Delta());
    }
}

void ContentScrollerUI::OnScrollBar(float value) {
    if (scrollBarSync_ || fullScroll_ <= 0) return;
    flying_ = false;
    scrollDelta_ = (1 - value) * fullScroll_;
}

void ContentScrollerUI::ShowOnBar() {
    if (!scrollBar || fullScroll_ <= 0) return;
    scrollBarSync_ = true;
    scrollBar->SetValue(1 - engine::Clamp01(scrollDelta_ / fullScroll_));
    scrollBarSync_ = false;
}

// --- Rows

// The row object i shows the rows whose index modulo the number of row objects is i.
void ContentScrollerUI::PlaceRows() {
    auto count = static_cast<int>(pool_.size());
    int first = std::max(static_cast<int>(std::floor(scrollDelta_ / childHeight_)), 0);
    for (int index = first; index < first + count; ++index) {
        Row& row = pool_[static_cast<size_t>(index % count)];
        float place = childHeight_ * (static_cast<float>(index) + 0.5f);
        RectTransform::Of(*row.object)->SetAnchoredPosition({0, scrollDelta_ - place});
        if (index != row.shown && row.object->IsActive()) FillRow(*row.object, row.shown = index);
    }
}

void ContentScrollerUI::FillRow(const SceneObject& row, int index) {
    for (int i = 0; i < kCells && i < row.ChildCount(); ++i) {
        SceneObject* cell = row.Child(i);
        SceneObject* card = cell->Child(0);
        auto ball = static_cast<size_t>(index * kCells + i);
        bool isThere = ball < balls_.size();
        Vazizo::ToggleCanvasGroup(cell->Get<engine::CanvasGroup>(), isThere);
        if (isThere)
            card->Call("Setup", engine::Values{balls_[ball], false, false});
        else
            for (Component* component : card->Components()) component->StopAllRoutines();
    }
}
