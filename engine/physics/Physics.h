#pragma once
// Queries for colliders. They use the current places of all objects and change nothing, so they may also be called
// between moving an object and moving it back.
#include <span>
#include <vector>

#include "engine/physics/Solid.h"
#include "engine/scene/Layers.h"

namespace engine {

class Collider;

class Physics {
public:
    static constexpr Vector3 kGravity{0, -9.81f, 0};
    enum class Triggers : char { Count, Pass };  // whether they are found or ignored

    // A ray without a direction hits nothing. What it starts in isn't hit.
    static bool Raycast(const Ray& ray, float distance, RayHit& nearest, LayerMask mask = {},
                        Triggers triggers = Triggers::Count);
    // All lists here are sorted by distance, if they have one, then by the order in which the colliders were made.
    static std::vector<RayHit> RaycastAll(const Ray& ray, float distance, LayerMask mask = {},
                                          Triggers triggers = Triggers::Count);
    // A moving sphere. What it overlaps at the start comes first, with distance 0 and the point (0, 0, 0).
    static std::vector<RayHit> SphereCastAll(const Ray& ray, float radius, float distance, LayerMask mask = {},
                                             Triggers triggers = Triggers::Count);

    static std::vector<Collider*> OverlapSphere(const Vector3& center, float radius, LayerMask mask = {},
                                                Triggers triggers = Triggers::Count);
    // Fills the caller's list, and returns how many were found, at most its size.
    static int OverlapSphere(const Vector3& center, float radius, std::span<Collider*> found, LayerMask mask = {},
                             Triggers triggers = Triggers::Count);
};

}  // namespace engine
