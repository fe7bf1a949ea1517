#include "engine/physics/Rigidbody.h"

#include <algorithm>

#include "engine/physics/Simulation.h"
#include "engine/scene/Type.h"

namespace engine {

DESCRIBE(Rigidbody) {
    PROPERTIES(Mass);
    FIELDS(damping, angularDamping, gravity);
    type.Field("kinematic", &Self::IsKinematic, &Self::SetKinematic);
    FIELDS(sleepThreshold, collides);
}

void Rigidbody::OnEnable() {
    Simulation::Add(*this);
}

void Rigidbody::OnDisable() {
    Simulation::Remove(*this);
}

void Rigidbody::SetMass(float kilograms) {
    mass_ = std::max(kilograms, 1e-3f);
}

void Rigidbody::SetKinematic(bool kinematic) {
    if (kinematic_ == kinematic) return;
    kinematic_ = kinematic;
    asleep_ = false;
    if (kinematic) velocity_ = spin_ = twist_ = {};
}

void Rigidbody::SetVelocity(const Vector3& velocity) {
    if (kinematic_) return;
    velocity_ = velocity;
    asleep_ = false;
}

void Rigidbody::SetAngularVelocity(const Vector3& radians) {
    if (kinematic_) return;
    spin_ = radians;
    asleep_ = false;
}

void Rigidbody::AddTorqueImpulse(const Vector3& impulse) {
    if (kinematic_) return;
    twist_ += impulse;
    asleep_ = false;
}

}  // namespace engine
