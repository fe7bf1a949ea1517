#include "ui/widgets/FloatingArea.h"

#include <algorithm>

#include "core/math/FloatExtensions.h"
#include "core/math/VoskEasing.h"
#include "core/TimeManager.h"
#include "engine/input/Input.h"
#include "engine/scene/Type.h"

using engine::Input;
using engine::Vector2;

DESCRIBE(FloatingArea) {
    type.Needs<engine::RectTransform>();
    FIELDS(squareSize, desiredSize, desiredSquareSize, startPositionAnchor, customStartPosition,
           percentageCustomStartPosition, stickToSide, stickToPosition, stickAnimationDuration, stickEasing,
           stickToPositionDestination, percentageStickToPositionDestination, changeToStickToSideWhenMovedOverThreshold,
           moveThreshold, percentageThreshold, percentageSideOffset, sideOffset, enableThrowAway, throwAwaySpeed,
           disableGameObjectAfterThrowAway);
    METHODS(IgnoreTouch, ResetArea, Stick);
}

// --- Size and place

void FloatingArea::Initialize() {
    if (initialized_) return;
    initialized_ = true;
    ConfigureSize(true);
}

Vector2 FloatingArea::ParentSize() const {
    return Own().ParentRect()->Size();
}

float FloatingArea::LargerSide() const {
    Vector2 size = ParentSize();
    return std::max({size.x, size.y, 1.0f});
}

Vector2 FloatingArea::Room() const {
    return ParentSize() - Own().Size();
}

float FloatingArea::SideOffset() const {
    Vector2 size = Own().Size();
    return percentageSideOffset ? sideOffset * std::min(size.x, size.y) : sideOffset;
}

void FloatingArea::ConfigureSize(bool setPosition) {
    Vector2 size = squareSize ? Vector2{desiredSquareSize, desiredSquareSize} : desiredSize;
    if (setPosition) {
        Own().SetAnchors({}, {});
        Own().SetPivot({});
        Own().SetAnchoredPosition(StartPosition(size));
    }
    Own().SetSizeDelta(size);
}

Vector2 FloatingArea::StartPosition(Vector2 size) const {
    if (startPositionAnchor == StartAnchor::Custom)
        return percentageCustomStartPosition ? customStartPosition * (ParentSize() - size) : customStartPosition;
    auto place = static_cast<int>(startPositionAnchor);  // row by row from the top
    Vector2 share{static_cast<float>(place % 3) / 2, 1 - static_cast<float>(place / 3) / 2};
    return share * (ParentSize() - size);
}

void FloatingArea::ResetArea(bool resetPosition) {
    if (!initialized_) return Initialize();
    ConfigureSize(resetPosition);
    Rest();
}

Vector2 FloatingArea::GetCurrentPosition() {
    Initialize();
    return Own().AnchoredPosition();
}

void FloatingArea::SetPositon(Vector2 position) {
    Initialize();
    Own().SetAnchoredPosition(position);
}

Vector2 FloatingArea::GetValidPosition(Vector2 desired) const {
    float offset = SideOffset();
    Vector2 room = Room();
    return {engine::Clamp(desired.x, -offset, room.x + offset), engine::Clamp(desired.y, -offset, room.y + offset)};
}

// On a tie the right edge comes before the left one, and that before the upper one.
Vector2 FloatingArea::GetStickPosition() const {
    Vector2 at = Own().AnchoredPosition(), room = Room();
    float offset = SideOffset(), left = at.x, right = room.x - at.x, bottom = at.y, top = room.y - at.y;
    if (right <= std::min({left, top, bottom})) return {room.x + offset, at.y};
    if (left <= std::min(top, bottom)) return {-offset, at.y};
    return {at.x, top <= bottom ? room.y + offset : -offset};
}

// --- After a drag

void FloatingArea::SetStickTiming(float duration, bool easing) {
    stickAnimationDuration = duration;
    stickEasing = easing;
}

void FloatingArea::SetNoStick() {
    stickToSide = stickToPosition = false;
}

void FloatingArea::SetStickToSide() {
    stickToSide = true;
    stickToPosition = false;
}

void FloatingArea::SetStickToSide(float duration, bool easing) {
    SetStickToSide();
    SetStickTiming(duration, easing);
}

void FloatingArea::SetStickToPosition() {
    stickToSide = false;
    stickToPosition = true;
}

void FloatingArea::SetStickToPosition(Vector2 destination, float duration, bool easing) {
    SetStickToPosition();
    stickToPositionDestination = destination;
    SetStickTiming(duration, easing);
}

void FloatingArea::SetStickToCurrentPosition() {
    SetStickToCurrentPosition(stickAnimationDuration, stickEasing);
}

void FloatingArea::SetStickToCurrentPosition(float duration, bool easing) {
    percentageStickToPositionDestination = false;
    SetStickToPosition(GetCurrentPosition(), duration, easing);
}

void FloatingArea::Stick() {
    Initialize();
    if (!stickToSide && !stickToPosition) return;
    pointerDownFrames_ = -1;
    isAtRest_ = false;
    lastDragEndedAt_ = TimeManager::time();
    ComputeStick();
}

void FloatingArea::ComputeStick() {
    stickOrigin_ = Own().AnchoredPosition();
    if (stickToPosition && changeToStickToSideWhenMovedOverThreshold) {
        Vector2 size = ParentSize();
        float threshold = moveThreshold * (percentageThreshold ? std::min(size.x, size.y) : 1);
        if (engine::Distance(stickOrigin_, dragStartPosition_) > threshold) SetStickToSide();
    }
    if (stickToSide)
        stickDestination_ = GetStickPosition();
    else if (stickToPosition)
        stickDestination_ =
            stickToPositionDestination * (percentageStickToPositionDestination ? Room() : Vector2{1, 1});
}

// --- Each frame

void FloatingArea::OnFrame() {
    if (throwAway_) return FlyAway();
    if (Input::PointerWentDown() && !ignoreTouch_) TakeTouch();
    if (pointerDownFrames_ >= 0 && !Input::PointerIsHeld()) EndDrag();
    ignoreTouch_ = false;
    if (throwAway_) return;
    if (pointerDownFrames_ >= 0)
        Drag();
    else if (!isAtRest_)
        Glide();
}

void FloatingArea::IgnoreTouch() {
    if (pointerDownFrames_ < 0) ignoreTouch_ = true;
    if (pointerDownFrames_ != 0 && pointerDownFrames_ != 1) return;
    Own().SetAnchoredPosition(dragStartPosition_);
    Rest();
}

void FloatingArea::Rest() {
    pointerDownFrames_ = -1;
    isAtRest_ = true;
    throwAway_.reset();
    movements_ = {};
}

void FloatingArea::TakeTouch() {
    if (!Own().ContainsScreenPoint(Input::PointerPosition())) return;
    pointerDownFrames_ = 0;
    isAtRest_ = false;
    dragStartPointer_ = Input::PointerPosition();
    dragStartPosition_ = Own().AnchoredPosition();
    movements_ = {};
}

void FloatingArea::Drag() {
    ++pointerDownFrames_;
    const engine::RectTransform& parent = *Own().ParentRect();
    auto from = parent.FromScreen(dragStartPointer_), to = parent.FromScreen(Input::PointerPosition());
    if (!from || !to) return;
    const Vector2 way = *to - *from;  // exactly 0 for a tap
    Vector2 before = Own().AnchoredPosition(), now = GetValidPosition(dragStartPosition_ + way);
    Own().SetAnchoredPosition(now);
    if (float seconds = TimeManager::deltaTime(); seconds > 0)
        movements_[nextMovement_++ % movements_.size()] = {(now - before) / LargerSide(), seconds};
}

void FloatingArea::EndDrag() {
    pointerDownFrames_ = -1;
    lastDragEndedAt_ = TimeManager::time();
    Vector2 at = Own().AnchoredPosition();
    if (FloatExtensions::AlmostEqual(at.x, dragStartPosition_.x) &&
        FloatExtensions::AlmostEqual(at.y, dragStartPosition_.y)) {
        Own().SetAnchoredPosition(dragStartPosition_);
        return Rest();  // a tap
    }
    Movement sum;
    for (const Movement& movement : movements_) sum = {sum.way + movement.way, sum.seconds + movement.seconds};
    if (enableThrowAway && sum.seconds > 0 && sum.way.Length() / sum.seconds > throwAwaySpeed)
        throwAway_ = sum.way / sum.seconds * LargerSide();
    else
        ComputeStick();
}

void FloatingArea::Glide() {
    using Vosk::Math::VoskEasing;
    float share = stickAnimationDuration > 0 ? (TimeManager::time() - lastDragEndedAt_) / stickAnimationDuration : 1;
    if (!stickToSide && !stickToPosition) return Rest();
    if (share >= 1) {
        Own().SetAnchoredPosition(stickDestination_);
        return Rest();
    }
    float way = stickEasing ? VoskEasing::EaseOutBack(share, 0, 1, 1) : engine::Clamp01(share);
    Own().SetAnchoredPosition(stickOrigin_ + (stickDestination_ - stickOrigin_) * way);
}

void FloatingArea::FlyAway() {
    Vector2 at = Own().AnchoredPosition() + *throwAway_ * TimeManager::deltaTime(), size = Own().Size();
    Own().SetAnchoredPosition(at);
    Vector2 parent = ParentSize();
    if (at.x >= -size.x && at.x <= parent.x && at.y >= -size.y && at.y <= parent.y) return;
    Rest();
    if (disableGameObjectAfterThrowAway) Owner().SetActive(false);
}
