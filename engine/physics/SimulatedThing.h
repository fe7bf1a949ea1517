#pragma once
// What is in Bullet's world: rigid bodies, and the colliders that aren't part of a body's shape. Only the simulation's
// source files include this.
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

    Rigidbody* body = nullptr;         // the one that this is or belongs to; nullptr: none
    std::vector<Collider*> colliders;  // in the order of the shape's parts
    Vector3 velocity;                  // before the step; of a kinematic body, by how its object was moved
    bool isTrigger = false;

    bool CanTouch(const SimulatedThing& other) const;
    Collider* PartAt(int index) const;
    void WakeUp();
    bool IsNear(const SimulatedThing& other) const;

protected:
    void Enter(std::unique_ptr<btCollisionObject> object);  // replaces the last one in the world
    btDynamicsWorld& world_;
    std::shared_ptr<btCollisionShape> shape_;
    std::unique_ptr<btCollisionObject> object_;
};

// A collider that follows its object.
class SimulatedCollider final : public SimulatedThing {
public:
    SimulatedCollider(btDynamicsWorld& world, Collider& collider) : SimulatedThing(world) { colliders = {&collider}; }
    bool Follow();  // returns whether anything has changed

private:
    Solid solid_;
    const Rigidbody* owner_ = nullptr;  // the value of `body` when it entered the world
};

// A rigid body with all colliders that belong to it.
class SimulatedBody final : public SimulatedThing {
public:
    SimulatedBody(btDynamicsWorld& world, Rigidbody& rigidbody) : SimulatedThing(world) { body = &rigidbody; }
    void Before(float seconds);  // takes over what code has changed on the body and its object
    void After();                // moves the object to where the step has moved the body

private:
    btRigidBody& Get() { return static_cast<btRigidBody&>(*object_); }
    bool TakeShape();  // returns whether the shape has changed
    void Build();
    void Push(float seconds);

    std::vector<Solid> parts_;  // relative to the object
    Vector3 offset_;            // from the object's position to the center of mass
    Quaternion turn_;
    unsigned stamp_ = ~0u;  // the object's PlaceStamp()
    float mass_ = -1;       // 0 while kinematic
    btTransform restPlace_ = btTransform::getIdentity();
};

}  // namespace engine
