#include "ui/motion/UIElasticInAndOut.h"

#include "core/math/VoskEasing.h"
#include "engine/scene/Time.h"
#include "engine/scene/Type.h"
#include "engine/ui/RectTransform.h"

using engine::Routine;
using engine::Vector2;
using Vosk::Math::VoskEasing;

DESCRIBE(UIElasticInAndOut) {
    FIELDS(movementOut, outThenIn, disableOnEnd, transformToMove, outPosition, startPosition, elasticAnimationTime);
    type.Field("onOutAnimationEnd", &Self::OnOutAnimationEndListeners);
    METHODS(StartAnimation, StopAnimation);
}

void UIElasticInAndOut::Initialize() {
    initialPosition_ = startPosition;
    animating_ = false;
    initialized_ = true;
}

void UIElasticInAndOut::StartAnimation() {
    if (!initialized_) Initialize();
    if (animating_) return;
    animating_ = true;
    StopAllRoutines();  // it may be on its way back
    StartRoutine(movementOut ? MoveOut() : MoveIn());
}

void UIElasticInAndOut::StopAnimation() {
    if (!animating_) return;
    StopAllRoutines();
    transformToMove->SetAnchoredPosition(initialPosition_);
    animating_ = false;
}

void UIElasticInAndOut::ResetPosition(bool toOut) {
    if (!initialized_) Initialize();
    transformToMove->SetAnchoredPosition(toOut ? outPosition : initialPosition_);
}

void UIElasticInAndOut::OnDisable() {
    StopAllRoutines();
    animating_ = false;
}

Routine UIElasticInAndOut::Slide(Vector2 from, Vector2 to) {
    const Vector2 way = to - from;
    for (float t = 0; t <= elasticAnimationTime; t += engine::Time::Delta()) {
        transformToMove->SetAnchoredPosition({VoskEasing::EaseInOutSine(t, from.x, way.x, elasticAnimationTime),
                                              VoskEasing::EaseInOutSine(t, from.y, way.y, elasticAnimationTime)});
        co_await engine::NextFrame();
    }
    transformToMove->SetAnchoredPosition(to);
}

Routine UIElasticInAndOut::MoveIn() {
    co_await Slide(outPosition, initialPosition_);
    animating_ = false;
}

Routine UIElasticInAndOut::MoveOut() {
    co_await Slide(initialPosition_, outPosition);
    animating_ = false;
    OnOutAnimationEndListeners.Invoke();
    if (!outThenIn) co_return;
    co_await engine::Seconds(0.2);
    co_await MoveIn();
}
