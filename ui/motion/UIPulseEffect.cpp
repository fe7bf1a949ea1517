#include "ui/motion/UIPulseEffect.h"

#include "core/math/VoskEasing.h"
#include "engine/scene/Time.h"
#include "engine/scene/Type.h"

using engine::Routine;
using engine::Vector3;
using Vosk::Math::VoskEasing;

DESCRIBE(UIPulseEffect) {
    FIELDS(scaleOffset, beatCount, autoStart, easingType, timeToMaxSize, timeToReturnToInitialSize,
           timeToWaitBetweenBeats, timeToWait);
    METHODS(StartAnimation, StopAnimation);
}

void UIPulseEffect::OnCreate() {
    initialScale_ = Owner().LocalScale();
    if (autoStart) StartAnimation();
}

void UIPulseEffect::SetValues(const Vector3& offset, int beats, float toMaxSize, float toInitialSize, float toWait,
                              PulseEffectEasingTypes easing) {
    scaleOffset = offset;
    beatCount = beats;
    timeToMaxSize = toMaxSize;
    timeToReturnToInitialSize = toInitialSize;
    timeToWait = toWait;
    easingType = easing;
}

void UIPulseEffect::StartAnimation() {
    if (animating_ || AlmostSame(scaleOffset, Vector3::Zero())) return;
    animating_ = true;
    pulse_ = StartRoutine(Pulse());
}

void UIPulseEffect::StopAnimation() {
    Owner().SetLocalScale(initialScale_);
    pulse_.Stop();
    animating_ = false;
}

Vector3 UIPulseEffect::EvaluateNewScale(float time, const Vector3& start, const Vector3& offset, float duration) const {
    using Ease = float (*)(float, float, float, float);
    static constexpr Ease eases[] = {VoskEasing::EaseNone, VoskEasing::EaseInQuad, VoskEasing::EaseInCubic,
                                     VoskEasing::EaseInQuart, VoskEasing::EaseInQuint};
    const Ease ease = eases[static_cast<int>(easingType)];
    return {ease(time, start.x, offset.x, duration), ease(time, start.y, offset.y, duration),
            ease(time, start.z, offset.z, duration)};
}

Routine UIPulseEffect::Scale(Vector3 from, Vector3 offset, float duration) {
    for (float t = 0; t <= duration; t += engine::Time::Delta()) {
        Owner().SetLocalScale(EvaluateNewScale(t, from, offset, duration));
        co_await engine::NextFrame();
    }
    Owner().SetLocalScale(from + offset);
}

Routine UIPulseEffect::Pulse() {
    for (;;) {
        for (int beat = 0; beat < beatCount; ++beat) {
            co_await Scale(initialScale_, scaleOffset, timeToMaxSize);
            co_await Scale(initialScale_ + scaleOffset, -scaleOffset, timeToReturnToInitialSize);
            co_await engine::Seconds(timeToWaitBetweenBeats);
        }
        co_await engine::Seconds(timeToWait);
    }
}
