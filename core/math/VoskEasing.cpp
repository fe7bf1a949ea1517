#include "core/math/VoskEasing.h"

#include <cmath>

#include "engine/base/Math.h"

namespace Vosk::Math {

using engine::kPi;

constexpr float kOvershoot = 1.70158f;
constexpr float kInOutOvershoot = kOvershoot * 1.525f;

using Curve = float(float, float, float, float);

// The first half goes out, the second one in.
template <Curve Out, Curve In>
static float OutIn(float t, float b, float c, float d) {
    return t < d / 2 ? Out(t * 2, b, c / 2, d) : In(t * 2 - d, b + c / 2, c / 2, d);
}

float VoskEasing::EaseNone(float t, float b, float c, float d) {
    return c * t / d + b;
}

float VoskEasing::EaseInQuad(float t, float b, float c, float d) {
    t /= d;
    return c * t * t + b;
}
float VoskEasing::EaseOutQuad(float t, float b, float c, float d) {
    t /= d;
    return -c * t * (t - 2) + b;
}
float VoskEasing::EaseInOutQuad(float t, float b, float c, float d) {
    t /= d / 2;
    if (t < 1) return c / 2 * t * t + b;
    return -c / 2 * ((t - 1) * (t - 3) - 1) + b;
}

float VoskEasing::EaseInCubic(float t, float b, float c, float d) {
    t /= d;
    return c * t * t * t + b;
}
float VoskEasing::EaseOutCubic(float t, float b, float c, float d) {
    t = t / d - 1;
    return c * (t * t * t + 1) + b;
}
float VoskEasing::EaseInOutCubic(float t, float b, float c, float d) {
    t /= d / 2;
    if (t < 1) return c / 2 * t * t * t + b;
    t -= 2;
    return c / 2 * (t * t * t + 2) + b;
}

float VoskEasing::EaseInQuart(float t, float b, float c, float d) {
    t /= d;
    return c * t * t * t * t + b;
}
float VoskEasing::EaseOutQuart(float t, float b, float c, float d) {
    t = t / d - 1;
    return -c * (t * t * t * t - 1) + b;
}
float VoskEasing::EaseInOutQuart(float t, float b, float c, float d) {
    t /= d / 2;
    if (t < 1) return c / 2 * t * t * t * t + b;
    t -= 2;
    return -c / 2 * (t * t * t * t - 2) + b;
}

float VoskEasing::EaseInQuint(float t, float b, float c, float d) {
    t /= d;
    return c * t * t * t * t * t + b;
}
float VoskEasing::EaseOutQuint(float t, float b, float c, float d) {
    t = t / d - 1;
    return c * (t * t * t * t * t + 1) + b;
}
float VoskEasing::EaseInOutQuint(float t, float b, float c, float d) {
    t /= d / 2;
    if (t < 1) return c / 2 * t * t * t * t * t + b;
    t -= 2;
    return c / 2 * (t * t * t * t * t + 2) + b;
}

float VoskEasing::EaseInSine(float t, float b, float c, float d) {
    return -c * std::cos(t / d * (kPi / 2)) + c + b;
}
float VoskEasing::EaseOutSine(float t, float b, float c, float d) {
    return c * std::sin(t / d * (kPi / 2)) + b;
}
float VoskEasing::EaseInOutSine(float t, float b, float c, float d) {
    return -c / 2 * (std::cos(kPi * t / d) - 1) + b;
}

// The small corrections let the curves start exactly at b; going in, they end a thousandth short.
float VoskEasing::EaseInExpo(float t, float b, float c, float d) {
    return t == 0 ? b : c * std::exp2(10 * (t / d - 1)) + b - c * 0.001f;
}
float VoskEasing::EaseOutExpo(float t, float b, float c, float d) {
    return t == d ? b + c : c * 1.001f * (1 - std::exp2(-10 * t / d)) + b;
}
float VoskEasing::EaseInOutExpo(float t, float b, float c, float d) {
    if (t == 0) return b;
    if (t == d) return b + c;
    t /= d / 2;
    if (t < 1) return c / 2 * std::exp2(10 * (t - 1)) + b - c * 0.0005f;
    return c / 2 * 1.0005f * (2 - std::exp2(-10 * (t - 1))) + b;
}

float VoskEasing::EaseInCirc(float t, float b, float c, float d) {
    t /= d;
    return -c * (std::sqrt(1 - t * t) - 1) + b;
}
float VoskEasing::EaseOutCirc(float t, float b, float c, float d) {
    t = t / d - 1;
    return c * std::sqrt(1 - t * t) + b;
}
float VoskEasing::EaseInOutCirc(float t, float b, float c, float d) {
    t /= d / 2;
    if (t < 1) return -c / 2 * (std::sqrt(1 - t * t) - 1) + b;
    t -= 2;
    return c / 2 * (std::sqrt(1 - t * t) + 1) + b;
}

// A sine wave of the period p around 0, shifted so that it starts with a trough.
static float Wave(float t, float p) {
    return std::sin((t - p / 4) * (2 * kPi) / p);
}

float VoskEasing::EaseInElastic(float t, float b, float c, float d) {
    if (t == 0) return b;
    t /= d;
    if (t == 1) return b + c;
    t -= 1;
    return -(c * std::exp2(10 * t) * Wave(t * d, d * 0.3f)) + b;
}
float VoskEasing::EaseOutElastic(float t, float b, float c, float d) {
    if (t == 0) return b;
    t /= d;
    if (t == 1) return b + c;
    return c * std::exp2(-10 * t) * Wave(t * d, d * 0.3f) + c + b;
}
float VoskEasing::EaseInOutElastic(float t, float b, float c, float d) {
    if (t == 0) return b;
    t /= d / 2;
    if (t == 2) return b + c;
    t -= 1;
    float wave = Wave(t * d, d * 0.45f);
    if (t < 0) return -0.5f * c * std::exp2(10 * t) * wave + b;
    return 0.5f * c * std::exp2(-10 * t) * wave + c + b;
}

float VoskEasing::EaseInBack(float t, float b, float c, float d) {
    t /= d;
    return c * t * t * ((kOvershoot + 1) * t - kOvershoot) + b;
}
float VoskEasing::EaseOutBack(float t, float b, float c, float d) {
    t = t / d - 1;
    return c * (t * t * ((kOvershoot + 1) * t + kOvershoot) + 1) + b;
}
float VoskEasing::EaseInOutBack(float t, float b, float c, float d) {
    t /= d / 2;
    if (t < 1) return c / 2 * (t * t * ((kInOutOvershoot + 1) * t - kInOutOvershoot)) + b;
    t -= 2;
    return c / 2 * (t * t * ((kInOutOvershoot + 1) * t + kInOutOvershoot) + 2) + b;
}

float VoskEasing::EaseInBounce(float t, float b, float c, float d) {
    return c - EaseOutBounce(d - t, 0, c, d) + b;
}
float VoskEasing::EaseOutBounce(float t, float b, float c, float d) {
    t /= d;
    auto arc = [&](float middle, float lowest) { return c * (7.5625f * (t - middle) * (t - middle) + lowest) + b; };
    if (t < 1 / 2.75f) return arc(0, 0);
    if (t < 2 / 2.75f) return arc(1.5f / 2.75f, 0.75f);
    if (t < 2.5f / 2.75f) return arc(2.25f / 2.75f, 0.9375f);
    return arc(2.625f / 2.75f, 0.984375f);
}
float VoskEasing::EaseInOutBounce(float t, float b, float c, float d) {
    if (t < d / 2) return EaseInBounce(t * 2, 0, c, d) * 0.5f + b;
    return EaseOutBounce(t * 2 - d, 0, c, d) * 0.5f + c * 0.5f + b;
}

float VoskEasing::EaseOutInQuad(float t, float b, float c, float d) {
    return OutIn<EaseOutQuad, EaseInQuad>(t, b, c, d);
}
float VoskEasing::EaseOutInCubic(float t, float b, float c, float d) {
    return OutIn<EaseOutCubic, EaseInCubic>(t, b, c, d);
}
float VoskEasing::EaseOutInQuart(float t, float b, float c, float d) {
    return OutIn<EaseOutQuart, EaseInQuart>(t, b, c, d);
}
float VoskEasing::EaseOutInQuint(float t, float b, float c, float d) {
    return OutIn<EaseOutQuint, EaseInQuint>(t, b, c, d);
}
float VoskEasing::EaseOutInSine(float t, float b, float c, float d) {
    return OutIn<EaseOutSine, EaseInSine>(t, b, c, d);
}
float VoskEasing::EaseOutInExpo(float t, float b, float c, float d) {
    return OutIn<EaseOutExpo, EaseInExpo>(t, b, c, d);
}
float VoskEasing::EaseOutInCirc(float t, float b, float c, float d) {
    return OutIn<EaseOutCirc, EaseInCirc>(t, b, c, d);
}
float VoskEasing::EaseOutInElastic(float t, float b, float c, float d) {
    return OutIn<EaseOutElastic, EaseInElastic>(t, b, c, d);
}
float VoskEasing::EaseOutInBack(float t, float b, float c, float d) {
    return OutIn<EaseOutBack, EaseInBack>(t, b, c, d);
}
float VoskEasing::EaseOutInBounce(float t, float b, float c, float d) {
    return OutIn<EaseOutBounce, EaseInBounce>(t, b, c, d);
}

float Easing::Ease(EaseType type, float t, float b, float c, float d) {
    using E = VoskEasing;
    static constexpr Curve* curves[] = {
        E::EaseNone,        E::EaseInQuad,       E::EaseOutQuad,      E::EaseInOutQuad,  E::EaseOutInQuad,
        E::EaseInCubic,     E::EaseOutCubic,     E::EaseInOutCubic,   E::EaseOutInCubic, E::EaseInQuart,
        E::EaseOutQuart,    E::EaseInOutQuart,   E::EaseOutInQuart,   E::EaseInQuint,    E::EaseOutQuint,
        E::EaseInOutQuint,  E::EaseOutInQuint,   E::EaseInSine,       E::EaseOutSine,    E::EaseInOutSine,
        E::EaseOutInSine,   E::EaseInExpo,       E::EaseOutExpo,      E::EaseInOutExpo,  E::EaseOutInExpo,
        E::EaseInCirc,      E::EaseOutCirc,      E::EaseInOutCirc,    E::EaseOutInCirc,  E::EaseInElastic,
        E::EaseOutElastic,  E::EaseInOutElastic, E::EaseOutInElastic, E::EaseInBack,     E::EaseOutBack,
        E::EaseInOutBack,   E::EaseOutInBack,    E::EaseInBounce,     E::EaseOutBounce,  E::EaseInOutBounce,
        E::EaseOutInBounce,
    };
    auto number = static_cast<size_t>(type);
    return number < std::size(curves) ? curves[number](t, b, c, d) : 0;
}

}  // namespace Vosk::Math
