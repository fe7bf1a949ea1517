#pragma once
// Many small pictures that are emitted, fly and fade: sparks, confetti, smoke, rain. It throws them along +z of its
// object.
#include <vector>

#include "engine/base/EnumNames.h"
#include "engine/base/Random.h"
#include "engine/draw/effects/ParticleValues.h"
#include "engine/draw/Geometry2D.h"
#include "engine/draw/Renderer.h"

namespace engine {

class MeshRenderer;

enum class ParticleShape { Point, Cone, Sphere, Hemisphere, Box, Circle };
template <>
struct EnumNames<ParticleShape> {
    using S = ParticleShape;
    static constexpr EnumName<S> names[] = {{"Point", S::Point},           {"Cone", S::Cone}, {"Sphere", S::Sphere},
                                            {"Hemisphere", S::Hemisphere}, {"Box", S::Box},   {"Circle", S::Circle}};
};

enum class ParticleFacing { Camera, Flight, Free };  // Flight: stretched along its way. Free: tumbles in space
template <>
struct EnumNames<ParticleFacing> {
    static constexpr EnumName<ParticleFacing> names[] = {
        {"Camera", ParticleFacing::Camera}, {"Flight", ParticleFacing::Flight}, {"Free", ParticleFacing::Free}};
};

enum class ParticleScaling { Hierarchy, Local, Shape };  // which of the object's scales particles take; Shape: none
template <>
struct EnumNames<ParticleScaling> {
    static constexpr EnumName<ParticleScaling> names[] = {{"Hierarchy", ParticleScaling::Hierarchy},
                                                          {"Local", ParticleScaling::Local},
                                                          {"Shape", ParticleScaling::Shape}};
};

enum class ParticleModule {
    Emission,
    Shape,
    VelocityOverLifetime,
    LimitVelocityOverLifetime,
    InheritVelocity,
    ForceOverLifetime,
    ColorOverLifetime,
    ColorBySpeed,
    SizeOverLifetime,
    SizeBySpeed,
    RotationOverLifetime,
    RotationBySpeed,
    ExternalForces,
    Noise,
    Collision,
    Triggers,
    SubEmitters,
    TextureSheetAnimation,
    Lights,
    Trails,
    CustomData
};

struct ParticleBurst {
    float time = 0;  // seconds since the start, or since the current loop began
    int count = 10;
};

struct Particle {
    Vector3 position, velocity;  // in the world, or relative to the object
    Vector3 rotation;            // degrees; z turns it in its plane
    Vector3 spin;                // degrees a second
    float startLifetime = 1, remainingLifetime = 1;
    float startSize = 1;
    Color startColor;
    float chance = 0;  // random, 0 to 1; stays the same for the particle's life

    float Age() const { return 1 - remainingLifetime / startLifetime; }  // 0 to 1
};

class ParticleSystem : public Renderer {
public:
    ParticleSystem();
    ~ParticleSystem() override;

    // System
    float duration = 5;
    bool looping = true;
    bool prewarm = false;  // starts as if one loop had already run
    float startDelay = 0;
    bool playOnEnable = true;
    bool unscaledTime = false;  // goes on while the game is paused
    bool inWorld = false;       // particles stay behind when the object moves
    ParticleScaling scaling = ParticleScaling::Hierarchy;
    int maxParticles = 1000;
    int seed = 0;       // 0: every system has its own
    bool drawn = true;  // false if something else draws its particles

    // Emission
    float rate = 10;  // a second
    std::vector<ParticleBurst> bursts;
    ParticleShape shape = ParticleShape::Cone;
    float radius = 0.1f, angle = 20;
    Vector3 box = Vector3::One();
    Ref<MeshRenderer> surface;  // particles start on the surface of its mesh instead
    ParticleRange lifetime = 1, speed = 1, size = 0.2f, rotation = 0;
    ParticleColor startColor;

    // Life
    float gravity = 0;  // as a share of the earth's
    Vector3 force;      // acceleration, in metres per second squared
    Vector3 wind;       // added to the particles' velocity
    float drag = 0;     // share of the speed that is lost in a second
    ParticleColor colorOverLifetime;
    Curve sizeOverLifetime = 1;
    ParticleRange spin = 0;  // degrees a second

    // Look
    ParticleFacing facing = ParticleFacing::Camera;
    float stretch = 0.1f;        // for ParticleFacing::Flight: length, in seconds of flight
    int tilesX = 1, tilesY = 1;  // animation frames on the texture, across and up
    float cycles = 1;
    int row = -1;  // plays only this row of frames, counted from the bottom; -1: all
    Curve frameOverTime = {0.0f, 1.0f};

    void Play(bool withChildren = true);
    void Stop(bool withChildren = true);  // emits no more; existing particles go on
    void Clear(bool withChildren = true);
    // Advances by `seconds`, then pauses until Play. `restart`: begins anew, with the same result each time.
    // `evenSteps`: calculates in steps of 1/50 s, otherwise of 1/30 s.
    void Simulate(float seconds, bool withChildren = true, bool restart = true, bool evenSteps = true);

    bool IsPlaying() const { return playing_; }  // until it was stopped, or has ended and its last particle has gone
    bool IsEmitting() const;
    float SystemTime() const { return time_; }

    bool HasModule(ParticleModule module) const { return modules_ >> static_cast<int>(module) & 1; }
    void SetModule(ParticleModule module, bool on);
    void SetEmission(bool on) { SetModule(ParticleModule::Emission, on); }

    std::vector<Particle>& Particles() { return particles_; }
    const std::vector<Particle>& Particles() const { return particles_; }
    Color CurrentColor(const Particle& particle) const;
    float CurrentSize(const Particle& particle) const;
    Rect CurrentTile(const Particle& particle) const;  // of the texture

    void OnEnable() override;
    void OnDisable() override;
    Bounds WorldBounds() const override;
    int SlotCount() const override { return drawn && !particles_.empty() ? 1 : 0; }
    const Material* SlotMaterial(int) const override { return SharedMaterial().get(); }
    void Draw(RenderPass& pass, int slot) override;
    static void AdvanceAll();  // once a frame

private:
    template <class Call>
    void ForAll(bool withChildren, const Call& call);
    void Restart();
    void Advance(float seconds);
    void Live(float seconds);
    void Emit(float from, float to);
    void Add(float age);
    void Place(Particle& particle);
    float Scale() const;

    std::vector<Particle> particles_;
    Geometry2D shape_;
    Random random_;
    uint64_t ownSeed_;
    float time_ = 0, owed_ = 0;  // owed_: how much of the next particle is due
    unsigned modules_;
    bool playing_ = false, stopped_ = true, paused_ = false;
};

}  // namespace engine
