#pragma once
// What a ball sounds like: the kick, and all that it touches. It has a few sources of its own; when all are busy, a
// sound is lost.
#include <array>
#include <vector>

#include "engine/audio/AudioSource.h"
#include "engine/scene/Routine.h"
#include "physics/types.h"

class BallPhysics;

class BallSounds : public engine::Component {
public:
    using Sound = engine::Sound;

    // Set by the scene.
    const Sound *kick = nullptr, *ground = nullptr, *pole = nullptr, *block = nullptr;
    const Sound *wall = nullptr, *wallExtraSound = nullptr;
    const Sound *targetCenter = nullptr, *targetBorder = nullptr;          // of targets that break
    const Sound *targetNoBrokeCenter = nullptr, *targetNoBroke = nullptr;  // and of those that don't
    const Sound *gold = nullptr, *fireRing = nullptr;
    std::vector<const Sound*> net, hitTarget;  // one of them; the latter the opponent's
    std::vector<const Sound*> thunder;         // start, loop, impact
    float playerSpatialBlend = 0.1f, opponentSpatialBlend = 0.75f;

    void OnHit(const BallHit& hit);
    engine::Routine OnShot(float delay);
    void PlayThunder(int clip, bool loop, float volume);
    void StopThunderLoop();
    void PlayGoldStart() { Play(gold, 1); }
    void PlayFireRing() { Play(fireRing, 1); }

    void OnCreate() override;
    void OnFrame() override;

private:
    engine::AudioSource* FreeSource() const;
    engine::AudioSource* Play(const Sound* clip, float volume, bool loop = false);
    bool IsPlaying(const Sound* clip) const;
    float Blend() const;
    void HitNet();
    void HitTarget(const BallHit& hit);
    void HitWall(bool bonus);
    void HitPole(bool bonus);

    BallPhysics* physics_ = nullptr;
    std::array<engine::AudioSource*, 5> ballSources_{};
    engine::AudioSource* thunderLoop_ = nullptr;
    int lastNetSoundId_ = -1;
    bool hasHitATarget_ = false;  // with this shot
    float nextUuhCheckTime_ = -1;
};
