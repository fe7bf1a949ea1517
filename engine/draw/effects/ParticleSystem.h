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

enum class ParticleScaling { Hierarchy, Local, Shape };  // what makes particles larger; Shape: nothing does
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
    float time = 0;  // since the system's start, or the start of its round
    int count = 10;
};

struct Particle {
    Vector3 position, velocity;  // in the world, or relative to the object
    Vector3 rotation;            // degrees; z turns it in its plane
    Vector3 spin;                // degrees a second
    float startLifetime = 1, remainingLifetime = 1;
    float startSize = 1;
    Color startColor;
    float chance = 0;  // 0 to 1, its own for life

    float Age() const { return 1 - remainingLifetime / startLifetime; }  // 0 to 1
};

class ParticleSystem : public Renderer {
public:
    ParticleSystem();
    ~ParticleSystem() override;

    // Of the system
    float duration = 5;
    bool looping = true;
    bool prewarm = false;  // starts as if it had run for a round
    float startDelay = 0;
    bool playOnEnable = true;
    bool unscaledTime = false;  // goes on while the game stands still
    bool inWorld = false;       // particles stay behind when the object moves
    ParticleScaling scaling = ParticleScaling::Hierarchy;
    int maxParticles = 1000;
    int seed = 0;       // 0: one of its own
    bool drawn = true;  // false where something else shows its particles

    // Birth
    float rate = 10;  // a second
    std::vector<ParticleBurst> bursts;
    ParticleShape shape = ParticleShape::Cone;
    float radius = 0.1f, angle = 20;
    Vector3 box = Vector3::One();
    Ref<MeshRenderer> surface;  // particles start on its model instead
    ParticleRange lifetime = 1, speed = 1, size = 0.2f, rotation = 0;
    ParticleColor startColor;

    // Life
    float gravity = 0;  // as a share of the earth's
    Vector3 force;      // metres a second, each second
    Vector3 wind;       // added to the flight
    float drag = 0;     // share of the speed that is lost in a second
    ParticleColor colorOverLifetime;
    Curve sizeOverLifetime = 1;
    ParticleRange spin = 0;  // degrees a second

    // Look
    ParticleFacing facing = ParticleFacing::Camera;
    float stretch = 0.1f;        // seconds of flight that it is long, when it faces its flight
    int tilesX = 1, tilesY = 1;  // pictures on its texture, which it runs through
    float cycles = 1;
    int row = -1;  // only the pictures of that row, counted from below
    Curve frameOverTime = {0.0f, 1.0f};

    void Play(bool withChildren = true);
    void Stop(bool withChildren = true);  // emits no more; present ones go on
    void Clear(bool withChildren = true);
    // As it is after that time: from its start on with always the same outcome, or from now on. It then stands still
    // until it is played. In steps of equal length, unless told otherwise.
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
    float time_ = 0, owed_ = 0;  // of a particle that is still to come
    unsigned modules_;
    bool playing_ = false, stopped_ = true, paused_ = false;
};

}  // namespace engine
