#pragma once
// Lets its object grow and shrink in beats, group after group, until it is stopped. Stands still while the game is
// paused.
#include "engine/base/EnumNames.h"
#include "engine/base/Math.h"
#include "engine/scene/Component.h"
#include "engine/scene/Routine.h"

enum class PulseEffectEasingTypes { Linear, Quad, Cubic, Quartic, Quintic };
template <>
struct engine::EnumNames<PulseEffectEasingTypes> {
    using T = PulseEffectEasingTypes;
    static constexpr EnumName<T> names[] = {{"Linear", T::Linear},
                                            {"Quad", T::Quad},
                                            {"Cubic", T::Cubic},
                                            {"Quartic", T::Quartic},
                                            {"Quintic", T::Quintic}};
};

class UIPulseEffect : public engine::Component {
public:
    engine::Vector3 scaleOffset;  // added to the scale at the top of a beat
    int beatCount = 1;            // of a group
    bool autoStart = false;
    PulseEffectEasingTypes easingType = PulseEffectEasingTypes::Linear;
    float timeToMaxSize = 0.5f, timeToReturnToInitialSize = 0.5f;
    float timeToWaitBetweenBeats = 0, timeToWait = 0;  // the latter between groups

    void SetValues(const engine::Vector3& offset, int beats, float toMaxSize, float toInitialSize, float toWait,
                   PulseEffectEasingTypes easing);
    void StartAnimation();  // nothing while it pulses
    void StopAnimation();
    engine::Vector3 EvaluateNewScale(float time, const engine::Vector3& start, const engine::Vector3& offset,
                                     float duration) const;

    void OnCreate() override;

private:
    engine::Routine Pulse();
    engine::Routine Scale(engine::Vector3 from, engine::Vector3 offset, float duration);

    engine::Vector3 initialScale_;
    engine::RoutineHandle pulse_;
    bool animating_ = false;
};
