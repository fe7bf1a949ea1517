#pragma once
// A cubic Bezier curve from p0 to p3. Its handles p1 and p2 are offsets from those ends.
#include "engine/base/Math.h"

class Bezier {
public:
    using Vector3 = engine::Vector3;

    Vector3 p0, p1, p2, p3;

    Bezier() = default;
    Bezier(const Vector3& start, const Vector3& startHandle, const Vector3& endHandle, const Vector3& end)
        : p0(start), p1(startHandle), p2(endHandle), p3(end) {}

    void SetCurve(const Vector3& start, const Vector3& startHandle, const Vector3& endHandle, const Vector3& end) {
        *this = {start, startHandle, endHandle, end};
    }

    Vector3 GetPointAtTime(float t) const {  // t is clamped
        t = engine::Clamp01(t);
        const Vector3 c = ((p0 + p1) - p0) * 3.0f;
        const Vector3 b = ((p3 + p2) - (p0 + p1)) * 3.0f - c;
        const Vector3 a = p3 - p0 - c - b;
        return a * (t * t * t) + b * (t * t) + c * t + p0;
    }
};
