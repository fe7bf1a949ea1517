#pragma once
// The shape of a collider where it stands in the world, and what queries ask of it. Exact to a hundredth of a
// millimetre near the middle of the pitch, for balls that rest on things.
#include <memory>

#include "engine/base/Math.h"

namespace engine {

class Collider;
class TriangleTree;

// Where a ray, or a sphere on its way, first touches something.
struct RayHit {
    float distance = 0;  // along the ray
    Vector3 point, normal;
    Collider* collider = nullptr;
};

class Solid {
public:
    enum class Kind : char { Box, Round, Ground, Triangles };

    static Solid Box(const Vector3& center, const Quaternion& rotation, const Vector3& half);
    // A sphere, or a capsule: round about a line of twice `halfLine` along its y.
    static Solid Round(const Vector3& center, const Quaternion& rotation, float radius, float halfLine = 0);
    static Solid Ground(const Vector3& center, const Quaternion& rotation);  // endless, below its own y = 0
    static Solid Triangles(std::shared_ptr<const TriangleTree> triangles);   // that stand in the world already

    Kind kind = Kind::Box;
    Vector3 center;
    Quaternion rotation;
    Vector3 half;      // of what is round, that of the line in its middle
    float radius = 0;  // of what is round
    std::shared_ptr<const TriangleTree> triangles;
    Bounds bounds;

    // A ray where `reach` is 0, else a sphere of that radius on its way. What it starts in isn't met.
    bool Meets(const Ray& ray, float reach, float distance, RayHit& hit) const;
    bool Overlaps(const Vector3& point, float reach) const;

private:
    Vector3 ToLocal(const Vector3& v) const { return rotation.Inverse() * v; }
    Vector3 Nearest(const Vector3& local) const;  // of the box or the line
    bool MeetsTriangles(const Ray& ray, float reach, float distance, RayHit& hit) const;
};

}  // namespace engine
