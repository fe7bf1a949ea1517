#pragma once
// What the simulation's world holds: rigid bodies, and colliders that belong to none. Only its sources include this.
#include <vector>

#include "engine/physics/BulletShapes.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Rigidbody.h"

namespace engine {

class SimulatedThing {
public:
    explicit SimulatedThing(btDynamicsWorld& world) : world_(world) {}
    virtual ~SimulatedThing();
    SimulatedThing(const SimulatedThing&) = delete;
    SimulatedThing& operator=(const SimulatedThing&) = delete;

    static SimulatedThing& Of(const btCollisionObject& object) {
        return *static_cast<SimulatedThing*>(object.getUserPointer());
    }

    Rigidbody* body = nullptr;         // that it is or belongs to, or none
    std::vector<Collider*> colliders;  // in the order of the shape's parts
    Vector3 velocity;                  // before the step, also of what is moved by others
    bool isTrigger = false;

    bool CanTouch(const SimulatedThing& other) const;
    Collider* PartAt(int index) const;
    void WakeUp();
    bool IsNear(const SimulatedThing& other) const;

protected:
    void Enter(std::unique_ptr<btCollisionObject> object);  // the one before leaves
    btDynamicsWorld& world_;
    std::shared_ptr<btCollisionShape> shape_;
    std::unique_ptr<btCollisionObject> object_;
};

// A collider that stands where its object stands.
class SimulatedCollider final : public SimulatedThing {
public:
    SimulatedCollider(btDynamicsWorld& world, Collider& collider) : SimulatedThing(world) { colliders = {&collider}; }
    bool Follow();  // whether anything has changed

private:
    Solid solid_;
    const Rigidbody* owner_ = nullptr;  // when it entered
};

// A rigid body with all colliders that belong to it.
class SimulatedBody final : public SimulatedThing {
public:
    SimulatedBody(btDynamicsWorld& world, Rigidbody& rigidbody) : SimulatedThing(world) { body = &rigidbody; }
    void Before(float seconds);  // takes over what others did to it
    void After();                // shows what came of it

private:
    btRigidBody& Get() { return static_cast<btRigidBody&>(*object_); }
    bool TakeShape();  // whether it differs from the one before
    void Build();
    void Push(float seconds);

    std::vector<Solid> parts_;  // as seen from the object
    Vector3 offset_;            // from the object's place to the middle of the weight
    Quaternion turn_;
    unsigned stamp_ = ~0u;  // of the object's place
    float mass_ = -1;       // 0 while kinematic
    btTransform restPlace_ = btTransform::getIdentity();
};

}  // namespace engine
