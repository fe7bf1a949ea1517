#pragma once
// Gives an object weight: it falls, is pushed, tumbles and comes to rest. Its shape is made of the colliders on and
// below the object, except triggers, planes and meshes. Code may move the object at any time, even in every frame; the
// body keeps its speed.
#include <functional>

#include "engine/base/Math.h"
#include "engine/scene/Component.h"
#include "engine/scene/Layers.h"

namespace engine {

struct Contact;

class Rigidbody : public Component {
public:
    float damping = 0;  // share of the speed that is lost each second
    float angularDamping = 0.05f;
    bool gravity = true;
    float sleepThreshold = 0.005f;                  // energy for each kilogram, below which it may fall asleep
    LayerMask collides;                             // hits only these layers
    std::function<void(const Contact&)> onContact;  // called as well as the method OnContact, see Collider.h

    float Mass() const { return mass_; }
    void SetMass(float kilograms);
    // A kinematic body moves only when code moves its object, and pushes other bodies out of its way.
    bool IsKinematic() const { return kinematic_; }
    void SetKinematic(bool kinematic);

    const Vector3& Velocity() const { return velocity_; }  // metres a second; 0 while kinematic
    void SetVelocity(const Vector3& velocity);
    const Vector3& AngularVelocity() const { return spin_; }  // radians a second about each axis
    void SetAngularVelocity(const Vector3& radians);
    void AddVelocity(const Vector3& change) { SetVelocity(velocity_ + change); }
    void AddAngularVelocity(const Vector3& change) { SetAngularVelocity(spin_ + change); }
    void AddTorqueImpulse(const Vector3& impulse);  // applied in the next step

    bool IsSleeping() const { return asleep_; }
    void WakeUp() { asleep_ = false; }
    unsigned Number() const { return number_; }  // later ones have higher numbers

    void OnEnable() override;
    void OnDisable() override;

private:
    friend class SimulatedBody;
    const unsigned number_ = ++made_;
    static inline unsigned made_ = 0;
    float mass_ = 1;
    bool kinematic_ = false;
    bool asleep_ = false;
    Vector3 velocity_, spin_, twist_;
};

}  // namespace engine
