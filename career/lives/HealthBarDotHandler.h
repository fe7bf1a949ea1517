#pragma once
// One life of the career's bar. An animator on the same object may have the states "Idle", "Lose" and "Refill".
#include <string_view>

#include "engine/scene/Component.h"

class ImageFillerAnimatorScript;

class HealthBarDotHandler : public engine::Component {
public:
    void SetFull();
    void SetEmpty(bool makeStopwatchAppear);
    void AnimateFull();
    void AnimateEmpty(bool makeStopwatchAppear);
    // The countdown stands beside the bar, so a dot has no stopwatch of its own.
    void EventuallyShowStopwatch() {}
    void EventuallyRemoveStopwatch() {}

private:
    ImageFillerAnimatorScript& Filler() const;
    void Play(std::string_view state) const;
};
