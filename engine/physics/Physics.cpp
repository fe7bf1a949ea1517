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

bool Physics::Raycast(const Ray& ray, float distance, Hit& nearest, LayerMask mask, Triggers triggers) {
    bool found = false;
    ForEachOnTheWay(ray, 0, distance, mask, triggers, [&](Collider& collider, const Solid& solid) {
        Touch touch;
        if (!solid.Meets(ray, 0, distance, touch) || (found && touch.distance >= nearest.distance)) return;
        nearest = {touch, &collider};
        found = true;
    });
    return found;
}

static std::vector<Hit> Sorted(std::vector<Hit> hits) {
    std::stable_sort(hits.begin(), hits.end(), [](const Hit& a, const Hit& b) { return a.distance < b.distance; });
    return hits;
}

std::vector<Hit> Physics::RaycastAll(const Ray& ray, float distance, LayerMask mask, Triggers triggers) {
    std::vector<Hit> hits;
    ForEachOnTheWay(ray, 0, distance, mask, triggers, [&](Collider& collider, const Solid& solid) {
        Touch touch;
        if (solid.Meets(ray, 0, distance, touch)) hits.push_back({touch, &collider});
    });
    return Sorted(std::move(hits));
}

std::vector<Hit> Physics::SphereCastAll(const Ray& ray, float radius, float distance, LayerMask mask,
                                        Triggers triggers) {
    std::vector<Hit> hits;
    ForEachOnTheWay(ray, radius, distance, mask, triggers, [&](Collider& collider, const Solid& solid) {
        Touch touch;
        if (solid.Overlaps(ray.origin, radius))
            hits.push_back({{0, {}, -ray.direction}, &collider});
        else if (solid.Meets(ray, radius, distance, touch))
            hits.push_back({touch, &collider});
    });
    return Sorted(std::move(hits));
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
