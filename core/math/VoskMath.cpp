#include "core/math/VoskMath.h"

#include <algorithm>

#include "core/math/BoundsExtensions.h"
#include "engine/base/Random.h"

namespace Vosk::Math {

using engine::Bounds;
using engine::Matrix4;
using engine::Rect;
using engine::Vector2;
using engine::Vector3;

float VoskMath::RateLimit(float prevValue, float value, float posRateLimit, float negRateLimit) {
    float change = value - prevValue;
    if (change > posRateLimit) return prevValue + posRateLimit;
    if (change < -negRateLimit) return prevValue - negRateLimit;
    return value;
}

static VoskMath::ClipStatus Status(bool contains, bool intersects) {
    if (contains) return VoskMath::ClipStatus::Inside;
    return intersects ? VoskMath::ClipStatus::Overlapping : VoskMath::ClipStatus::Outside;
}
VoskMath::ClipStatus VoskMath::GetClipStatus(const Bounds& a, const Bounds& b) {
    return Status(BoundsExtensions::Contains(a, b), BoundsExtensions::Intersect(a, b));
}
VoskMath::ClipStatus VoskMath::GetClipStatus(const Rect& a, const Rect& b) {
    return Status(RectContains(a, b), RectIntersect(a, b));
}

bool VoskMath::RectContains(const Rect& r1, const Rect& r2) {
    return r1.x <= r2.x && r1.y <= r2.y && r1.Right() >= r2.Right() && r1.Top() >= r2.Top();
}
bool VoskMath::RectIntersect(const Rect& r1, const Rect& r2) {
    return r1.Right() >= r2.x && r1.Top() >= r2.y && r1.x <= r2.Right() && r1.y <= r2.Top();
}

Vector3 VoskMath::RandomDirection(const Vector3& direction, float angle) {
    engine::Random& random = engine::Random::Shared();
    Vector3 middle = direction.Normalized();
    Vector3 axis = Cross(middle + random.OnUnitSphere(), middle).Normalized();
    return engine::Quaternion::AngleAxis(random.Value() * angle, axis) * middle;
}

Matrix4 VoskMath::MatrixLookAt(const Vector3& eye, const Vector3& target, const Vector3& up) {
    Vector3 forward = (target - eye).Normalized(), right = Cross(up, forward).Normalized();
    const Vector3 columns[] = {right, Cross(forward, right), forward, eye};
    Matrix4 matrix;
    for (int c = 0; c < 4; ++c) {
        matrix.At(0, c) = columns[c].x;
        matrix.At(1, c) = columns[c].y;
        matrix.At(2, c) = columns[c].z;
    }
    return matrix;
}

void VoskMath::Spring(float& x, float& v, float xt, float zeta, float omega, float h) {
    float f = 1 + 2 * h * zeta * omega, hoo = h * omega * omega, hhoo = h * hoo, detInv = 1 / (f + hhoo);
    float before = x;
    x = (f * x + h * v + hhoo * xt) * detInv;
    v = (v + hoo * (xt - before)) * detInv;
}
void VoskMath::Spring(Vector2& x, Vector2& v, Vector2 xt, float zeta, float omega, float h) {
    Spring(x.x, v.x, xt.x, zeta, omega, h);
    Spring(x.y, v.y, xt.y, zeta, omega, h);
}
void VoskMath::Spring(Vector3& x, Vector3& v, const Vector3& xt, float zeta, float omega, float h) {
    Spring(x, v, xt, Vector3::One() * zeta, Vector3::One() * omega, h);
}
void VoskMath::Spring(Vector3& x, Vector3& v, const Vector3& xt, const Vector3& zeta, const Vector3& omega, float h) {
    Spring(x.x, v.x, xt.x, zeta.x, omega.x, h);
    Spring(x.y, v.y, xt.y, zeta.y, omega.y, h);
    Spring(x.z, v.z, xt.z, zeta.z, omega.z, h);
}
void VoskMath::Spring(float xi, float xt, float zeta, float omega, float h, float& damping, float& force) {
    damping = 1 / (omega * omega * h * h + 2 * h * zeta * omega + 1);
    force = omega * omega * (xt - xi) * damping;
}
void VoskMath::SpringParams(float pd, float td, float f, float& zeta, float& omega) {
    omega = 2 * engine::kPi * f;
    zeta = std::log(1 - engine::Clamp01(pd)) / (-omega * std::max(td, 0.001f));
}

}  // namespace Vosk::Math
