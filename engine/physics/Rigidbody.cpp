#include "engine/physics/Rigidbody.h"

#include <algorithm>

#include "engine/physics/Simulation.h"
#include "engine/scene/Type.h"

namespace engine {

static const auto type = Describe<Rigidbody>("Rigidbody")
                             .Field("mass", &Rigidbody::Mass, &Rigidbody::SetMass)
                             .Field("damping", &Rigidbody::damping)
                             .Field("angularDamping", &Rigidbody::angularDamping)
                             .Field("gravity", &Rigidbody::gravity)
                             .Field("kinematic", &Rigidbody::IsKinematic, &Rigidbody::SetKinematic)
                             .Field("sleepThreshold", &Rigidbody::sleepThreshold)
                             .Field("collides", &Rigidbody::collides);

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
