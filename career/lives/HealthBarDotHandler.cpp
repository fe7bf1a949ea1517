#include "career/lives/HealthBarDotHandler.h"

#include "career/lives/ImageFillerAnimatorScript.h"
#include "engine/animation/Animator.h"
#include "engine/scene/Type.h"

DESCRIBE(HealthBarDotHandler) {
    METHODS(SetFull, SetEmpty, AnimateFull, AnimateEmpty);
}

ImageFillerAnimatorScript& HealthBarDotHandler::Filler() const {
    return *Owner().GetBelow<ImageFillerAnimatorScript>(true);
}

void HealthBarDotHandler::Play(std::string_view state) const {
    if (engine::Animator* animator = Get<engine::Animator>()) animator->Play(state, 0, 0);
}

void HealthBarDotHandler::SetFull() {
    Filler().SetFill(1);
    Play("Idle");
}

void HealthBarDotHandler::SetEmpty(bool /*makeStopwatchAppear*/) {
    Filler().SetFill(0);
    Play("Idle");
}

void HealthBarDotHandler::AnimateFull() {
    Filler().AnimateFillFromTo(0, 1);
    Play("Refill");
}

void HealthBarDotHandler::AnimateEmpty(bool /*makeStopwatchAppear*/) {
    Filler().AnimateFillFromToDealyed(1, 0);
    Play("Lose");
}
