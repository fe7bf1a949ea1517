#pragma once
// Questions about what stands where. They see every collider at its object's place of this moment, change nothing, and
// may be asked between a move and its undoing.
#include <span>
#include <vector>

#include "engine/physics/Solid.h"
#include "engine/scene/Layers.h"

namespace engine {

class Collider;

class Physics {
public:
    static constexpr Vector3 kGravity{0, -9.81f, 0};
    enum class Triggers : char { Count, Pass };

    // A direction without length meets nothing. What the ray starts in isn't met.
    static bool Raycast(const Ray& ray, float distance, RayHit& nearest, LayerMask mask = {},
                        Triggers triggers = Triggers::Count);
    // Sorted by distance, then by the order in which the colliders were made, as all lists here.
    static std::vector<RayHit> RaycastAll(const Ray& ray, float distance, LayerMask mask = {},
                                          Triggers triggers = Triggers::Count);
    // A sphere on its way. What it overlaps at the start comes first, with distance 0 and the point (0, 0, 0).
    static std::vector<RayHit> SphereCastAll(const Ray& ray, float radius, float distance, LayerMask mask = {},
                                             Triggers triggers = Triggers::Count);

    static std::vector<Collider*> OverlapSphere(const Vector3& center, float radius, LayerMask mask = {},
                                                Triggers triggers = Triggers::Count);
    // Into the caller's own list; how many were found, at most its size.
    static int OverlapSphere(const Vector3& center, float radius, std::span<Collider*> found, LayerMask mask = {},
                             Triggers triggers = Triggers::Count);
};

}  // namespace engine
