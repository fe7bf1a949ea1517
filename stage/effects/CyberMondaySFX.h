#pragma once
// Plays bursts of particles with a sound, at random intervals, while the first of its particle systems is playing.

#include <vector>

#include "engine/scene/Component.h"

namespace engine {
class AudioSource;
class ParticleSystem;
class Sound;
}  // namespace engine

class CyberMondaySFX : public engine::Component {
public:
    std::vector<engine::Ref<engine::ParticleSystem>> particleSystemArray;
    const engine::Sound* audioClip = nullptr;
    float startDelay = 0.25f, effectDuration = 2;
    float timeFreqMin = 4, timeFreqMax = 10;  // seconds between two bursts

    void SetMaxParticles(int value);

    void OnCreate() override;
    void OnEnable() override { Rest(startDelay); }
    void OnFrame() override;

private:
    void Burst();
    void Rest(float seconds);

    engine::Ref<engine::AudioSource> audioSource_;
    bool isPlaying_ = false;
    float sfxTime_ = -1;  // seconds until the burst starts, or ends
};
