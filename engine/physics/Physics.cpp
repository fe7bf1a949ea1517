#include "engine/physics/Physics.h"

#include <algorithm>

#include "engine/physics/Collider.h"
#include "engine/scene/SceneObject.h"

namespace engine {

// Whether a ray comes within `reach` of the box.
static bool Passes(const Ray& ray, const Vector3& inverse, float reach, float distance, const Bounds& bounds) {
    Vector3 from = bounds.center - ray.origin;
    float enter = 0, leave = distance;
    auto cut = [&](float from, float extent, float inverse) {
        float a = (from - extent - reach) * inverse, b = (from + extent + reach) * inverse;
        enter = std::max(enter, std::min(a, b));
        leave = std::min(leave, std::max(a, b));
    };
    cut(from.x, bounds.extents.x, inverse.x);
    cut(from.y, bounds.extents.y, inverse.y);
    cut(from.z, bounds.extents.z, inverse.z);
    return enter <= leave;
}

template <class Call>
static void ForEach(LayerMask mask, Physics::Triggers triggers, const Call& call) {
    for (Collider* collider : Collider::All())
        if (mask.Has(collider->Owner().Layer()) && (triggers == Physics::Triggers::Count || !collider->IsTrigger()))
            call(*collider, collider->GetSolid());
}

template <class Call>
static void ForEachOnTheWay(const Ray& ray, float reach, float distance, LayerMask mask, Physics::Triggers triggers,
                            const Call& call) {
    if (ray.direction == Vector3()) return;
    auto inverse = [](float part) { return 1 / (part == 0 ? 1e-20f : part); };
    Vector3 inverses{inverse(ray.direction.x), inverse(ray.direction.y), inverse(ray.direction.z)};
    ForEach(mask, triggers, [&](Collider& collider, const Solid& solid) {
        if (Passes(ray, inverses, reach, distance, solid.bounds)) call(collider, solid);
    });
}

bool Physics::Raycast(const Ray& ray, float distance, RayHit& nearest, LayerMask mask, Triggers triggers) {
    bool found = false;
    ForEachOnTheWay(ray, 0, distance, mask, triggers, [&](const Collider& collider, const Solid&) {
        RayHit hit;
        if (!collider.Raycast(ray, distance, hit) || (found && hit.distance >= nearest.distance)) return;
        nearest = hit;
        found = true;
    });
    return found;
}

static std::vector<RayHit> CastAll(const Ray& ray, float radius, float distance, LayerMask mask,
                                   Physics::Triggers triggers) {
    std::vector<RayHit> hits;
    ForEachOnTheWay(ray, radius, distance, mask, triggers, [&](Collider& collider, const Solid& solid) {
        RayHit hit;
        bool overlaps = radius > 0 && solid.Overlaps(ray.origin, radius);
        if (overlaps)
            hit.normal = -ray.direction;
        else if (!solid.Meets(ray, radius, distance, hit))
            return;
        hit.collider = &collider;
        hits.push_back(hit);
    });
    std::stable_sort(hits.begin(), hits.end(),
                     [](const RayHit& a, const RayHit& b) { return a.distance < b.distance; });
    return hits;
}

std::vector<RayHit> Physics::RaycastAll(const Ray& ray, float distance, LayerMask mask, Triggers triggers) {
    return CastAll(ray, 0, distance, mask, triggers);
}

std::vector<RayHit> Physics::SphereCastAll(const Ray& ray, float radius, float distance, LayerMask mask,
                                           Triggers triggers) {
    return CastAll(ray, radius, distance, mask, triggers);
}

int Physics::OverlapSphere(const Vector3& center, float radius, std::span<Collider*> found, LayerMask mask,
                           Triggers triggers) {
    size_t count = 0;
    ForEach(mask, triggers, [&](Collider& collider, const Solid& solid) {
        if (count == found.size() || (solid.bounds.ClosestPoint(center) - center).SqrLength() > radius * radius) return;
        if (solid.Overlaps(center, radius)) found[count++] = &collider;
    });
    return static_cast<int>(count);
}

std::vector<Collider*> Physics::OverlapSphere(const Vector3& center, float radius, LayerMask mask, Triggers triggers) {
    std::vector<Collider*> found(Collider::All().size());
    found.resize(static_cast<size_t>(OverlapSphere(center, radius, found, mask, triggers)));
    return found;
}

}  // namespace engine
