#include "stage/effects/CyberMondaySFX.h"

#include "app/sound/GameAudioManager.h"
#include "core/TimeManager.h"
#include "engine/audio/AudioSource.h"
#include "engine/audio/Sound.h"
#include "engine/base/Random.h"
#include "engine/draw/effects/ParticleSystem.h"
#include "engine/scene/Type.h"

DESCRIBE(CyberMondaySFX) {
    FIELDS(particleSystemArray, audioClip, startDelay, effectDuration, timeFreqMin, timeFreqMax);
}

void CyberMondaySFX::OnCreate() {
    audioSource_ = Owner().AddComponent<engine::AudioSource>();
    audioSource_->SetClip(audioClip);
    Rest(startDelay);
}

void CyberMondaySFX::SetMaxParticles(int value) {
    for (const auto& system : particleSystemArray) system->maxParticles = value;
}

void CyberMondaySFX::Rest(float seconds) {
    isPlaying_ = false;
    sfxTime_ = seconds;
    SetMaxParticles(0);
}

void CyberMondaySFX::Burst() {
    isPlaying_ = true;
    sfxTime_ = effectDuration;
    SetMaxParticles(1000);
    for (const auto& system : particleSystemArray) {
        system->Stop();
        system->Play();
    }
    GameAudioManager::Instance()->Play3DSound(*audioSource_);
}

void CyberMondaySFX::OnFrame() {
    if (particleSystemArray.empty() || !particleSystemArray.front()->IsPlaying()) {
        if (!isPlaying_) return;
        audioSource_->Stop();
        return Rest(startDelay);
    }
    sfxTime_ -= TimeManager::deltaTime();
    if (sfxTime_ > 0) return;
    if (isPlaying_)
        Rest(engine::Random::Shared().Range(timeFreqMin, timeFreqMax));
    else
        Burst();
}
