#include "career/map/QuantizedDragMovementHandler.h"
#include "core/TimeManager.h"
#include "engine/draw/Screen.h"
#include "engine/input/Input.h"

using namespace engine;
using Drag = QuantizedDragMovementHandler;

static float InScreenHeights(Vector2 point) {
    return point.y / static_cast<float>(Screen::Height());
}

static bool HasLifted(const Touch& touch) {
    return touch.phase == TouchPhase::Ended || touch.phase == TouchPhase::Canceled;
}

void Drag::CheckDragStart() {
    if (tempBypass_ || !GetUserInteractable()) return pressHeights_.clear();
    auto follow = [this](int pointer, float height, bool isNew) {
        if (isNew)
            pressHeights_[pointer] = height;
        else if (state_ != State::Dragging && std::abs(height - pressHeights_[pointer]) > startDragNormalizedOffset)
            DragBegin(pointer);
    };

    if (Input::Touches().empty()) {
        if (Input::PointerWentDown() || (Input::PointerIsHeld() && pressHeights_.contains(MousePointerId)))
            follow(MousePointerId, InScreenHeights(Input::PointerPosition()), Input::PointerWentDown());
        else
            pressHeights_.erase(MousePointerId);
    }
    for (const Touch& touch : Input::Touches()) {
        for (const Touch::Step& move : touch.Moves())
            follow(touch.finger, InScreenHeights(move.position),
                   touch.phase == TouchPhase::Began || !pressHeights_.contains(touch.finger));
        if (HasLifted(touch)) pressHeights_.erase(touch.finger);
    }
}

void Drag::TurnWheel() {
    if (tempBypass_ || !GetUserInteractable()) return;
    const float before = state_ == State::Centering ? centering_.to : drag_;
    float to = before;
    for (int left = Input::WheelNotches(); left != 0; left -= left > 0 ? 1 : -1) {
        const int stop = left > 0 ? GetNextPosition(to, kStops) : GetPreviousPosition(to, kStops);
        if (stop >= 0) to = keys_[stop].dragPosition;
    }
    if (to != before) StartCentering(to, centeringBaseDuration, Ease::OutSin);
}

void Drag::DragBegin(int pointer) {
    const State before = std::exchange(state_, State::Dragging);
    pointer_ = pointer;
    beginDrag_ = drag_;
    if (lastFling_) lastFling_->endTime = TimeManager::time();
    samples_.clear();
    if (before == State::Still) OnMovementBegin.Invoke();
    EndAnimation(false);
    OnDragBegin.Invoke();
}

void Drag::CheckDragEnd() {
    const Touch* touch = Input::FindTouch(pointer_);
    const bool goesOn =
        pointer_ == MousePointerId ? Input::PointerIsHeld() && !Input::PointerWentUp() : touch && !HasLifted(*touch);
    if (goesOn) return;
    if (touch) StepDrag();  // a long frame may have seen it move and lift
    pressHeights_.erase(pointer_);
    DragEnd();
}

void Drag::StepDrag() {
    const Touch* touch = Input::FindTouch(pointer_);
    const float frame = TimeManager::deltaTime();
    const auto moves = touch ? touch->Moves(frame) : std::vector{Touch::Step{Input::PointerPosition(), frame}};
    for (const Touch::Step& move : moves) {
        samples_.push_back(
            {InScreenHeights(move.position), samples_.empty() ? 0 : samples_.back().time + move.seconds});
        if (std::ssize(samples_) > samplings) samples_.pop_front();

        const float seconds = samples_.size() > 1 ? samples_.back().time - samples_.front().time : 0;
        speed_ = seconds > 0 ? (samples_.front().height - samples_.back().height) / seconds * scrollSpeed : 0;
        drag_ = Clamp(drag_ + Resistance() * speed_ * move.seconds, hard_.min, hard_.max);
    }
}

// The share of the finger's movement that the map follows: 1 inside `soft_`, down to 0 at the ends of `hard_`.
float Drag::Resistance() const {
    if (drag_ < soft_.min && soft_.min != hard_.min) return Range{hard_.min, soft_.min}.Share(drag_);
    if (drag_ > soft_.max && soft_.max != hard_.max) return 1 - Range{soft_.max, hard_.max}.Share(drag_);
    return 1;
}

// A quick second fling in the same direction goes one stop further than the first.
int Drag::FlingTarget() const {
    const bool forwards = speed_ > 0;
    auto beyond = [&](float drag) {
        return forwards ? GetNextPosition(drag, kStops) : GetPreviousPosition(drag, kStops);
    };
    const bool isDouble = lastFling_ && lastFling_->target >= 0 && lastFling_->forwards == forwards &&
                          TimeManager::time() - lastFling_->endTime <= doubleFlingMaxInterval;
    const int further = isDouble ? beyond(keys_[lastFling_->target].dragPosition) : -1;
    return further >= 0 ? further : beyond(drag_);
}

void Drag::DragEnd() {
    const bool isFling = std::abs(speed_) >= flingSpeed;
    const float duration = centeringBaseDuration * (isFling ? 0.7f : 1);
    if (isFling) {
        lastFling_ = Fling{FlingTarget(), speed_ > 0};
        if (lastFling_->target >= 0)
            return StartCentering(keys_[lastFling_->target].dragPosition, duration, Ease::OutSin);
    }

    // A quarter of the way to the next stop is enough.
    const int target =
        drag_ == beginDrag_ ? -1 : GetThresholdedPosition(drag_, kStops, drag_ < beginDrag_ ? 0.75f : 0.25f);
    if (target < 0) return StartIdleState(drag_);
    lastFling_.reset();
    StartCentering(keys_[target].dragPosition, duration, speed_ != 0 && !isFling ? Ease::OutSin : Ease::InOutSin);
}
