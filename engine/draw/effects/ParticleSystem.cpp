#include "engine/draw/effects/ParticleSystem.h"

#include <algorithm>

#include "engine/draw/Camera.h"
#include "engine/draw/gpu/Batch2D.h"
#include "engine/draw/gpu/RenderPass.h"
#include "engine/draw/Material.h"
#include "engine/draw/Mesh.h"
#include "engine/draw/MeshRenderer.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Time.h"
#include "engine/scene/Type.h"
#include "engine/scene/World.h"

namespace engine {

DESCRIBE_RECORD(ParticleBurst) {
    FIELDS(time, count);
}

DESCRIBE(ParticleSystem, Renderer) {
    FIELDS(duration, looping, prewarm, startDelay, playOnEnable, unscaledTime, inWorld, scaling, maxParticles, seed,
           drawn, rate, bursts, shape, radius, angle, box, surface, lifetime, speed, size, rotation, startColor,
           gravity, force, wind, drag, colorOverLifetime, sizeOverLifetime, spin, facing, stretch, tilesX, tilesY,
           cycles, row, frameOverTime);
    type.Method("Play", static_cast<void (ParticleSystem::*)(bool)>(&Self::Play));
    type.Method("Stop", static_cast<void (ParticleSystem::*)(bool)>(&Self::Stop));
    type.Method("Clear", static_cast<void (ParticleSystem::*)(bool)>(&Self::Clear));
}

namespace {

constexpr float kLongestStep = 1 / 30.0f;
constexpr float kEvenStep = 1 / 50.0f;
constexpr float kGravity = 9.81f;

std::vector<ParticleSystem*>& Systems() {
    static std::vector<ParticleSystem*> systems;
    return systems;
}

constexpr unsigned Bit(ParticleModule module) {
    return 1u << static_cast<int>(module);
}

}  // namespace

ParticleSystem::ParticleSystem()
    : modules_(Bit(ParticleModule::Emission) | Bit(ParticleModule::Shape) | Bit(ParticleModule::VelocityOverLifetime) |
               Bit(ParticleModule::LimitVelocityOverLifetime) | Bit(ParticleModule::ForceOverLifetime) |
               Bit(ParticleModule::ColorOverLifetime) | Bit(ParticleModule::SizeOverLifetime) |
               Bit(ParticleModule::RotationOverLifetime) | Bit(ParticleModule::TextureSheetAnimation)) {
    castsShadows = false;
    static uint64_t made = 0;
    ownSeed_ = ++made;
    random_.Seed(ownSeed_);
    Systems().push_back(this);
}

ParticleSystem::~ParticleSystem() {
    std::erase(Systems(), this);
}

void ParticleSystem::SetModule(ParticleModule module, bool on) {
    if (on)
        modules_ |= Bit(module);
    else
        modules_ &= ~Bit(module);
}

template <class Call>
void ParticleSystem::ForAll(bool withChildren, const Call& call) {
    if (!withChildren) return call(*this);
    for (ParticleSystem* system : Owner().GetAllBelow<ParticleSystem>(true)) call(*system);
}

void ParticleSystem::Play(bool withChildren) {
    ForAll(withChildren, [](ParticleSystem& system) {
        system.paused_ = false;
        if (system.playing_ && !system.stopped_) return;
        system.playing_ = true;
        system.stopped_ = false;
        system.time_ = -system.startDelay;
        system.owed_ = 0;
        if (system.prewarm && system.looping) system.Advance(system.duration);
    });
}

void ParticleSystem::Stop(bool withChildren) {
    ForAll(withChildren, [](ParticleSystem& system) {
        system.stopped_ = true;
        system.playing_ = system.paused_ = false;
    });
}

void ParticleSystem::Clear(bool withChildren) {
    ForAll(withChildren, [](ParticleSystem& system) { system.particles_.clear(); });
}

void ParticleSystem::Restart() {
    particles_.clear();
    random_.Seed(seed ? static_cast<uint64_t>(seed) : ownSeed_);
    playing_ = true;
    stopped_ = false;
    time_ = -startDelay;
    owed_ = 0;
}

void ParticleSystem::Simulate(float seconds, bool withChildren, bool restart, bool evenSteps) {
    ForAll(withChildren, [&](ParticleSystem& system) {
        if (restart) system.Restart();
        float step = evenSteps ? kEvenStep : kLongestStep;
        for (float left = seconds; left > 1e-6f; left -= step) system.Advance(std::min(left, step));
        system.paused_ = true;
    });
}

bool ParticleSystem::IsEmitting() const {
    return playing_ && !stopped_ && HasModule(ParticleModule::Emission) && (looping || time_ < duration);
}

void ParticleSystem::OnEnable() {
    if (playOnEnable) Play(false);
}

void ParticleSystem::OnDisable() {
    Stop(false);
    Clear(false);
}

void ParticleSystem::AdvanceAll() {
    for (size_t i = 0; i < Systems().size(); ++i) {
        ParticleSystem& system = *Systems()[i];
        if (!system.IsLive() || system.paused_) continue;
        float left = system.unscaledTime ? Time::UnscaledStep() : Time::Delta();
        for (; left > 0; left -= kLongestStep) system.Advance(std::min(left, kLongestStep));
    }
}
static const AtPhase advance(Phase::Animation, 100, &ParticleSystem::AdvanceAll);

void ParticleSystem::Advance(float seconds) {
    Live(seconds);
    if (!playing_) return;
    float before = time_;
    time_ += seconds;
    if (time_ <= 0) return;
    before = std::max(before, 0.0f);
    if (looping && time_ >= duration && duration > 0) {
        if (IsEmitting()) Emit(before, duration);
        time_ = std::fmod(time_, duration);
        before = 0;
    }
    if (HasModule(ParticleModule::Emission) && (looping || before < duration))
        Emit(before, looping ? time_ : std::min(time_, duration));
    if (!looping && time_ >= duration && particles_.empty()) {
        playing_ = false;
        stopped_ = true;
    }
}

void ParticleSystem::Live(float seconds) {
    float keep = HasModule(ParticleModule::LimitVelocityOverLifetime) ? std::max(1 - drag * seconds, 0.0f) : 1;
    Vector3 pull{0, -kGravity * gravity, 0}, drift;
    if (HasModule(ParticleModule::ForceOverLifetime)) pull += force;
    if (HasModule(ParticleModule::VelocityOverLifetime)) drift = wind;
    if (!inWorld) {  // gravity, force and wind are given in world space
        Quaternion back = Owner().Rotation().Inverse();
        pull = back * pull;
        drift = back * drift;
    }
    bool turn = HasModule(ParticleModule::RotationOverLifetime);
    std::erase_if(particles_, [&](Particle& p) {
        p.remainingLifetime -= seconds;
        p.velocity = (p.velocity + pull * seconds) * keep;
        p.position += (p.velocity + drift) * seconds;
        if (turn) p.rotation += p.spin * seconds;
        return p.remainingLifetime <= 0;
    });
}

// Emits the particles that are due between two points of the system's time.
void ParticleSystem::Emit(float from, float to) {
    owed_ += rate * (to - from);
    for (; owed_ >= 1; owed_ -= 1) Add((owed_ - 1) / rate);
    for (const ParticleBurst& burst : bursts)
        if (burst.time >= from && burst.time < to)
            for (int i = 0; i < burst.count; ++i) Add(to - burst.time);
}

void ParticleSystem::Add(float age) {
    if (static_cast<int>(particles_.size()) >= maxParticles) return;
    Particle p;
    p.chance = random_.Value();
    p.startLifetime = std::max(lifetime.At(random_.Value()), 1e-3f);
    p.remainingLifetime = p.startLifetime - age;
    p.startSize = size.At(random_.Value());
    p.rotation.z = rotation.At(random_.Value());
    p.spin.z = spin.At(random_.Value());
    if (facing == ParticleFacing::Free) {
        p.rotation = {random_.Range(0.0f, 360.0f), random_.Range(0.0f, 360.0f), p.rotation.z};
        p.spin = random_.OnUnitSphere() * p.spin.z;
    }
    p.startColor = startColor.At(duration > 0 ? Clamp01(time_ / duration) : 0, p.chance);
    Place(p);
    p.position += p.velocity * age;
    if (p.remainingLifetime > 0) particles_.push_back(p);
}

void ParticleSystem::Place(Particle& p) {
    Vector3 way = Vector3::Forward();
    ParticleShape from = HasModule(ParticleModule::Shape) ? shape : ParticleShape::Point;
    if (from == ParticleShape::Cone) {
        Vector2 place = random_.InsideUnitCircle();
        p.position = Vector3(place * radius);
        float lean = std::tan(Clamp(angle, 0.0f, 89.0f) * kDegToRad);
        way = Vector3{place.x * lean, place.y * lean, 1}.Normalized();
    } else if (from == ParticleShape::Sphere || from == ParticleShape::Hemisphere) {
        way = random_.OnUnitSphere();
        if (from == ParticleShape::Hemisphere) way.z = std::abs(way.z);
        p.position = way * (radius * std::cbrt(random_.Value()));
    } else if (from == ParticleShape::Circle) {
        float around = random_.Range(0.0f, 2 * kPi);
        way = {std::cos(around), std::sin(around), 0};
        p.position = way * radius;
    } else if (from == ParticleShape::Box) {
        float x = random_.Value(), y = random_.Value(), z = random_.Value();
        p.position = Vector3{x - 0.5f, y - 0.5f, z - 0.5f} * box;
    }
    p.velocity = way * speed.At(random_.Value());

    const Matrix4& place = Owner().WorldMatrix();
    if (surface && surface->mesh && surface->mesh->TriangleCount() > 0) {
        const Mesh& mesh = *surface->mesh;
        const std::vector<uint32_t>& indices = mesh.subMeshes[0];
        size_t first = static_cast<size_t>(random_.Range(0, static_cast<int>(indices.size() / 3))) * 3;
        float a = random_.Value(), b = random_.Value();
        if (a + b > 1) a = 1 - a, b = 1 - b;
        const Vector3 &corner = mesh.positions[indices[first]], &second = mesh.positions[indices[first + 1]],
                      &third = mesh.positions[indices[first + 2]];
        const Matrix4& there = surface->Owner().WorldMatrix();
        Vector3 outwards = there.Direction(Cross(second - corner, third - corner)).Normalized();
        p.position = there.Point(corner + (second - corner) * a + (third - corner) * b);
        p.velocity = outwards * p.velocity.Length();
        if (!inWorld) {
            Matrix4 back = place.Inverse();
            p.position = back.Point(p.position);
            p.velocity = back.Direction(p.velocity);
        }
    } else if (inWorld) {
        p.position = place.Point(p.position);
        p.velocity = Owner().Rotation() * p.velocity * Scale();
    }
}

float ParticleSystem::Scale() const {
    if (scaling == ParticleScaling::Shape) return 1;
    return scaling == ParticleScaling::Local ? Owner().LocalScale().x : Owner().Scale().x;
}

Color ParticleSystem::CurrentColor(const Particle& p) const {
    return HasModule(ParticleModule::ColorOverLifetime) ? p.startColor * colorOverLifetime.At(p.Age(), p.chance)
                                                        : p.startColor;
}

float ParticleSystem::CurrentSize(const Particle& p) const {
    return HasModule(ParticleModule::SizeOverLifetime) ? p.startSize * sizeOverLifetime.At(p.Age()) : p.startSize;
}

Rect ParticleSystem::CurrentTile(const Particle& p) const {
    int tiles = row >= 0 ? tilesX : tilesX * tilesY;
    if (tilesX * tilesY <= 1 || !HasModule(ParticleModule::TextureSheetAnimation)) return {0, 0, 1, 1};
    int tile = std::min(FloorToInt(Repeat(frameOverTime.At(p.Age()) * cycles, 1.0001f) * tiles), tiles - 1);
    if (row >= 0) tile += row * tilesX;
    Vector2 side{1.0f / tilesX, 1.0f / tilesY};
    return {tile % tilesX * side.x, tile / tilesX % tilesY * side.y, side.x, side.y};
}

// Where new particles may fly, and all existing ones.
Bounds ParticleSystem::WorldBounds() const {
    float longest = std::max(lifetime.low, lifetime.high);
    float reach =
        std::max(std::abs(speed.low), std::abs(speed.high)) * longest + radius + std::max(size.low, size.high);
    if (shape == ParticleShape::Box) reach += box.Length() / 2;
    Bounds bounds{Owner().Position(), Vector3::One() * (reach * std::max(Scale(), 1e-3f))};
    for (const Particle& p : particles_) bounds.Include(inWorld ? p.position : Owner().ToWorld(p.position));
    return bounds;
}

void ParticleSystem::Draw(RenderPass& pass, int) {
    const SceneObject& eye = pass.camera.Owner();
    Vector3 right = eye.Right(), up = eye.Up(), gaze = eye.Forward();
    const Matrix4& place = Owner().WorldMatrix();
    float scale = Scale();
    shape_.Clear();
    for (const Particle& p : particles_) {
        Vector3 center = inWorld ? p.position : place.Point(p.position);
        float half = CurrentSize(p) * scale / 2;
        Vector3 x, y;
        if (facing == ParticleFacing::Free) {
            Quaternion turn = Quaternion::Euler(p.rotation);
            x = turn * Vector3::Right() * half;
            y = turn * Vector3::Up() * half;
        } else if (facing == ParticleFacing::Flight) {
            Vector3 flight = p.velocity + wind;
            if (!inWorld) flight = place.Direction(flight);
            y = flight * (stretch / 2);
            if (y.Length() < half) y = flight.Normalized() * half;
            x = Cross(y, gaze).Normalized() * half;
        } else {
            float angle = -p.rotation.z * kDegToRad, sine = std::sin(angle) * half, cosine = std::cos(angle) * half;
            x = right * cosine + up * sine;
            y = up * cosine - right * sine;
        }
        uint32_t color = CurrentColor(p).Bytes();
        Rect uv = CurrentTile(p);
        shape_.AddQuad({center - x - y, {uv.x, uv.y}, color}, {center - x + y, {uv.x, uv.Top()}, color},
                       {center + x + y, {uv.Right(), uv.Top()}, color}, {center + x - y, {uv.Right(), uv.y}, color});
    }
    pass.Shapes().Draw(shape_, nullptr, {}, {}, SharedMaterial());
}

}  // namespace engine
