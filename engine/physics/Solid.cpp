#include "engine/physics/Solid.h"

#include <algorithm>
#include <cmath>

#include "engine/physics/TriangleTree.h"

namespace engine {

constexpr float kCloseEnough = 1e-5f;  // metres; nearer things touch
constexpr float kEndless = 1e5f;       // metres

static Vector3 Absolute(const Vector3& v) {
    return {std::abs(v.x), std::abs(v.y), std::abs(v.z)};
}

// --- Construction

Solid Solid::Box(const Vector3& center, const Quaternion& rotation, const Vector3& half) {
    Vector3 reach = Absolute(rotation * Vector3{half.x, 0, 0}) + Absolute(rotation * Vector3{0, half.y, 0}) +
                    Absolute(rotation * Vector3{0, 0, half.z});
    return {Kind::Box, center, rotation, half, 0, nullptr, {center, reach}};
}

Solid Solid::Round(const Vector3& center, const Quaternion& rotation, float radius, float halfLine) {
    Vector3 reach = Absolute(rotation * Vector3{0, halfLine, 0}) + Vector3::One() * radius;
    return {Kind::Round, center, rotation, {0, halfLine, 0}, radius, nullptr, {center, reach}};
}

Solid Solid::Ground(const Vector3& center, const Quaternion& rotation) {
    Solid below = Box(center - rotation * Vector3{0, kEndless, 0}, rotation, Vector3::One() * kEndless);
    return {Kind::Ground, center, rotation, {}, 0, nullptr, below.bounds};
}

Solid Solid::Triangles(std::shared_ptr<const TriangleTree> triangles) {
    Bounds bounds = triangles->GetBounds();
    return {Kind::Triangles, {}, {}, {}, 0, std::move(triangles), bounds};
}

// --- Distances

Vector3 Solid::Nearest(const Vector3& local) const {
    return {Clamp(local.x, -half.x, half.x), Clamp(local.y, -half.y, half.y), Clamp(local.z, -half.z, half.z)};
}

static Vector3 NearestOfTriangle(const Vector3& p, const Vector3& a, const Vector3& b, const Vector3& c) {
    Vector3 ab = b - a, ac = c - a, ap = p - a, bp = p - b, cp = p - c;
    float ab1 = Dot(ab, ap), ac1 = Dot(ac, ap), ab2 = Dot(ab, bp), ac2 = Dot(ac, bp), ab3 = Dot(ab, cp),
          ac3 = Dot(ac, cp);
    if (ab1 <= 0 && ac1 <= 0) return a;
    if (ab2 >= 0 && ac2 <= ab2) return b;
    if (ac3 >= 0 && ab3 <= ac3) return c;
    float overC = ab1 * ac2 - ab2 * ac1, overB = ab3 * ac1 - ab1 * ac3, overA = ab2 * ac3 - ab3 * ac2;
    if (overC <= 0 && ab1 >= 0 && ab2 <= 0) return a + ab * (ab1 / (ab1 - ab2));
    if (overB <= 0 && ac1 >= 0 && ac3 <= 0) return a + ac * (ac1 / (ac1 - ac3));
    if (overA <= 0 && ac2 >= ab2 && ab3 >= ac3) return b + (c - b) * ((ac2 - ab2) / (ac2 - ab2 + ab3 - ac3));
    float all = overA + overB + overC;
    return a + ab * (overB / all) + ac * (overC / all);
}

bool Solid::Overlaps(const Vector3& point, float reach) const {
    Vector3 local = ToLocal(point - center);
    float limit = reach + radius - kCloseEnough;
    if (kind == Kind::Ground) return local.y < limit;
    if (kind != Kind::Triangles) return limit >= 0 && (local - Nearest(local)).SqrLength() <= limit * limit;
    bool found = false;
    triangles->Near({point, Vector3::One() * reach}, [&](const Vector3& a, const Vector3& b, const Vector3& c) {
        found |= (point - NearestOfTriangle(point, a, b, c)).SqrLength() <= limit * limit;
    });
    return found;
}

// --- Rays and moving spheres

// Moves a sphere towards a convex shape. The distance to the nearest point tells how far the sphere can move without a
// hit; from there on this is repeated. `nearest` takes and returns points relative to the start.
template <class Nearest>
static bool Approach(const Vector3& way, float reach, float distance, const Nearest& nearest, RayHit& hit) {
    float gone = 0;
    for (int i = 0; i < 50; ++i) {
        Vector3 at = way * gone, point = nearest(at), apart = at - point;
        float length = apart.Length(), gap = length - reach;
        if (i == 0 && gap < -kCloseEnough) return false;
        float closing = -Dot(apart, way);
        if (closing <= 0) return false;
        if (gap <= kCloseEnough) {
            hit = {gone, point, apart / length};
            return true;
        }
        gone += gap * length / closing;
        if (gone > distance) return false;
    }
    return false;
}

// A ray to a box around the origin.
static bool RayToBox(const Vector3& from, const Vector3& way, const Vector3& half, float distance, RayHit& hit) {
    float enter = -1, leave = distance;
    const float *start = &from.x, *step = &way.x, *size = &half.x;
    for (int axis = 0; axis < 3; ++axis) {
        if (step[axis] == 0) {
            if (std::abs(start[axis]) > size[axis]) return false;
            continue;
        }
        float side = step[axis] > 0 ? -1.0f : 1.0f;
        float in = (side * size[axis] - start[axis]) / step[axis],
              out = (-side * size[axis] - start[axis]) / step[axis];
        if (in > enter) {
            enter = in;
            hit.normal = {};
            (&hit.normal.x)[axis] = side;
        }
        leave = std::min(leave, out);
    }
    hit.distance = enter;
    return enter >= 0 && enter <= leave;
}

static bool RayToTriangle(const Ray& ray, const Vector3& a, const Vector3& b, const Vector3& c, RayHit& hit) {
    Vector3 ab = b - a, ac = c - a, across = Cross(ray.direction, ac), from = ray.origin - a, up = Cross(from, ab);
    float volume = Dot(ab, across);
    if (volume == 0) return false;
    float u = Dot(from, across) / volume, v = Dot(ray.direction, up) / volume;
    if (u < 0 || v < 0 || u + v > 1) return false;
    hit.distance = Dot(ac, up) / volume;
    hit.normal = Cross(ab, ac).Normalized();
    if (Dot(hit.normal, ray.direction) > 0) hit.normal = -hit.normal;
    return hit.distance >= 0;
}

bool Solid::MeetsTriangles(const Ray& ray, float reach, float distance, RayHit& hit) const {
    bool found = false;
    auto keep = [&](const RayHit& one) {
        if (one.distance > distance || (found && one.distance >= hit.distance)) return;
        hit = one;
        found = true;
    };
    RayHit one;
    if (reach == 0) {
        triangles->Along(ray, distance, [&](const Vector3& a, const Vector3& b, const Vector3& c) {
            if (RayToTriangle(ray, a, b, c, one)) keep(one);
        });
        hit.point = ray.At(hit.distance);
        return found;
    }
    Bounds area{ray.origin, Vector3::One() * reach};
    area.Include({ray.At(distance), area.extents});
    triangles->Near(area, [&](const Vector3& a, const Vector3& b, const Vector3& c) {
        Vector3 o = ray.origin;
        auto nearest = [&](const Vector3& at) { return NearestOfTriangle(at, a - o, b - o, c - o); };
        if (Approach(ray.direction, reach, distance, nearest, one)) keep(one);
    });
    hit.point += ray.origin;
    return found;
}

bool Solid::Meets(const Ray& ray, float reach, float distance, RayHit& hit) const {
    if (kind == Kind::Triangles) return MeetsTriangles(ray, reach, distance, hit);
    Vector3 from = ToLocal(ray.origin - center), way = ToLocal(ray.direction);
    if (kind == Kind::Ground) {
        float height = from.y - reach;
        if (way.y >= 0 || height < -kCloseEnough) return false;
        hit.distance = std::max(height, 0.0f) / -way.y;
        hit.normal = {0, 1, 0};
        if (hit.distance > distance) return false;
    } else if (reach + radius == 0) {
        if (!RayToBox(from, way, half, distance, hit)) return false;
    } else {
        auto nearest = [&](const Vector3& at) { return Nearest(from + at) - from; };
        if (!Approach(way, reach + radius, distance, nearest, hit)) return false;
    }
    hit.normal = rotation * hit.normal;
    hit.point = ray.At(hit.distance) - hit.normal * reach;
    return true;
}

}  // namespace engine
