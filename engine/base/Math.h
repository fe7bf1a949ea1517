#pragma once
// Space as the game sees it: left-handed, x right, y up, z forward, angles in degrees unless a name says otherwise.
// Everything is 32-bit floats, and every build computes the same bits.
#include <cmath>
#include <cstdint>

namespace engine {

inline constexpr float kPi = 3.14159265358979f;
inline constexpr float kDegToRad = kPi / 180.0f;
inline constexpr float kRadToDeg = 180.0f / kPi;
inline constexpr float kSmallestFloat = 1.401298464e-45f;  // the smallest positive value, a denormal

struct Vector2 {
    float x = 0, y = 0;

    constexpr Vector2() = default;
    constexpr Vector2(float x, float y) : x(x), y(y) {}
    constexpr bool operator==(const Vector2&) const = default;
    constexpr Vector2 operator+(Vector2 o) const { return {x + o.x, y + o.y}; }
    constexpr Vector2 operator-(Vector2 o) const { return {x - o.x, y - o.y}; }
    constexpr Vector2 operator-() const { return {-x, -y}; }
    constexpr Vector2 operator*(float f) const { return {x * f, y * f}; }
    constexpr Vector2 operator*(Vector2 o) const { return {x * o.x, y * o.y}; }
    constexpr Vector2 operator/(float f) const { return {x / f, y / f}; }
    constexpr Vector2& operator+=(Vector2 o) { return *this = *this + o; }
    constexpr Vector2& operator-=(Vector2 o) { return *this = *this - o; }
    constexpr Vector2& operator*=(float f) { return *this = *this * f; }
    constexpr float SqrLength() const { return x * x + y * y; }
    float Length() const { return std::sqrt(SqrLength()); }
    Vector2 Normalized() const;  // zero when shorter than 1e-5
};
constexpr float Dot(Vector2 a, Vector2 b) {
    return a.x * b.x + a.y * b.y;
}
float Angle(Vector2 a, Vector2 b);  // 0 to 180; 0 if either is nearly zero
inline float Distance(Vector2 a, Vector2 b) {
    return (a - b).Length();
}

struct Vector3 {
    float x = 0, y = 0, z = 0;

    constexpr Vector3() = default;
    constexpr Vector3(float x, float y, float z = 0) : x(x), y(y), z(z) {}
    constexpr Vector3(Vector2 v, float z = 0) : x(v.x), y(v.y), z(z) {}
    constexpr explicit operator Vector2() const { return {x, y}; }
    constexpr bool operator==(const Vector3&) const = default;  // exact; see AlmostSame
    constexpr Vector3 operator+(const Vector3& o) const { return {x + o.x, y + o.y, z + o.z}; }
    constexpr Vector3 operator-(const Vector3& o) const { return {x - o.x, y - o.y, z - o.z}; }
    constexpr Vector3 operator-() const { return {-x, -y, -z}; }
    constexpr Vector3 operator*(float f) const { return {x * f, y * f, z * f}; }
    constexpr Vector3 operator*(const Vector3& o) const { return {x * o.x, y * o.y, z * o.z}; }
    constexpr Vector3 operator/(float f) const { return {x / f, y / f, z / f}; }
    constexpr Vector3& operator+=(const Vector3& o) { return *this = *this + o; }
    constexpr Vector3& operator-=(const Vector3& o) { return *this = *this - o; }
    constexpr Vector3& operator*=(float f) { return *this = *this * f; }
    constexpr Vector3& operator/=(float f) { return *this = *this / f; }
    constexpr float SqrLength() const { return x * x + y * y + z * z; }
    float Length() const { return std::sqrt(SqrLength()); }
    Vector3 Normalized() const;  // zero when shorter than 1e-5

    static constexpr Vector3 Zero() { return {0, 0, 0}; }
    static constexpr Vector3 One() { return {1, 1, 1}; }
    static constexpr Vector3 Up() { return {0, 1, 0}; }
    static constexpr Vector3 Right() { return {1, 0, 0}; }
    static constexpr Vector3 Forward() { return {0, 0, 1}; }
};
constexpr Vector3 operator*(float f, const Vector3& v) {
    return v * f;
}
constexpr float Dot(const Vector3& a, const Vector3& b) {
    return a.x * b.x + a.y * b.y + a.z * b.z;
}
constexpr Vector3 Cross(const Vector3& a, const Vector3& b) {
    return {a.y * b.z - a.z * b.y, a.z * b.x - a.x * b.z, a.x * b.y - a.y * b.x};
}
inline float Distance(const Vector3& a, const Vector3& b) {
    return (a - b).Length();
}
constexpr bool AlmostSame(const Vector3& a, const Vector3& b) {
    return (a - b).SqrLength() < 1e-10f;
}
float Angle(const Vector3& a, const Vector3& b);  // 0 to 180; 0 if either is nearly zero
Vector3 Project(const Vector3& v, const Vector3& onto);
Vector3 ProjectOnPlane(const Vector3& v, const Vector3& normal);
Vector3 Reflect(const Vector3& v, const Vector3& normal);

struct Vector4 {
    float x = 0, y = 0, z = 0, w = 0;
    constexpr bool operator==(const Vector4&) const = default;
    constexpr Vector4 operator+(const Vector4& o) const { return {x + o.x, y + o.y, z + o.z, w + o.w}; }
    constexpr Vector4 operator-(const Vector4& o) const { return {x - o.x, y - o.y, z - o.z, w - o.w}; }
    constexpr Vector4 operator*(float f) const { return {x * f, y * f, z * f, w * f}; }
};

// A rotation. q * v turns a vector; a * b turns by b first, then by a.
struct Quaternion {
    float x = 0, y = 0, z = 0, w = 1;

    constexpr bool operator==(const Quaternion&) const = default;
    Quaternion operator*(const Quaternion& o) const;
    Vector3 operator*(const Vector3& v) const;
    constexpr Quaternion Inverse() const { return {-x, -y, -z, w}; }
    Quaternion Normalized() const;
    Vector3 EulerAngles() const;  // each in [0, 360)

    static Quaternion Euler(const Vector3& degrees);  // about z, then x, then y
    static Quaternion Euler(float x, float y, float z) { return Euler(Vector3{x, y, z}); }
    static Quaternion AngleAxis(float degrees, const Vector3& axis);
    static Quaternion FromTo(const Vector3& from, const Vector3& to);
    static Quaternion LookRotation(const Vector3& forward, const Vector3& up = Vector3::Up());
};
float Dot(const Quaternion& a, const Quaternion& b);
float Angle(const Quaternion& a, const Quaternion& b);
Quaternion Lerp(const Quaternion& a, const Quaternion& b, float t);   // normalised, t clamped
Quaternion Slerp(const Quaternion& a, const Quaternion& b, float t);  // t clamped
Quaternion RotateTowards(const Quaternion& from, const Quaternion& to, float maxDegrees);

// A 4 x 4 matrix, column-major as in OpenGL: At(row, column) is m[column * 4 + row].
struct Matrix4 {
    float m[16] = {1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1};

    float& At(int row, int column) { return m[column * 4 + row]; }
    float At(int row, int column) const { return m[column * 4 + row]; }
    bool operator==(const Matrix4&) const = default;
    Matrix4 operator*(const Matrix4& o) const;
    Vector4 operator*(const Vector4& v) const;
    Vector3 Point(const Vector3& p) const;      // with translation, without perspective
    Vector3 Direction(const Vector3& d) const;  // without translation
    Vector3 Project(const Vector3& p) const;    // with translation and perspective
    Vector3 Translation() const { return {m[12], m[13], m[14]}; }
    Matrix4 Inverse() const;  // survives a scale of 0: that axis comes out as 0
    Matrix4 Transposed() const;

    static Matrix4 Placed(const Vector3& position, const Quaternion& rotation, const Vector3& scale);
    static Matrix4 Translate(const Vector3& v) { return Placed(v, {}, Vector3::One()); }
    static Matrix4 Scale(const Vector3& v) { return Placed({}, {}, v); }
    // Projections for a view that looks along -z, into depths of -1 to 1.
    static Matrix4 Perspective(float verticalDegrees, float aspect, float nearPlane, float farPlane);
    static Matrix4 Orthographic(float left, float right, float bottom, float top, float nearPlane, float farPlane);
};

struct Color {
    float r = 1, g = 1, b = 1, a = 1;
    constexpr bool operator==(const Color&) const = default;
    constexpr Color operator*(const Color& o) const { return {r * o.r, g * o.g, b * o.b, a * o.a}; }
    constexpr Color operator*(float f) const { return {r * f, g * f, b * f, a * f}; }
    constexpr Color operator+(const Color& o) const { return {r + o.r, g + o.g, b + o.b, a + o.a}; }
    constexpr Color WithAlpha(float alpha) const { return {r, g, b, alpha}; }
    uint32_t Bytes() const;  // r in the lowest byte, rounded and clamped
    static constexpr Color White() { return {1, 1, 1, 1}; }
    static constexpr Color Black() { return {0, 0, 0, 1}; }
    static constexpr Color Clear() { return {0, 0, 0, 0}; }
};
Color Lerp(const Color& a, const Color& b, float t);  // t clamped

struct Rect {
    float x = 0, y = 0, width = 0, height = 0;  // x, y is the lower left corner
    constexpr bool operator==(const Rect&) const = default;
    constexpr float Right() const { return x + width; }
    constexpr float Top() const { return y + height; }
    constexpr Vector2 Center() const { return {x + width * 0.5f, y + height * 0.5f}; }
    constexpr Vector2 Size() const { return {width, height}; }
    constexpr bool Contains(Vector2 p) const { return p.x >= x && p.x < x + width && p.y >= y && p.y < y + height; }
    constexpr bool Overlaps(const Rect& o) const {
        return o.x < x + width && o.x + o.width > x && o.y < y + height && o.y + o.height > y;
    }
};

struct Bounds {
    Vector3 center, extents;  // extents are half of the size
    constexpr Vector3 Min() const { return center - extents; }
    constexpr Vector3 Max() const { return center + extents; }
    constexpr Vector3 Size() const { return extents * 2.0f; }
    constexpr bool operator==(const Bounds&) const = default;
    bool Intersects(const Bounds& o) const;
    Vector3 ClosestPoint(const Vector3& p) const;
    void Include(const Vector3& p);
    void Include(const Bounds& o);
    static Bounds FromMinMax(const Vector3& min, const Vector3& max) {
        return {(min + max) * 0.5f, (max - min) * 0.5f};
    }
};

struct Ray {
    Vector3 origin, direction;  // direction has length 1
    constexpr Vector3 At(float distance) const { return origin + direction * distance; }
};

struct Plane {
    Vector3 normal;
    float distance = 0;  // Dot(normal, p) + distance is 0 for points of the plane
    Plane() = default;
    Plane(const Vector3& normal, const Vector3& point)
        : normal(normal.Normalized()), distance(-Dot(this->normal, point)) {}
    float Side(const Vector3& p) const { return Dot(normal, p) + distance; }
    // `enter` is the distance along the ray to the plane, negative if the plane is behind it. Returns false then, and
    // for a parallel ray, whose `enter` is 0.
    bool Raycast(const Ray& ray, float& enter) const;
};

constexpr float Clamp(float v, float low, float high) {
    return v < low ? low : v > high ? high : v;
}
constexpr int Clamp(int v, int low, int high) {
    return v < low ? low : v > high ? high : v;
}
constexpr float Clamp01(float v) {
    return Clamp(v, 0.0f, 1.0f);
}
constexpr float LerpUnclamped(float a, float b, float t) {
    return a + (b - a) * t;
}
constexpr float Lerp(float a, float b, float t) {
    return LerpUnclamped(a, b, Clamp01(t));
}
constexpr Vector2 Lerp(Vector2 a, Vector2 b, float t) {
    return a + (b - a) * Clamp01(t);
}
constexpr Vector3 Lerp(const Vector3& a, const Vector3& b, float t) {
    return a + (b - a) * Clamp01(t);
}
constexpr Vector3 LerpUnclamped(const Vector3& a, const Vector3& b, float t) {
    return a + (b - a) * t;
}
constexpr float InverseLerp(float a, float b, float v) {
    return a == b ? 0.0f : Clamp01((v - a) / (b - a));
}
constexpr float Sign(float v) {
    return v < 0 ? -1.0f : 1.0f;
}
bool Approximately(float a, float b);  // within a millionth of the larger one
float Repeat(float t, float length);   // t wrapped into [0, length)
float PingPong(float t, float length);
float DeltaAngle(float from, float to);  // the shorter way round, -180 to 180
float LerpAngle(float a, float b, float t);
float MoveTowards(float from, float to, float maxStep);
Vector3 MoveTowards(const Vector3& from, const Vector3& to, float maxStep);
// A spring without overshoot. `velocity` is kept by the caller between calls.
float SmoothDamp(float from, float to, float& velocity, float smoothTime, float maxSpeed, float deltaTime);
Vector3 SmoothDamp(const Vector3& from, const Vector3& to, Vector3& velocity, float smoothTime, float maxSpeed,
                   float deltaTime);

// Whole numbers from floating ones. NaN gives 0, and what doesn't fit gives the nearest end of the range.
int ToInt(double v);       // rounded towards zero
int RoundToInt(double v);  // halves to the even neighbour
int FloorToInt(double v);
int CeilToInt(double v);
int64_t ToInt64(double v);
int64_t RoundToInt64(double v);
float Round(float v);  // halves to the even neighbour
double Round(double v);

}  // namespace engine
