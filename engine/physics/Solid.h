#pragma once
// The shape of a collider in the world, and its hit tests for queries. Exact to a hundredth of a millimetre near the
// middle of the pitch, for balls that rest on things.
#include <memory>

#include "engine/base/Math.h"

namespace engine {

class Collider;
class TriangleTree;

// Where a ray or a moving sphere first touches something.
struct RayHit {
    float distance = 0;  // along the ray
    Vector3 point, normal;
    Collider* collider = nullptr;
};

class Solid {
public:
    enum class Kind : char { Box, Round, Ground, Triangles };

    static Solid Box(const Vector3& center, const Quaternion& rotation, const Vector3& half);
    // A sphere or, with `halfLine`, a capsule around the part of its own y axis from -halfLine to halfLine.
    static Solid Round(const Vector3& center, const Quaternion& rotation, float radius, float halfLine = 0);
    static Solid Ground(const Vector3& center, const Quaternion& rotation);  // endless, everything below its own y = 0
    static Solid Triangles(std::shared_ptr<const TriangleTree> triangles);   // already in world coordinates

    Kind kind = Kind::Box;
    Vector3 center;
    Quaternion rotation;
    Vector3 half;      // half a box's size; of a capsule, half of the line in its middle
    float radius = 0;  // of a sphere or capsule, else 0
    std::shared_ptr<const TriangleTree> triangles;
    Bounds bounds;

    // Tests a ray or, if `reach` isn't 0, a moving sphere of that radius. No hit if it starts inside.
    bool Meets(const Ray& ray, float reach, float distance, RayHit& hit) const;
    bool Overlaps(const Vector3& point, float reach) const;

private:
    Vector3 ToLocal(const Vector3& v) const { return rotation.Inverse() * v; }
    Vector3 Nearest(const Vector3& local) const;  // the nearest point of the box or the line
    bool MeetsTriangles(const Ray& ray, float reach, float distance, RayHit& hit) const;
};

}  // namespace engine
