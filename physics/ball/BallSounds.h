#pragma once
// The sounds of a ball: its kick, and all that it touches. When its few sources are all busy, a sound is lost.
#include <array>
#include <vector>

#include "engine/audio/AudioSource.h"
#include "engine/base/Random.h"
#include "engine/scene/Routine.h"
#include "physics/types.h"

class BallPhysics;

class BallSounds : public engine::Component {
public:
    using Sound = engine::Sound;

    // Set by the scene.
    std::vector<const Sound*> kick;  // from soft to hard
    const Sound *ground = nullptr, *pole = nullptr, *bar = nullptr;
    const Sound *block = nullptr, *softBlock = nullptr;  // the keeper saves a hard shot, or a weak one
    const Sound *wall = nullptr, *wallExtraSound = nullptr;
    const Sound *targetCenter = nullptr, *targetBorder = nullptr;          // of targets that break
    const Sound *targetNoBrokeCenter = nullptr, *targetNoBroke = nullptr;  // of targets that don't break
    const Sound *gold = nullptr, *fireRing = nullptr;
    std::vector<const Sound*> net, hitTarget;  // one is chosen at random; hitTarget: for the opponent's ball
    std::vector<const Sound*> thunder;         // start, loop, impact
    float playerSpatialBlend = 0.1f, opponentSpatialBlend = 0.75f;

    void OnHit(const BallHit& hit);
    engine::Routine OnShot(float delay);
    void PlayThunder(int clip, bool loop, float volume, float offset = 0);  // `offset`: seconds into the clip
    void PlayThunderStart(float offset = 0) { PlayThunder(0, false, 0.7f, offset); }
    void PlayThunderLoop() { PlayThunder(1, true, 0.7f); }
    void PlayThunderImpact() { PlayThunder(2, false, 1); }
    void StopThunderStart();  // also before its thunder has struck
    void StopThunderLoop();
    void PlayWallHitExtra() { PlayBlow(wallExtraSound, 0.9f); }
    bool SourceIsPlayingSound(const Sound* clip) const;
    void PlayGoldStart() { Play(gold, 1); }
    void PlayFireRing() { Play(fireRing, 1); }

    void OnCreate() override;
    void OnFrame() override;

private:
    engine::AudioSource* FreeSource() const;
    engine::AudioSource* Play(const Sound* clip, float volume, bool loop = false);
    void PlayBlow(const Sound* clip, float volume);
    float Blend() const;
    void HitNet();
    void HitTarget(const BallHit& hit);
    void HitWall(bool bonus);
    void HitPole(const BallHit& hit, bool bonus);

    BallPhysics* physics_ = nullptr;
    std::array<engine::AudioSource*, 5> ballSources_{};
    engine::AudioSource* thunderLoop_ = nullptr;
    engine::Random pitches_;  // its own, so that sounds don't change the game's random numbers
    int lastNetSoundId_ = -1;
    bool hasHitATarget_ = false;  // with this shot
    double nextUuhCheckTime_ = -1;
};
