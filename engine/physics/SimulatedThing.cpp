#include "engine/physics/SimulatedThing.h"

#include <algorithm>
#include <cmath>

#include "engine/physics/Physics.h"
#include "engine/scene/SceneObject.h"

namespace engine {

constexpr float kRestDistance = 0.002f;  // metres; a body that moves less for a while may fall asleep
constexpr float kRestTurn = 0.99999f;    // the same for turning: half a degree
constexpr float kMostSpin = 7;           // radians a second; what turns faster can't be followed by the eye

// --- SimulatedThing

void SimulatedThing::Enter(std::unique_ptr<btCollisionObject> object) {
    if (object_) world_.removeCollisionObject(object_.get());
    object_ = std::move(object);
    object_->setUserPointer(this);
    if (auto* moving = btRigidBody::upcast(object_.get()))
        world_.addRigidBody(moving);
    else
        world_.addCollisionObject(object_.get());
}

SimulatedThing::~SimulatedThing() {
    if (object_) world_.removeCollisionObject(object_.get());
}

bool SimulatedThing::CanTouch(const SimulatedThing& other) const {
    auto accepts = [](const SimulatedThing& one, const SimulatedThing& other) {
        return !one.body || other.colliders.empty() || one.body->collides.Has(other.colliders[0]->Owner().Layer());
    };
    if (body == other.body || (isTrigger && other.isTrigger)) return false;  // also when neither has a body
    if (!accepts(*this, other) || !accepts(other, *this)) return false;
    return isTrigger || other.isTrigger || (body && !body->IsKinematic()) || (other.body && !other.body->IsKinematic());
}

Collider* SimulatedThing::PartAt(int index) const {
    return colliders[index >= 0 && index < static_cast<int>(colliders.size()) ? static_cast<size_t>(index) : 0];
}

void SimulatedThing::WakeUp() {
    if (object_) object_->activate(true);
    if (body) body->WakeUp();
}

bool SimulatedThing::IsNear(const SimulatedThing& other) const {
    if (!object_ || !other.object_) return false;
    btVector3 low, high, otherLow, otherHigh;
    object_->getCollisionShape()->getAabb(object_->getWorldTransform(), low, high);
    other.object_->getCollisionShape()->getAabb(other.object_->getWorldTransform(), otherLow, otherHigh);
    btVector3 margin(0.05f, 0.05f, 0.05f);
    return TestAabbAgainstAabb2(low - margin, high + margin, otherLow, otherHigh);
}

// --- Colliders on their own

static bool SameSizes(const Solid& a, const Solid& b) {
    return a.kind == b.kind && a.triangles == b.triangles &&
           Distance(a.half, b.half) + std::abs(a.radius - b.radius) < 1e-4f;
}

static bool SamePlace(const Solid& a, const Solid& b) {
    return Distance(a.center, b.center) < 1e-4f && std::abs(Dot(a.rotation, b.rotation)) > 0.999999f;
}

bool SimulatedCollider::Follow() {
    const Solid& now = colliders[0]->GetSolid();
    bool isNew = !object_ || !SameSizes(now, solid_) || isTrigger != colliders[0]->IsTrigger() || owner_ != body;
    if (!isNew && SamePlace(now, solid_)) return false;
    solid_ = now;
    owner_ = body;
    isTrigger = colliders[0]->IsTrigger();
    if (isNew) {
        shape_ = MakeShape(solid_);
        auto object = std::make_unique<btCollisionObject>();
        object->setCollisionShape(shape_.get());
        object->setWorldTransform(ToBullet(solid_.center, solid_.rotation));
        if (isTrigger)
            object->setCollisionFlags(object->getCollisionFlags() | btCollisionObject::CF_NO_CONTACT_RESPONSE);
        Enter(std::move(object));
    } else {
        object_->setWorldTransform(ToBullet(solid_.center, solid_.rotation));
        world_.updateSingleAabb(object_.get());
    }
    return true;
}

// --- Rigid bodies

bool SimulatedBody::TakeShape() {
    const SceneObject& object = body->Owner();
    Quaternion toObject = object.Rotation().Inverse();
    std::vector<Solid> parts;
    for (Collider* collider : colliders) {
        Solid part = collider->GetSolid();
        part.center = toObject * (part.center - object.Position());
        part.rotation = toObject * part.rotation;
        parts.push_back(part);
    }
    auto same = [](const Solid& a, const Solid& b) { return SameSizes(a, b) && SamePlace(a, b); };
    if (object_ && std::equal(parts.begin(), parts.end(), parts_.begin(), parts_.end(), same)) return false;
    parts_ = std::move(parts);
    shape_ = MakeShape(parts_, offset_, turn_);
    return true;
}

void SimulatedBody::Build() {
    mass_ = body->IsKinematic() ? 0 : body->Mass();
    btVector3 inertia(mass_, mass_, mass_);
    if (mass_ > 0 && !parts_.empty()) shape_->calculateLocalInertia(mass_, inertia);
    btRigidBody::btRigidBodyConstructionInfo info(mass_, nullptr, shape_.get(), inertia);
    auto made = std::make_unique<btRigidBody>(info);
    made->setFlags(BT_DISABLE_WORLD_GRAVITY);
    if (mass_ <= 0) made->setCollisionFlags(btCollisionObject::CF_KINEMATIC_OBJECT);
    btVector3 low, high;
    shape_->getAabb(btTransform::getIdentity(), low, high);
    float thinnest = parts_.empty() ? 0 : (high - low)[(high - low).minAxis()] * 0.5f;
    made->setCcdMotionThreshold(thinnest);  // what moves farther in a step can't pass through things
    made->setCcdSweptSphereRadius(thinnest * 0.8f);
    Enter(std::move(made));
    stamp_ = ~0u;
}

void SimulatedBody::Before(float seconds) {
    const SceneObject& object = body->Owner();
    if (TakeShape() || mass_ != (body->IsKinematic() ? 0 : body->Mass())) Build();
    velocity = body->velocity_;
    btRigidBody& moving = Get();
    if (stamp_ != object.PlaceStamp()) {
        Quaternion rotation = object.Rotation();
        btTransform place = ToBullet(object.Position() + rotation * offset_, rotation * turn_);
        if (mass_ <= 0 && stamp_ != ~0u)
            velocity = FromBullet(place.getOrigin() - moving.getWorldTransform().getOrigin()) / seconds;
        moving.setWorldTransform(place);
        moving.setInterpolationWorldTransform(place);
        moving.activate(true);
        stamp_ = object.PlaceStamp();
    } else if (mass_ <= 0) {
        moving.forceActivationState(ISLAND_SLEEPING);  // so that what leans on it can come to rest
    }
    if (mass_ > 0) Push(seconds);
}

void SimulatedBody::Push(float seconds) {
    btRigidBody& moving = Get();
    if (!body->asleep_ && !moving.isActive()) moving.activate();
    auto slowed = [&](const Vector3& speed, float damping) {
        return ToBullet(speed * std::max(1 - damping * seconds, 0.0f));
    };
    moving.setLinearVelocity(slowed(body->velocity_, body->damping));
    moving.setAngularVelocity(slowed(body->spin_, body->angularDamping));
    moving.updateInertiaTensor();
    moving.applyTorqueImpulse(ToBullet(body->twist_));
    body->twist_ = {};
    moving.setGravity(ToBullet(body->gravity ? Physics::kGravity : Vector3()));
    float slowest = std::sqrt(2 * body->sleepThreshold);
    moving.setSleepingThresholds(slowest, slowest);
}

void SimulatedBody::After() {
    if (mass_ <= 0) return;
    btRigidBody& moving = Get();
    const btTransform& place = moving.getWorldTransform();
    if (place.getOrigin().distance2(restPlace_.getOrigin()) > kRestDistance * kRestDistance ||
        std::abs(place.getRotation().dot(restPlace_.getRotation())) < kRestTurn) {
        restPlace_ = place;
        moving.setDeactivationTime(0);  // a body that tips over slowly isn't at rest
    }
    body->asleep_ = !moving.isActive();
    body->velocity_ = body->asleep_ ? Vector3() : FromBullet(moving.getLinearVelocity());
    body->spin_ = body->asleep_ ? Vector3() : FromBullet(moving.getAngularVelocity());
    if (body->spin_.SqrLength() > kMostSpin * kMostSpin) body->spin_ = body->spin_.Normalized() * kMostSpin;
    if (body->asleep_) return;
    SceneObject& object = body->Owner();
    Quaternion rotation = FromBullet(moving.getOrientation()) * turn_.Inverse();
    object.SetRotation(rotation);
    object.SetPosition(FromBullet(moving.getCenterOfMassPosition()) - rotation * offset_);
    object.WorldMatrix();  // read, so that the next move changes the stamp
    stamp_ = object.PlaceStamp();
}

}  // namespace engine
