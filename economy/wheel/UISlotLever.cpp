#include "economy/wheel/UISlotLever.h"

#include <algorithm>
#include <cmath>

#include "engine/animation/ClipPlayer.h"
#include "engine/draw/Screen.h"
#include "engine/scene/Time.h"
#include "engine/scene/Type.h"

DESCRIBE(UISlotLever) {
    FIELDS(leverAnim, isDragEnabled);
    METHODS(GetDragAmount);
}

float UISlotLever::GetDragAmount() const {
    return engine::Clamp01(engine::Screen::Size().y / 960 * Pull());
}

void UISlotLever::OnBeginDrag(engine::PointerEvent& event) {
    if (!isDragEnabled) return;
    motion_ = Motion::Dragging;
    startDragPos_ = dragPos_ = event.position;
}

void UISlotLever::OnDrag(engine::PointerEvent& event) {
    if (isDragEnabled) dragPos_ = event.position;
}

void UISlotLever::OnEndDrag(engine::PointerEvent&) {
    if (isDragEnabled) motion_ = GetDragAmount() < 0.75f ? Motion::Resetting : Motion::Completing;
}

void UISlotLever::OnFrame() {
    if (!isDragEnabled || motion_ == Motion::Idle) return;
    const float target = motion_ == Motion::Dragging     ? engine::Clamp01(Pull())
                         : motion_ == Motion::Completing ? 1.0f
                                                         : 0.0f;
    position_ += (target - position_) * std::min(9 * engine::Time::Delta(), 1.0f);
    if (motion_ != Motion::Dragging && std::abs(target - position_) < 0.01f) {
        position_ = target;
        motion_ = Motion::Idle;
    }
    leverAnim->Sample({}, position_);
}
