#include "physics/net/GoalNetPhysics.h"

#include <algorithm>
#include <cmath>

#include "core/TimeManager.h"
#include "engine/draw/Mesh.h"
#include "engine/draw/MeshRenderer.h"
#include "engine/scene/Type.h"
#include "match/GameplayManager.h"
#include "match/Vazizo.h"
#include "physics/ball/BallPhysics.h"
#include "physics/net/GoalNetMesh.h"
#include "stage/render/DevicePerformanceEvaluator.h"

using engine::Vector3;

DESCRIBE(GoalNetPhysics) {
    type.Needs<GoalNetMesh>();
    FIELDS(balls, gravity, strength, damping, drag, timesteps);
}

static constexpr float kCalmTime = 3;        // seconds from the last touch until it hangs still
static constexpr float kLongestWay = 0.12f;  // metres of a particle in a step, so that none jumps over a ball
static constexpr float kStretch = 0.7f;      // a particle's reach, as a share of the distance to the nearest tied one

// What a ball does to the particles around it
static constexpr float kReach = 0.7f;     // metres
static constexpr float kPull = 0.5f;      // share of its speed that particles near it take over
static constexpr float kInvMass = 12.5f;  // a particle weighs 80 g

void GoalNetPhysics::OnCreate() {
    for (const auto& ball : balls) ball->goalNet = this;
    ChooseTimestep();
    Weave();
    Hang();
    ShowShape();
}

void GoalNetPhysics::OnEnable() {
    if (const GameplayManager* match = GameplayManager::Get()) goalCenter_ = match->goalCenter;
    ChooseTimestep();
}

void GoalNetPhysics::ChooseTimestep() {
    const int steps = static_cast<int>(timesteps.size());
    const float mark = DevicePerformanceEvaluator::GetPerformanceMark();
    SetTimestep(timesteps[engine::Clamp(engine::RoundToInt(mark * static_cast<float>(steps)) - 1, 0, steps - 1)]);
}

void GoalNetPhysics::Weave() {
    auto* renderer = Get<engine::MeshRenderer>();
    mesh_ = std::make_shared<engine::Mesh>(*renderer->mesh);
    renderer->mesh = mesh_;
    for (const Vector3& point : mesh_->positions) {
        const Vector3 place = Owner().ToWorld(point);
        particles_.push_back({place, place, place, {}});
    }
    Owner().SetPosition({});  // from now on the mesh is in world coordinates
    Owner().SetRotation({});

    std::vector<std::pair<int, int>> edges;  // of all triangles
    const std::vector<uint32_t>& corners = mesh_->subMeshes[0];
    for (size_t i = 0; i + 2 < corners.size(); i += 3) {
        const int a = static_cast<int>(corners[i]), b = static_cast<int>(corners[i + 1]),
                  c = static_cast<int>(corners[i + 2]);
        triangles_.push_back({a, b, c});
        for (auto edge : {std::minmax(a, b), std::minmax(b, c), std::minmax(c, a)}) edges.push_back(edge);
    }
    std::sort(edges.begin(), edges.end());
    for (size_t i = 0; i < edges.size(); ++i) {
        const auto [a, b] = edges[i];
        if (i + 1 < edges.size() && edges[i + 1] == edges[i]) {
            springs_.push_back({a, b, Distance(particles_[a].now, particles_[b].now)});
            ++i;
        } else {
            particles_[a].tied = particles_[b].tied = true;
        }
    }
}

// --- The cloth

// Finds the shape in which it hangs when nothing moves it.
void GoalNetPhysics::Hang() {
    for (int i = 0; i < 300; ++i) Step(0.98f);
    for (Particle& p : particles_) p.before = p.rest = p.now;
    for (Particle& p : particles_)
        for (const Particle& other : particles_)
            if (other.tied) p.slack = std::min(p.slack, kStretch * Distance(p.rest, other.rest));
}

void GoalNetPhysics::OnFrame() {
    if (!moves_) return;
    const float dt = TimeManager::deltaTime();
    calm_ += dt;
    accumulator_ += dt;
    if (accumulator_ <= 0) return;
    for (; accumulator_ > 0; accumulator_ -= timestep_) {
        Step(std::pow(1 - drag, timestep_));
        Calm();
        ResolveCollisionWithBalls();
    }
    if (!moves_) accumulator_ = 0;
    ShowShape();
}

static Vector3 AtMost(const Vector3& way, float length) {
    return way.SqrLength() > length * length ? way.Normalized() * length : way;
}

void GoalNetPhysics::Move(Particle& p, const Vector3& way) {
    p.now = p.rest + AtMost(p.now + way - p.rest, p.slack);
}

void GoalNetPhysics::Step(float keeps) {
    const float damped = damping / timestep_;
    for (const Spring& spring : springs_) {
        Particle &a = particles_[spring.a], &b = particles_[spring.b];
        const Vector3 way = b.now - a.now;
        const float length = way.Length();
        const Vector3 pull = length > 0 ? way * (strength * (1 - spring.length / length)) : Vector3();
        a.force += pull - (a.now - a.before) * damped;
        b.force -= pull + (b.now - b.before) * damped;
    }
    for (Particle& p : particles_) {
        if (!p.tied) {
            const Vector3 way = (p.now - p.before) * keeps + p.force * (timestep_ * timestep_);
            p.before = p.now;
            Move(p, AtMost(way, kLongestWay));
        }
        p.force = {0, gravity, 0};
    }
}

// In the end the net returns exactly to its rest shape, so that the same shot moves it in the same way again.
void GoalNetPhysics::Calm() {
    const float share = engine::Clamp01(calm_ - kCalmTime + 1);
    if (share == 0) return;
    for (Particle& p : particles_) {
        p.now = p.rest + (p.now - p.rest) * (1 - share);
        p.before = p.rest + (p.before - p.rest) * (1 - share);
    }
    moves_ = share < 1;
}

void GoalNetPhysics::ShowShape() {
    for (size_t i = 0; i < particles_.size(); ++i) mesh_->positions[i] = particles_[i].now;
    mesh_->MakeNormals();
    mesh_->Changed();
}

// --- Balls

// Barycentric coordinates of the triangle's point that is nearest to `p`: in a corner, on an edge or inside.
static Vector3 NearestShares(const Vector3& a, const Vector3& b, const Vector3& c, const Vector3& p) {
    const Vector3 ab = b - a, ac = c - a;
    const float abA = Dot(ab, p - a), acA = Dot(ac, p - a), abB = Dot(ab, p - b), acB = Dot(ac, p - b),
                abC = Dot(ab, p - c), acC = Dot(ac, p - c);
    if (abA <= 0 && acA <= 0) return {1, 0, 0};
    if (abB >= 0 && acB <= abB) return {0, 1, 0};
    if (acC >= 0 && abC <= acC) return {0, 0, 1};
    const float toA = abB * acC - abC * acB, toB = abC * acA - abA * acC, toC = abA * acB - abB * acA;
    if (toC <= 0 && abA >= 0 && abB <= 0) return {-abB / (abA - abB), abA / (abA - abB), 0};
    if (toB <= 0 && acA >= 0 && acC <= 0) return {-acC / (acA - acC), 0, acA / (acA - acC)};
    if (toA <= 0 && acB >= abB && abC >= acC) {
        const float share = (acB - abB) / (acB - abB + abC - acC);
        return {0, 1 - share, share};
    }
    return Vector3{toA, toB, toC} / (toA + toB + toC);
}

GoalNetPhysics::Contact GoalNetPhysics::Nearest(int triangle, const Vector3& point) const {
    const auto [a, b, c] = triangles_[triangle];
    Contact contact{triangle, NearestShares(particles_[a].now, particles_[b].now, particles_[c].now, point)};
    const Vector3 way = point - PlaceOf(contact);
    contact.normal = way.Normalized();
    contact.distance = way.Length();
    return contact;
}

// The first contact of a ball on its way, which is checked in steps shorter than the ball.
GoalNetPhysics::Contact GoalNetPhysics::FindContact(const Vector3& from, const Vector3& to, float radius) const {
    const int steps = 1 + engine::ToInt(2 * Distance(from, to) / radius);
    engine::Bounds way{from, {}};
    way.Include(to);
    way.extents += Vector3::One() * radius;
    Contact first;
    int firstStep = steps;
    for (int i = 0; i < static_cast<int>(triangles_.size()); ++i) {
        const auto [a, b, c] = triangles_[i];
        engine::Bounds box{particles_[a].now, {}};
        box.Include(particles_[b].now);
        box.Include(particles_[c].now);
        if (!box.Intersects(way)) continue;
        for (int step = 0; step <= firstStep; ++step) {
            const float ratio = static_cast<float>(step) / static_cast<float>(steps);
            const Contact contact = Nearest(i, Lerp(from, to, ratio));
            if (contact.distance >= radius || Dot(to - from, contact.normal) > 0) continue;
            if (first.triangle < 0 || step < firstStep || contact.distance < first.distance) {
                first = contact;
                first.ratio = ratio;
                firstStep = step;
            }
            break;
        }
    }
    return first;
}

Vector3 GoalNetPhysics::PlaceOf(const Contact& contact) const {
    const auto [a, b, c] = triangles_[contact.triangle];
    const Vector3& shares = contact.shares;
    return particles_[a].now * shares.x + particles_[b].now * shares.y + particles_[c].now * shares.z;
}

Vector3 GoalNetPhysics::VelocityAt(const Contact& contact) const {
    const auto [a, b, c] = triangles_[contact.triangle];
    const Vector3& shares = contact.shares;
    const Vector3 before =
        particles_[a].before * shares.x + particles_[b].before * shares.y + particles_[c].before * shares.z;
    return (PlaceOf(contact) - before) / timestep_;
}

bool GoalNetPhysics::IsBeforeGoal(const Vector3& position) const {
    return goalCenter_ && position.z > goalCenter_->Position().z;
}

bool GoalNetPhysics::SphereCast(const Vector3& prevPos, float radius, const Vector3& velocity, float ballTimestep,
                                Hit& hit, bool worksInactive) {
    const Vector3 end = prevPos + velocity * ballTimestep;
    if ((!worksInactive && !Owner().IsActive()) || IsBeforeGoal(end)) return false;
    const Contact contact = FindContact(prevPos, end, radius);
    if (contact.triangle < 0) return false;

    const Vector3 relative = velocity - VelocityAt(contact);
    const float approach = std::min(Dot(relative, contact.normal), 0.0f);
    GiveWay(contact, radius, approach);
    moves_ = true;
    calm_ = 0;
    hit.triangleIndex = contact.triangle;
    hit.point = PlaceOf(contact);
    hit.normal = contact.normal;
    hit.relativeVelocity = relative;
    hit.j = contact.normal * (1.5f * approach / (Vazizo::kBallInvMass + kInvMass));
    return approach < 0;
}

// Particles around a ball make room for it, and are pulled along when it flies into them.
void GoalNetPhysics::GiveWay(const Contact& contact, float radius, float approach) {
    const Vector3 place = PlaceOf(contact);
    const Vector3 room = contact.normal * (contact.ratio == 0 ? contact.distance - radius : 0);
    const Vector3 speed = contact.normal * (approach * kPull);
    for (Particle& p : particles_) {
        const float near = engine::Clamp01((kReach - Distance(p.now, place)) / (kReach - radius));
        if (p.tied || near == 0) continue;
        Move(p, room * (near * near));
        p.before += (room - speed * timestep_) * (near * near);
    }
}

void GoalNetPhysics::ResolveCollisionWithBalls() {
    for (const auto& ball : balls) {
        if (!ball->IsLive()) continue;
        const Vector3 place = ball->GetPosition();
        const Contact contact = FindContact(place, place, Vazizo::kBallRadius);
        if (contact.triangle < 0) continue;
        GiveWay(contact, Vazizo::kBallRadius, 0);
        moves_ = true;
    }
}

Vector3 GoalNetPhysics::FrontOf(int triangle) const {
    const auto [a, b, c] = triangles_[triangle];
    return Cross(particles_[b].now - particles_[a].now, particles_[c].now - particles_[a].now).Normalized();
}

bool GoalNetPhysics::IsOnPositiveSide(int triangleIndex, const Vector3& position) const {
    return Dot(FrontOf(triangleIndex), position - particles_[triangles_[triangleIndex].a].now) > 0;
}

// In long frames, the ball can slip through the net.
Vector3 GoalNetPhysics::FixPenetrationError(int triangleIndex, bool firstCollWasPositiveSide,
                                            const Vector3& position) const {
    constexpr float kDeepest = -23, kWidest = 4.16f;  // a ball in the net gets no farther
    if (IsBeforeGoal(position)) return position;
    if (!firstCollWasPositiveSide && (position.z < kDeepest || std::abs(position.x) > kWidest))
        return PlaceOf(Nearest(triangleIndex, position)) - FrontOf(triangleIndex) * Vazizo::kBallRadius;
    const Contact contact = FindContact(position, position, kReach);
    if (contact.triangle < 0) return position;
    const Vector3 away = FrontOf(contact.triangle) * (firstCollWasPositiveSide ? -1.0f : 1.0f);
    const bool isThrough = Dot(away, contact.normal) > 0.9f;  // and not just beside an edge
    return isThrough ? position - away * (contact.distance + Vazizo::kBallRadius) : position;
}
