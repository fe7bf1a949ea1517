#include "engine/physics/Simulation.h"

#include <algorithm>
#include <iterator>
#include <map>
#include <memory>
#include <unordered_map>
#include <utility>

#include "engine/physics/SimulatedThing.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Time.h"
#include "engine/scene/Value.h"
#include "engine/scene/World.h"

namespace engine {

static const AtPhase simulate(Phase::Physics, 0, &Simulation::Step);

static std::vector<Rigidbody*> live;

namespace {

constexpr float kTouching = 0.01f;  // metres; things that lie on each other stay a little apart

// Two colliders that touch; `contact` is from the view of the first.
struct Meeting {
    Contact contact;
    bool ofTrigger = false;
    Ref<SceneObject> receivers[2];
    Ref<Rigidbody> bodies[2];
};
using Meetings = std::map<std::pair<unsigned, unsigned>, Meeting>;  // by the colliders' numbers

struct Filter final : btOverlapFilterCallback {
    bool needBroadphaseCollision(btBroadphaseProxy* a, btBroadphaseProxy* b) const override {
        auto thing = [](btBroadphaseProxy* proxy) -> const SimulatedThing& {
            return SimulatedThing::Of(*static_cast<btCollisionObject*>(proxy->m_clientObject));
        };
        return thing(a).CanTouch(thing(b));
    }
};

class Simulated {
public:
    Simulated();
    void Step(float seconds);

private:
    struct Wanted;
    void FollowScene(float seconds);
    void RemoveAllBut(const Wanted& wanted);
    void WakeNear(const SimulatedThing& changed);
    Meetings FindMeetings() const;
    void TellOfMeetings();

    static btDefaultCollisionConstructionInfo SmallPools();
    btDefaultCollisionConfiguration configuration_{SmallPools()};
    btCollisionDispatcher dispatcher_{&configuration_};
    btDbvtBroadphase broadphase_;
    btSequentialImpulseConstraintSolver solver_;
    btDiscreteDynamicsWorld world_{&dispatcher_, &broadphase_, &solver_, &configuration_};
    Filter filter_;
    // Sorted by their numbers, so that the same game gives the same result.
    std::map<unsigned, std::unique_ptr<SimulatedBody>> bodies_;
    std::map<unsigned, std::unique_ptr<SimulatedCollider>> colliders_;
    Meetings meetings_;
};

// --- Materials

template <float PhysicsMaterial::* value, PhysicsMaterial::Rule PhysicsMaterial::* rule>
btScalar Combined(const btCollisionObject* a, const btCollisionObject* b) {
    static const PhysicsMaterial plain;
    auto materialOf = [](const btCollisionObject* object) -> const PhysicsMaterial& {
        const auto& colliders = SimulatedThing::Of(*object).colliders;
        return colliders.empty() || !colliders[0]->material ? plain : *colliders[0]->material;
    };
    const PhysicsMaterial &first = materialOf(a), &second = materialOf(b);
    return PhysicsMaterial::Combine(std::max(first.*rule, second.*rule), first.*value, second.*value);
}

// --- The step

// Bullet's default pools take megabytes, which would delay the frame of the first body.
btDefaultCollisionConstructionInfo Simulated::SmallPools() {
    btDefaultCollisionConstructionInfo info;
    info.m_defaultMaxPersistentManifoldPoolSize = info.m_defaultMaxCollisionAlgorithmPoolSize = 256;
    return info;
}

Simulated::Simulated() {
    gDeactivationTime = 0.5f;  // seconds of rest before something falls asleep
    gCalculateCombinedFrictionCallback = Combined<&PhysicsMaterial::friction, &PhysicsMaterial::frictionRule>;
    gCalculateCombinedRestitutionCallback = Combined<&PhysicsMaterial::bounciness, &PhysicsMaterial::bounceRule>;
    broadphase_.getOverlappingPairCache()->setOverlapFilterCallback(&filter_);
    world_.getDispatchInfo().m_deterministicOverlappingPairs = true;
}

void Simulated::Step(float seconds) {
    FollowScene(seconds);
    world_.stepSimulation(seconds, 0);
    for (const auto& [number, body] : bodies_) body->After();
    TellOfMeetings();
}

void Simulated::WakeNear(const SimulatedThing& changed) {
    for (const auto& [number, body] : bodies_)
        if (body->IsNear(changed)) body->WakeUp();
}

// What the scene has now, by the things' numbers.
struct Simulated::Wanted {
    std::map<unsigned, std::vector<Collider*>> bodies;               // with the colliders of their shapes
    std::map<unsigned, std::pair<Collider*, Rigidbody*>> colliders;  // all others, with their body, or nullptr
    Wanted();
};

Simulated::Wanted::Wanted() {
    std::unordered_map<const SceneObject*, Rigidbody*> owners;
    for (Rigidbody* body : live) {
        owners[&body->Owner()] = body;
        bodies[body->Number()];
    }
    for (Collider* collider : Collider::All()) {
        Rigidbody* owner = nullptr;
        for (const SceneObject* at = &collider->Owner(); at && !owner; at = at->Parent())
            if (auto found = owners.find(at); found != owners.end()) owner = found->second;
        const Solid::Kind kind = collider->GetSolid().kind;
        const bool hasWeight = !collider->IsTrigger() && kind != Solid::Kind::Ground && kind != Solid::Kind::Triangles;
        if (owner && hasWeight)
            bodies[owner->Number()].push_back(collider);
        else
            colliders[collider->Number()] = {collider, owner};
    }
}

// Called before anything new enters. Wakes what was near the removed things, not these: their Rigidbody may be gone.
void Simulated::RemoveAllBut(const Wanted& wanted) {
    std::vector<std::unique_ptr<SimulatedThing>> gone;
    auto take = [&](auto& things, const auto& staying) {
        for (auto at = things.begin(); at != things.end();) {
            const bool stays = staying.contains(at->first);
            if (!stays) gone.push_back(std::move(at->second));
            at = stays ? std::next(at) : things.erase(at);
        }
    };
    take(colliders_, wanted.colliders);
    take(bodies_, wanted.bodies);
    for (const auto& thing : gone) WakeNear(*thing);
}

void Simulated::FollowScene(float seconds) {
    Wanted wanted;
    RemoveAllBut(wanted);
    for (const auto& [number, pair] : wanted.colliders) {
        auto& thing = colliders_[number];
        if (!thing) thing = std::make_unique<SimulatedCollider>(world_, *pair.first);
        thing->body = pair.second;
    }
    for (Rigidbody* body : live) {
        auto& thing = bodies_[body->Number()];
        if (!thing) thing = std::make_unique<SimulatedBody>(world_, *body);
        thing->colliders = wanted.bodies[body->Number()];
    }

    for (const auto& [number, collider] : colliders_)
        if (collider->Follow() && !collider->isTrigger) WakeNear(*collider);
    for (const auto& [number, body] : bodies_) body->Before(seconds);
}

// --- Contacts

Meetings Simulated::FindMeetings() const {
    Meetings meetings;
    for (int i = 0; i < dispatcher_.getNumManifolds(); ++i) {
        const btPersistentManifold& manifold =
            *const_cast<btCollisionDispatcher&>(dispatcher_).getManifoldByIndexInternal(i);
        const SimulatedThing* things[] = {&SimulatedThing::Of(*manifold.getBody0()),
                                          &SimulatedThing::Of(*manifold.getBody1())};
        for (int k = 0; k < manifold.getNumContacts(); ++k) {
            const btManifoldPoint& point = manifold.getContactPoint(k);
            if (point.getDistance() > kTouching) continue;
            Collider* colliders[] = {things[0]->PartAt(point.m_index0), things[1]->PartAt(point.m_index1)};
            Vector3 normal = FromBullet(point.m_normalWorldOnB), velocity = things[1]->velocity - things[0]->velocity;
            bool swap = colliders[0]->Number() > colliders[1]->Number();
            Meeting meeting{.ofTrigger = things[0]->isTrigger || things[1]->isTrigger};
            meeting.contact = {colliders[swap], colliders[!swap], FromBullet(point.getPositionWorldOnB()),
                               swap ? -normal : normal, swap ? -velocity : velocity};
            for (int side : {0, 1}) {
                const SimulatedThing& thing = *things[side != swap];
                meeting.bodies[side] = thing.body;
                meeting.receivers[side] = thing.body ? &thing.body->Owner() : &colliders[side != swap]->Owner();
            }
            meetings.try_emplace({colliders[swap]->Number(), colliders[!swap]->Number()}, meeting);
        }
    }
    return meetings;
}

static void Tell(const Meeting& meeting, const char* triggerMethod) {
    Contact contact = meeting.contact;
    for (int side : {0, 1}) {
        if (SceneObject* receiver = meeting.receivers[side]; receiver && meeting.ofTrigger && contact.other)
            receiver->Send(triggerMethod, contact.other);
        else if (receiver && !meeting.ofTrigger)
            receiver->Send("OnContact", contact);
        if (Rigidbody* body = meeting.bodies[side]; body && !meeting.ofTrigger && body->onContact)
            body->onContact(contact);
        std::swap(contact.own, contact.other);
        contact.normal = -contact.normal;
        contact.velocity = -contact.velocity;
    }
}

void Simulated::TellOfMeetings() {
    Meetings before = std::exchange(meetings_, FindMeetings());
    const Meetings now = meetings_;  // a copy that no receiver can change
    for (const auto& [key, meeting] : now)
        if (!before.contains(key)) Tell(meeting, "OnTriggerEnter");
    for (const auto& [key, meeting] : before) {
        const Contact& contact = meeting.contact;
        bool both = contact.own && contact.other && contact.own->IsLive() && contact.other->IsLive();
        if (meeting.ofTrigger && both && !now.contains(key)) Tell(meeting, "OnTriggerExit");
    }
}

std::unique_ptr<Simulated> simulated;
bool stepping = false;

}  // namespace

// --- Simulation

void Simulation::Add(Rigidbody& body) {
    auto later = [](const Rigidbody* a, const Rigidbody* b) { return a->Number() < b->Number(); };
    live.insert(std::upper_bound(live.begin(), live.end(), &body, later), &body);
}

void Simulation::Remove(Rigidbody& body) {
    std::erase(live, &body);
    if (live.empty() && !stepping) simulated = nullptr;
}

void Simulation::Step() {
    if (live.empty()) {
        simulated = nullptr;
        return;
    }
    if (!simulated) simulated = std::make_unique<Simulated>();
    stepping = true;
    simulated->Step(Time::Delta());
    stepping = false;
}

}  // namespace engine
