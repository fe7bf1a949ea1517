#include "engine/base/Math.h"

#include <algorithm>
#include <limits>

namespace engine {

Vector2 Vector2::Normalized() const {
    float length = Length();
    return length > 1e-5f ? *this / length : Vector2{};
}

Vector3 Vector3::Normalized() const {
    float length = Length();
    return length > 1e-5f ? *this / length : Vector3{};
}

template <class V>
static float AngleBetween(const V& a, const V& b) {
    float lengths = std::sqrt(a.SqrLength() * b.SqrLength());
    return lengths < 1e-15f ? 0.0f : std::acos(Clamp(Dot(a, b) / lengths, -1.0f, 1.0f)) * kRadToDeg;
}
float Angle(Vector2 a, Vector2 b) {
    return AngleBetween(a, b);
}
float Angle(const Vector3& a, const Vector3& b) {
    return AngleBetween(a, b);
}

Vector3 Project(const Vector3& v, const Vector3& onto) {
    float square = onto.SqrLength();
    return square < kSmallestFloat ? Vector3{} : onto * (Dot(v, onto) / square);
}
Vector3 ProjectOnPlane(const Vector3& v, const Vector3& normal) {
    return v - Project(v, normal);
}
Vector3 Reflect(const Vector3& v, const Vector3& normal) {
    return v - normal * (2.0f * Dot(v, normal));
}

Quaternion Quaternion::operator*(const Quaternion& o) const {
    return {w * o.x + x * o.w + y * o.z - z * o.y, w * o.y + y * o.w + z * o.x - x * o.z,
            w * o.z + z * o.w + x * o.y - y * o.x, w * o.w - x * o.x - y * o.y - z * o.z};
}

Vector3 Quaternion::operator*(const Vector3& v) const {
    Vector3 u{x, y, z};
    Vector3 t = Cross(u, v) * 2.0f;
    return v + t * w + Cross(u, t);
}

Quaternion Quaternion::Normalized() const {
    float length = std::sqrt(Dot(*this, *this));
    if (length < 1e-12f) return {};
    return {x / length, y / length, z / length, w / length};
}

Quaternion Quaternion::AngleAxis(float degrees, const Vector3& axis) {
    Vector3 n = axis.Normalized();
    float half = degrees * kDegToRad * 0.5f, s = std::sin(half);
    return {n.x * s, n.y * s, n.z * s, std::cos(half)};
}

Quaternion Quaternion::Euler(const Vector3& d) {
    return AngleAxis(d.y, Vector3::Up()) * AngleAxis(d.x, Vector3::Right()) * AngleAxis(d.z, Vector3::Forward());
}

Vector3 Quaternion::EulerAngles() const {
    // Of the rotation matrix Ry * Rx * Rz: m12 = -sin x, m02 = sin y cos x, m22 = cos y cos x, m10 = cos x sin z.
    float m12 = 2 * (y * z - w * x), m02 = 2 * (x * z + w * y), m22 = 1 - 2 * (x * x + y * y);
    float m10 = 2 * (x * y + w * z), m11 = 1 - 2 * (x * x + z * z);
    Vector3 angles;
    float sinX = Clamp(-m12, -1.0f, 1.0f);
    angles.x = std::asin(sinX) * kRadToDeg;
    if (std::abs(sinX) < 0.99999f) {
        angles.y = std::atan2(m02, m22) * kRadToDeg;
        angles.z = std::atan2(m10, m11) * kRadToDeg;
    } else {  // looking straight up or down, where y and z turn about the same line
        float m00 = 1 - 2 * (y * y + z * z), m20 = 2 * (x * z - w * y);
        angles.y = std::atan2(-m20, m00) * kRadToDeg;
    }
    auto positive = [](float a) {
        a = Repeat(a, 360.0f);
        return a > 359.9999f ? 0.0f : a;
    };
    return {positive(angles.x), positive(angles.y), positive(angles.z)};
}

Quaternion Quaternion::FromTo(const Vector3& from, const Vector3& to) {
    Vector3 a = from.Normalized(), b = to.Normalized();
    float cosine = Dot(a, b);
    if (cosine > 0.999999f) return {};
    if (cosine < -0.999999f) {
        Vector3 axis = Cross(Vector3::Right(), a);
        if (axis.SqrLength() < 1e-6f) axis = Cross(Vector3::Up(), a);
        return AngleAxis(180.0f, axis);
    }
    Vector3 c = Cross(a, b);
    return Quaternion{c.x, c.y, c.z, 1 + cosine}.Normalized();
}

Quaternion Quaternion::LookRotation(const Vector3& forward, const Vector3& up) {
    Vector3 f = forward.Normalized();
    if (f == Vector3::Zero()) return {};
    Vector3 r = Cross(up, f).Normalized();
    if (r == Vector3::Zero()) return FromTo(Vector3::Forward(), f);
    Vector3 u = Cross(f, r);
    // From the matrix with the columns r, u, f.
    float trace = r.x + u.y + f.z;
    Quaternion q;
    if (trace > 0) {
        float s = std::sqrt(trace + 1) * 2;
        q = {(u.z - f.y) / s, (f.x - r.z) / s, (r.y - u.x) / s, s / 4};
    } else if (r.x > u.y && r.x > f.z) {
        float s = std::sqrt(1 + r.x - u.y - f.z) * 2;
        q = {s / 4, (u.x + r.y) / s, (f.x + r.z) / s, (u.z - f.y) / s};
    } else if (u.y > f.z) {
        float s = std::sqrt(1 + u.y - r.x - f.z) * 2;
        q = {(u.x + r.y) / s, s / 4, (f.y + u.z) / s, (f.x - r.z) / s};
    } else {
        float s = std::sqrt(1 + f.z - r.x - u.y) * 2;
        q = {(f.x + r.z) / s, (f.y + u.z) / s, s / 4, (r.y - u.x) / s};
    }
    return q.Normalized();
}

float Dot(const Quaternion& a, const Quaternion& b) {
    return a.x * b.x + a.y * b.y + a.z * b.z + a.w * b.w;
}

float Angle(const Quaternion& a, const Quaternion& b) {
    float dot = std::min(std::abs(Dot(a, b)), 1.0f);
    return dot > 0.999999f ? 0.0f : std::acos(dot) * 2.0f * kRadToDeg;
}

static Quaternion Blend(const Quaternion& a, float wa, const Quaternion& b, float wb) {
    return Quaternion{a.x * wa + b.x * wb, a.y * wa + b.y * wb, a.z * wa + b.z * wb, a.w * wa + b.w * wb}.Normalized();
}

Quaternion Lerp(const Quaternion& a, const Quaternion& b, float t) {
    t = Clamp01(t);
    return Blend(a, 1 - t, b, Dot(a, b) < 0 ? -t : t);
}

Quaternion Slerp(const Quaternion& a, const Quaternion& b, float t) {
    t = Clamp01(t);
    float dot = Dot(a, b), side = dot < 0 ? -1.0f : 1.0f;
    dot = std::abs(dot);
    if (dot > 0.9995f) return Blend(a, 1 - t, b, side * t);
    float angle = std::acos(dot), s = std::sin(angle);
    return Blend(a, std::sin((1 - t) * angle) / s, b, side * std::sin(t * angle) / s);
}

Quaternion RotateTowards(const Quaternion& from, const Quaternion& to, float maxDegrees) {
    float angle = Angle(from, to);
    return angle == 0 ? to : Slerp(from, to, std::min(1.0f, maxDegrees / angle));
}

Matrix4 Matrix4::operator*(const Matrix4& o) const {
    Matrix4 r;
    for (int c = 0; c < 4; ++c)
        for (int row = 0; row < 4; ++row)
            r.m[c * 4 + row] = m[row] * o.m[c * 4] + m[4 + row] * o.m[c * 4 + 1] + m[8 + row] * o.m[c * 4 + 2] +
                               m[12 + row] * o.m[c * 4 + 3];
    return r;
}

Vector4 Matrix4::operator*(const Vector4& v) const {
    return {m[0] * v.x + m[4] * v.y + m[8] * v.z + m[12] * v.w, m[1] * v.x + m[5] * v.y + m[9] * v.z + m[13] * v.w,
            m[2] * v.x + m[6] * v.y + m[10] * v.z + m[14] * v.w, m[3] * v.x + m[7] * v.y + m[11] * v.z + m[15] * v.w};
}

Vector3 Matrix4::Point(const Vector3& p) const {
    return Direction(p) + Translation();
}

Vector3 Matrix4::Direction(const Vector3& d) const {
    return {m[0] * d.x + m[4] * d.y + m[8] * d.z, m[1] * d.x + m[5] * d.y + m[9] * d.z,
            m[2] * d.x + m[6] * d.y + m[10] * d.z};
}

Vector3 Matrix4::Project(const Vector3& p) const {
    Vector4 r = *this * Vector4{p.x, p.y, p.z, 1};
    return r.w == 0 ? Vector3{} : Vector3{r.x / r.w, r.y / r.w, r.z / r.w};
}

Matrix4 Matrix4::Inverse() const {
    // Gauss-Jordan with the largest pivot; a column without one belongs to an axis of scale 0 and stays 0.
    double a[4][8] = {};
    for (int r = 0; r < 4; ++r) {
        for (int c = 0; c < 4; ++c) a[r][c] = At(r, c);
        a[r][4 + r] = 1;
    }
    bool used[4] = {};
    int pivotRow[4] = {-1, -1, -1, -1};
    for (int c = 0; c < 4; ++c) {
        int best = -1;
        for (int r = 0; r < 4; ++r)
            if (!used[r] && (best < 0 || std::abs(a[r][c]) > std::abs(a[best][c]))) best = r;
        if (best < 0 || std::abs(a[best][c]) < 1e-30) continue;
        used[best] = true;
        pivotRow[c] = best;
        double factor = 1 / a[best][c];
        for (double& v : a[best]) v *= factor;
        for (int r = 0; r < 4; ++r) {
            if (r == best || a[r][c] == 0) continue;
            double f = a[r][c];
            for (int k = 0; k < 8; ++k) a[r][k] -= f * a[best][k];
        }
    }
    Matrix4 result;
    for (int r = 0; r < 4; ++r)
        for (int c = 0; c < 4; ++c)
            result.At(r, c) = pivotRow[r] < 0 ? 0.0f : static_cast<float>(a[pivotRow[r]][4 + c]);
    return result;
}

Matrix4 Matrix4::Transposed() const {
    Matrix4 r;
    for (int row = 0; row < 4; ++row)
        for (int c = 0; c < 4; ++c) r.At(c, row) = At(row, c);
    return r;
}

Matrix4 Matrix4::Placed(const Vector3& p, const Quaternion& q, const Vector3& s) {
    Vector3 x = q * Vector3::Right() * s.x, y = q * Vector3::Up() * s.y, z = q * Vector3::Forward() * s.z;
    Matrix4 r;
    float values[16] = {x.x, x.y, x.z, 0, y.x, y.y, y.z, 0, z.x, z.y, z.z, 0, p.x, p.y, p.z, 1};
    std::copy(values, values + 16, r.m);
    return r;
}

Matrix4 Matrix4::Perspective(float verticalDegrees, float aspect, float n, float f) {
    float s = 1.0f / std::tan(verticalDegrees * kDegToRad * 0.5f);
    Matrix4 r;
    float values[16] = {s / aspect, 0, 0, 0, 0, s, 0, 0, 0, 0, (f + n) / (n - f), -1, 0, 0, 2 * f * n / (n - f), 0};
    std::copy(values, values + 16, r.m);
    return r;
}

Matrix4 Matrix4::Orthographic(float l, float right, float b, float t, float n, float f) {
    Matrix4 r;
    float values[16] = {2 / (right - l),
                        0,
                        0,
                        0,
                        0,
                        2 / (t - b),
                        0,
                        0,
                        0,
                        0,
                        -2 / (f - n),
                        0,
                        -(right + l) / (right - l),
                        -(t + b) / (t - b),
                        -(f + n) / (f - n),
                        1};
    std::copy(values, values + 16, r.m);
    return r;
}

uint32_t Color::Bytes() const {
    auto byte = [](float v) { return static_cast<uint32_t>(RoundToInt(Clamp01(v) * 255.0f)); };
    return byte(r) | byte(g) << 8 | byte(b) << 16 | byte(a) << 24;
}

Color Lerp(const Color& a, const Color& b, float t) {
    t = Clamp01(t);
    return {a.r + (b.r - a.r) * t, a.g + (b.g - a.g) * t, a.b + (b.b - a.b) * t, a.a + (b.a - a.a) * t};
}

bool Bounds::Intersects(const Bounds& o) const {
    return std::abs(center.x - o.center.x) <= extents.x + o.extents.x &&
           std::abs(center.y - o.center.y) <= extents.y + o.extents.y &&
           std::abs(center.z - o.center.z) <= extents.z + o.extents.z;
}

Vector3 Bounds::ClosestPoint(const Vector3& p) const {
    Vector3 low = Min(), high = Max();
    return {Clamp(p.x, low.x, high.x), Clamp(p.y, low.y, high.y), Clamp(p.z, low.z, high.z)};
}

void Bounds::Include(const Vector3& p) {
    Include(Bounds{p, {}});
}

void Bounds::Include(const Bounds& o) {
    Vector3 low = Min(), high = Max(), a = o.Min(), b = o.Max();
    *this = FromMinMax({std::min(low.x, a.x), std::min(low.y, a.y), std::min(low.z, a.z)},
                       {std::max(high.x, b.x), std::max(high.y, b.y), std::max(high.z, b.z)});
}

bool Plane::Raycast(const Ray& ray, float& enter) const {
    float along = Dot(ray.direction, normal);
    enter = 0;
    if (Approximately(along, 0.0f)) return false;
    enter = -Side(ray.origin) / along;
    return enter > 0;
}

bool Approximately(float a, float b) {
    return std::abs(b - a) < std::max(1e-6f * std::max(std::abs(a), std::abs(b)), kSmallestFloat * 8);
}

float Repeat(float t, float length) {
    return Clamp(t - std::floor(t / length) * length, 0.0f, length);
}

float PingPong(float t, float length) {
    t = Repeat(t, length * 2);
    return length - std::abs(t - length);
}

float DeltaAngle(float from, float to) {
    float delta = Repeat(to - from, 360.0f);
    return delta > 180.0f ? delta - 360.0f : delta;
}

float LerpAngle(float a, float b, float t) {
    return a + DeltaAngle(a, b) * Clamp01(t);
}

float MoveTowards(float from, float to, float maxStep) {
    return std::abs(to - from) <= maxStep ? to : from + Sign(to - from) * maxStep;
}

Vector3 MoveTowards(const Vector3& from, const Vector3& to, float maxStep) {
    Vector3 way = to - from;
    float length = way.Length();
    return length <= maxStep || length == 0 ? to : from + way / length * maxStep;
}

float SmoothDamp(float from, float to, float& velocity, float smoothTime, float maxSpeed, float deltaTime) {
    Vector3 v{velocity, 0, 0};
    float result = SmoothDamp(Vector3{from, 0, 0}, Vector3{to, 0, 0}, v, smoothTime, maxSpeed, deltaTime).x;
    velocity = v.x;
    return result;
}

Vector3 SmoothDamp(const Vector3& from, const Vector3& to, Vector3& velocity, float smoothTime, float maxSpeed,
                   float deltaTime) {
    if (deltaTime <= 0) return from;
    smoothTime = std::max(0.0001f, smoothTime);
    float omega = 2.0f / smoothTime, x = omega * deltaTime;
    float decay = 1.0f / (1.0f + x + 0.48f * x * x + 0.235f * x * x * x);
    Vector3 change = from - to;
    float limit = maxSpeed * smoothTime, length = change.Length();
    if (length > limit) change = change * (limit / length);
    Vector3 target = from - change;
    Vector3 temp = (velocity + change * omega) * deltaTime;
    velocity = (velocity - temp * omega) * decay;
    Vector3 result = target + (change + temp) * decay;
    if (Dot(to - from, result - to) > 0) {  // never past the target
        result = to;
        velocity = {};
    }
    return result;
}

template <class I>
static I Whole(double v) {
    constexpr double low = static_cast<double>(std::numeric_limits<I>::min());
    if (!(v == v)) return 0;
    if (v <= low) return std::numeric_limits<I>::min();
    if (v >= -low) return std::numeric_limits<I>::max();
    return static_cast<I>(v);
}
int ToInt(double v) {
    return Whole<int>(v);
}
int RoundToInt(double v) {
    return Whole<int>(Round(v));
}
int FloorToInt(double v) {
    return Whole<int>(std::floor(v));
}
int CeilToInt(double v) {
    return Whole<int>(std::ceil(v));
}
int64_t ToInt64(double v) {
    return Whole<int64_t>(v);
}
int64_t RoundToInt64(double v) {
    return Whole<int64_t>(Round(v));
}
float Round(float v) {
    return std::nearbyint(v);
}
double Round(double v) {
    return std::nearbyint(v);
}

}  // namespace engine
