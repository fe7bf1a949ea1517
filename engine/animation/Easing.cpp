#include "engine/animation/Easing.h"

#include <cmath>

#include "engine/base/Math.h"

namespace engine {

constexpr float kBack = 1.70158f;  // overshoots by a tenth of the way

static float Bounce(float t) {
    // Four falls, each from a lower height. For each: the time at its end, the time at its top, and the value there.
    constexpr float ends[] = {1 / 2.75f, 2 / 2.75f, 2.5f / 2.75f, 1};
    constexpr float tops[] = {0, 1.5f / 2.75f, 2.25f / 2.75f, 2.625f / 2.75f};
    constexpr float heights[] = {0, 0.75f, 0.9375f, 0.984375f};
    int fall = 0;
    while (fall < 3 && t >= ends[fall]) ++fall;
    return 7.5625f * (t - tops[fall]) * (t - tops[fall]) + heights[fall];
}

float Ease(Easing easing, float t) {
    t = Clamp01(t);
    float left = 1 - t;
    switch (easing) {
        case Easing::Linear:
            return t;
        case Easing::Smooth:
            return t * t * (3 - 2 * t);
        case Easing::In:
            return t * t * t;
        case Easing::Out:
            return 1 - left * left * left;
        case Easing::Step:
            return t < 1 ? 0.0f : 1.0f;
        case Easing::BackIn:
            return t * t * ((kBack + 1) * t - kBack);
        case Easing::BackOut:
            return 1 - left * left * ((kBack + 1) * left - kBack);
        case Easing::Elastic:
            return 1 - std::exp2(-10 * t) * std::cos(t * 20 * kPi / 3) * left;
        case Easing::Bounce:
            return Bounce(t);
    }
    return t;
}

}  // namespace engine
