#pragma once
// The shapes that queries and rigid bodies hit: boxes, spheres, capsules, planes and meshes. Triggers are found by
// queries, too, and report what enters and leaves them, but stop nothing. Queries use each object's current place.
//
// When two colliders touch, and at least one belongs to a Rigidbody that can hit the other, these methods are called
// after the step. Each side gets the call on its Rigidbody's object or, without one, on its collider's:
//     OnContact(const Contact&)                            at the first touch
//     OnTriggerEnter(Collider*), OnTriggerExit(Collider*)  with the other collider, if either is a trigger
#include <memory>

#include "engine/physics/PhysicsMaterial.h"
#include "engine/physics/Solid.h"
#include "engine/scene/Component.h"

namespace engine {

class Collider;

struct Contact {
    Ref<Collider> own, other;
    Vector3 point;
    Vector3 normal;    // away from `other`
    Vector3 velocity;  // of `other` relative to `own`, before they touched
};

class Collider : public Component {
public:
    std::shared_ptr<const PhysicsMaterial> material;  // nullptr: a PhysicsMaterial with its initial values

    bool IsTrigger() const { return isTrigger_; }
    void SetTrigger(bool isTrigger);

    const Solid& GetSolid() const;
    const Bounds& GetBounds() const { return GetSolid().bounds; }  // axis-aligned, in the world
    Vector3 ClosestPointOnBounds(const Vector3& point) const { return GetBounds().ClosestPoint(point); }
    // Tests a ray against this collider only. No hit if it starts inside.
    bool Raycast(const Ray& ray, float distance, RayHit& hit) const;

    unsigned Number() const { return number_; }  // later ones have higher numbers
    // Live ones in the order in which they were made.
    static const std::vector<Collider*>& All();

    void OnEnable() override;
    void OnDisable() override;
    void OnFieldsChanged() override;

protected:
    // The object's rotation and scale in the world. A collider's center and sizes are in the object's local space.
    struct Place {
        const SceneObject& object;
        Quaternion rotation;
        Vector3 scale;  // never below 0
        Vector3 At(const Vector3& local) const;
    };
    virtual Solid MakeSolid(const Place& place) const = 0;
    void Changed() { stamp_ = ~0u; }  // after anything that MakeSolid reads was set

private:
    mutable Solid solid_;
    mutable unsigned stamp_ = ~0u;  // the object's PlaceStamp() when `solid_` was made
    const unsigned number_ = ++made_;
    static inline unsigned made_ = 0;
    bool isTrigger_ = false;
};

}  // namespace engine
