#include "ui/motion/TransformShaker.h"

#include <algorithm>
#include <utility>

#include "core/math/VoskEasing.h"
#include "engine/base/Random.h"
#include "engine/scene/Time.h"
#include "engine/scene/Type.h"

DESCRIBE(TransformShaker) {
    FIELDS(xMagnitude, yMagnitude, zMagnitude, averageShakeInterval, shakeEnabled);
}

static constexpr float kStep = 0.05f;  // seconds

void TransformShaker::OnEnable() {
    StartRoutine(Shake());
}

float TransformShaker::Axis::Step(double time, float magnitude, float interval) {
    if (duration <= time - startTime) {
        from = std::exchange(to, (engine::Random::Shared().Value() - 0.5f) * magnitude);
        duration = interval;
        startTime = time;
    }
    const float before =
        std::exchange(now, Vosk::Math::VoskEasing::EaseInOutSine(time - startTime, from, to - from, duration));
    return now - before;
}

engine::Routine TransformShaker::Shake() {
    for (;; co_await engine::Seconds(kStep)) {
        if (!shakeEnabled) continue;
        const double time = engine::Time::Now();
        averageShakeInterval = std::max(averageShakeInterval, kStep);
        engine::Vector3 step;
        step.x = x_.Step(time, xMagnitude, averageShakeInterval);
        step.y = y_.Step(time, yMagnitude, averageShakeInterval);
        step.z = z_.Step(time, zMagnitude, averageShakeInterval);
        Owner().Translate(step);
    }
}
