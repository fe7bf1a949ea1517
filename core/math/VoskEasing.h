#pragma once
// Easing curves: the value at time t of a move that starts at b, changes by c and takes d. Time is not clamped, and d
// must be above 0.
#include <functional>

#include "engine/base/EnumNames.h"

namespace Vosk::Math {

enum class EaseType {
    EaseNone,
    EaseInQuad,
    EaseOutQuad,
    EaseInOutQuad,
    EaseOutInQuad,
    EaseInCubic,
    EaseOutCubic,
    EaseInOutCubic,
    EaseOutInCubic,
    EaseInQuart,
    EaseOutQuart,
    EaseInOutQuart,
    EaseOutInQuart,
    EaseInQuint,
    EaseOutQuint,
    EaseInOutQuint,
    EaseOutInQuint,
    EaseInSine,
    EaseOutSine,
    EaseInOutSine,
    EaseOutInSine,
    EaseInExpo,
    EaseOutExpo,
    EaseInOutExpo,
    EaseOutInExpo,
    EaseInCirc,
    EaseOutCirc,
    EaseInOutCirc,
    EaseOutInCirc,
    EaseInElastic,
    EaseOutElastic,
    EaseInOutElastic,
    EaseOutInElastic,
    EaseInBack,
    EaseOutBack,
    EaseInOutBack,
    EaseOutInBack,
    EaseInBounce,
    EaseOutBounce,
    EaseInOutBounce,
    EaseOutInBounce,
};

// Picks a curve by its number.
class Easing {
public:
    using EaseType = Math::EaseType;
    static float Ease(EaseType type, float t, float b, float c, float d);  // 0 for a number without a curve
};

class VoskEasing {
public:
    using EaseFunction = std::function<float(float t, float b, float c, float d)>;

    static float EaseNone(float t, float b, float c, float d);

    static float EaseInQuad(float t, float b, float c, float d);
    static float EaseOutQuad(float t, float b, float c, float d);
    static float EaseInOutQuad(float t, float b, float c, float d);
    static float EaseOutInQuad(float t, float b, float c, float d);

    static float EaseInCubic(float t, float b, float c, float d);
    static float EaseOutCubic(float t, float b, float c, float d);
    static float EaseInOutCubic(float t, float b, float c, float d);
    static float EaseOutInCubic(float t, float b, float c, float d);

    static float EaseInQuart(float t, float b, float c, float d);
    static float EaseOutQuart(float t, float b, float c, float d);
    static float EaseInOutQuart(float t, float b, float c, float d);
    static float EaseOutInQuart(float t, float b, float c, float d);

    static float EaseInQuint(float t, float b, float c, float d);
    static float EaseOutQuint(float t, float b, float c, float d);
    static float EaseInOutQuint(float t, float b, float c, float d);
    static float EaseOutInQuint(float t, float b, float c, float d);

    static float EaseInSine(float t, float b, float c, float d);
    static float EaseOutSine(float t, float b, float c, float d);
    static float EaseInOutSine(float t, float b, float c, float d);
    static float EaseOutInSine(float t, float b, float c, float d);

    static float EaseInExpo(float t, float b, float c, float d);
    static float EaseOutExpo(float t, float b, float c, float d);
    static float EaseInOutExpo(float t, float b, float c, float d);
    static float EaseOutInExpo(float t, float b, float c, float d);

    static float EaseInCirc(float t, float b, float c, float d);
    static float EaseOutCirc(float t, float b, float c, float d);
    static float EaseInOutCirc(float t, float b, float c, float d);
    static float EaseOutInCirc(float t, float b, float c, float d);

    static float EaseInElastic(float t, float b, float c, float d);
    static float EaseOutElastic(float t, float b, float c, float d);
    static float EaseInOutElastic(float t, float b, float c, float d);
    static float EaseOutInElastic(float t, float b, float c, float d);

    static float EaseInBack(float t, float b, float c, float d);
    static float EaseOutBack(float t, float b, float c, float d);
    static float EaseInOutBack(float t, float b, float c, float d);
    static float EaseOutInBack(float t, float b, float c, float d);

    static float EaseInBounce(float t, float b, float c, float d);
    static float EaseOutBounce(float t, float b, float c, float d);
    static float EaseInOutBounce(float t, float b, float c, float d);
    static float EaseOutInBounce(float t, float b, float c, float d);
};

}  // namespace Vosk::Math

template <>
struct engine::EnumNames<Vosk::Math::EaseType> {
    static constexpr EnumName<Vosk::Math::EaseType> names[] = {
        {"EaseNone", Vosk::Math::EaseType::EaseNone},
        {"EaseInQuad", Vosk::Math::EaseType::EaseInQuad},
        {"EaseOutQuad", Vosk::Math::EaseType::EaseOutQuad},
        {"EaseInOutQuad", Vosk::Math::EaseType::EaseInOutQuad},
        {"EaseOutInQuad", Vosk::Math::EaseType::EaseOutInQuad},
        {"EaseInCubic", Vosk::Math::EaseType::EaseInCubic},
        {"EaseOutCubic", Vosk::Math::EaseType::EaseOutCubic},
        {"EaseInOutCubic", Vosk::Math::EaseType::EaseInOutCubic},
        {"EaseOutInCubic", Vosk::Math::EaseType::EaseOutInCubic},
        {"EaseInQuart", Vosk::Math::EaseType::EaseInQuart},
        {"EaseOutQuart", Vosk::Math::EaseType::EaseOutQuart},
        {"EaseInOutQuart", Vosk::Math::EaseType::EaseInOutQuart},
        {"EaseOutInQuart", Vosk::Math::EaseType::EaseOutInQuart},
        {"EaseInQuint", Vosk::Math::EaseType::EaseInQuint},
        {"EaseOutQuint", Vosk::Math::EaseType::EaseOutQuint},
        {"EaseInOutQuint", Vosk::Math::EaseType::EaseInOutQuint},
        {"EaseOutInQuint", Vosk::Math::EaseType::EaseOutInQuint},
        {"EaseInSine", Vosk::Math::EaseType::EaseInSine},
        {"EaseOutSine", Vosk::Math::EaseType::EaseOutSine},
        {"EaseInOutSine", Vosk::Math::EaseType::EaseInOutSine},
        {"EaseOutInSine", Vosk::Math::EaseType::EaseOutInSine},
        {"EaseInExpo", Vosk::Math::EaseType::EaseInExpo},
        {"EaseOutExpo", Vosk::Math::EaseType::EaseOutExpo},
        {"EaseInOutExpo", Vosk::Math::EaseType::EaseInOutExpo},
        {"EaseOutInExpo", Vosk::Math::EaseType::EaseOutInExpo},
        {"EaseInCirc", Vosk::Math::EaseType::EaseInCirc},
        {"EaseOutCirc", Vosk::Math::EaseType::EaseOutCirc},
        {"EaseInOutCirc", Vosk::Math::EaseType::EaseInOutCirc},
        {"EaseOutInCirc", Vosk::Math::EaseType::EaseOutInCirc},
        {"EaseInElastic", Vosk::Math::EaseType::EaseInElastic},
        {"EaseOutElastic", Vosk::Math::EaseType::EaseOutElastic},
        {"EaseInOutElastic", Vosk::Math::EaseType::EaseInOutElastic},
        {"EaseOutInElastic", Vosk::Math::EaseType::EaseOutInElastic},
        {"EaseInBack", Vosk::Math::EaseType::EaseInBack},
        {"EaseOutBack", Vosk::Math::EaseType::EaseOutBack},
        {"EaseInOutBack", Vosk::Math::EaseType::EaseInOutBack},
        {"EaseOutInBack", Vosk::Math::EaseType::EaseOutInBack},
        {"EaseInBounce", Vosk::Math::EaseType::EaseInBounce},
        {"EaseOutBounce", Vosk::Math::EaseType::EaseOutBounce},
        {"EaseInOutBounce", Vosk::Math::EaseType::EaseInOutBounce},
        {"EaseOutInBounce", Vosk::Math::EaseType::EaseOutInBounce},
    };
};
