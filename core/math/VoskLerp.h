#pragma once
// Blends between two values of any type: VoskLerp<Color, ColorLerp>::Lerp(a, b, t).
#include "engine/base/Math.h"

namespace Vosk::Math {

template <class T>
class ILerp {
public:
    virtual ~ILerp() = default;
    virtual T Lerp(const T& a, const T& b, float t) const = 0;
};

// t is clamped to 0 to 1.
template <class T>
class ClampedLerp : public ILerp<T> {
public:
    T Lerp(const T& a, const T& b, float t) const override { return engine::Lerp(a, b, t); }
};
using ColorLerp = ClampedLerp<engine::Color>;
using Vector2Lerp = ClampedLerp<engine::Vector2>;
using Vector3Lerp = ClampedLerp<engine::Vector3>;

class QuaternionSlerp : public ILerp<engine::Quaternion> {
public:
    engine::Quaternion Lerp(const engine::Quaternion& a, const engine::Quaternion& b, float t) const override {
        return engine::Slerp(a, b, t);
    }
};

template <class T, class U>
class VoskLerp {
public:
    static inline const U l{};
    static T Lerp(const T& a, const T& b, float t) { return l.Lerp(a, b, t); }
};

}  // namespace Vosk::Math
