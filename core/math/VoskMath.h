#pragma once
// Tolerances, comparisons in all components, rectangles and boxes inside each other, and damped springs.
#include "engine/base/Math.h"

namespace Vosk::Math {

class VoskMath {
public:
    static constexpr float Epsilon = 1e-5f;
    static constexpr float SqrEpsilon = 1e-10f;

    enum class ClipStatus { Inside, Overlapping, Outside };

    static float Frac(float x) { return x - std::floor(x); }
    // `value`, limited to `posRateLimit` above and `negRateLimit` below the previous value.
    static float RateLimit(float prevValue, float value, float posRateLimit, float negRateLimit);

    using Vector3 = engine::Vector3;
    static float SqrDistance(const Vector3& v1, const Vector3& v2) { return (v2 - v1).SqrLength(); }
    static bool LessAll(const Vector3& a, const Vector3& b) { return a.x < b.x && a.y < b.y && a.z < b.z; }
    static bool LessEqualAll(const Vector3& a, const Vector3& b) { return a.x <= b.x && a.y <= b.y && a.z <= b.z; }
    static bool GreaterAll(const Vector3& a, const Vector3& b) { return LessAll(b, a); }
    static bool GreaterEqualAll(const Vector3& a, const Vector3& b) { return LessEqualAll(b, a); }
    static bool LessAny(const Vector3& a, const Vector3& b) { return a.x < b.x || a.y < b.y || a.z < b.z; }
    static bool LessEqualAny(const Vector3& a, const Vector3& b) { return a.x <= b.x || a.y <= b.y || a.z <= b.z; }
    static bool GreaterAny(const Vector3& a, const Vector3& b) { return LessAny(b, a); }
    static bool GreaterEqualAny(const Vector3& a, const Vector3& b) { return LessEqualAny(b, a); }

    // Whether b lies inside a. Touching edges and faces overlap.
    static ClipStatus GetClipStatus(const engine::Bounds& a, const engine::Bounds& b);
    static ClipStatus GetClipStatus(const engine::Rect& a, const engine::Rect& b);
    static bool RectContains(const engine::Rect& r1, const engine::Rect& r2);
    static bool RectIntersect(const engine::Rect& r1, const engine::Rect& r2);

    static Vector3 RandomDirection(const Vector3& direction, float angle);  // at most `angle` degrees away
    static engine::Matrix4 MatrixLookAt(const Vector3& eye, const Vector3& target, const Vector3& up);

    // Moves x with the velocity v towards xt, by one step of h seconds. zeta is the damping: from 1 on, nothing
    // overshoots. omega is the angular frequency. Stable at any step.
    static void Spring(float& x, float& v, float xt, float zeta, float omega, float h);
    static void Spring(engine::Vector2& x, engine::Vector2& v, engine::Vector2 xt, float zeta, float omega, float h);
    static void Spring(Vector3& x, Vector3& v, const Vector3& xt, float zeta, float omega, float h);
    static void Spring(Vector3& x, Vector3& v, const Vector3& xt, const Vector3& zeta, const Vector3& omega, float h);
    static void Spring(float xi, float xt, float zeta, float omega, float h, float& damping, float& force);
    // The parameters of a spring that swings f times a second and loses the share pd of its swing in td seconds.
    static void SpringParams(float pd, float td, float f, float& zeta, float& omega);
};

}  // namespace Vosk::Math
