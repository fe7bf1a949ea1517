#pragma once
// What rays, spheres and rigid bodies meet: boxes, spheres, capsules, planes and meshes. Triggers are met by queries
// and tell of what enters and leaves them, but stop nothing. Queries see a collider where its object is now.
//
// Something touched, where at least one of the two has a Rigidbody that can hit the other, calls these methods on the
// objects of both after the step:
//     OnContact(const Contact&)                          at the first touch
//     OnTriggerEnter(Collider*), OnTriggerExit(Collider*)  with the other one, when either is a trigger
#include <memory>

#include "engine/physics/PhysicsMaterial.h"
#include "engine/physics/Solid.h"
#include "engine/scene/Component.h"

namespace engine {

class Collider;

struct Contact {
    Ref<Collider> own, other;
    Vector3 point;
    Vector3 normal;    // away from the other one
    Vector3 velocity;  // with which the other one came, seen from here, before they met
};

class Collider : public Component {
public:
    std::shared_ptr<const PhysicsMaterial> material;  // or none

    bool IsTrigger() const { return isTrigger_; }
    void SetTrigger(bool isTrigger);

    const Solid& GetSolid() const;
    const Bounds& GetBounds() const { return GetSolid().bounds; }  // the box along the world's axes around it
    Vector3 ClosestPointOnBounds(const Vector3& point) const { return GetBounds().ClosestPoint(point); }
    // A ray against this one alone. What it starts in isn't met.
    bool Raycast(const Ray& ray, float distance, RayHit& hit) const;

    unsigned Number() const { return number_; }  // later ones have higher numbers
    // Live ones in the order in which they were made.
    static const std::vector<Collider*>& All();

    void OnEnable() override;
    void OnDisable() override;
    void OnFieldsChanged() override;

protected:
    // Where it stands and how it is stretched; sizes are in the object's own measure.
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
    mutable unsigned stamp_ = ~0u;  // of the object's place when the solid was made
    const unsigned number_ = ++made_;
    static inline unsigned made_ = 0;
    bool isTrigger_ = false;
};

}  // namespace engine
