#include "app/sound/GameplaySounds.h"

#include "app/sound/GameAudioManager.h"
#include "core/TimeManager.h"
#include "engine/base/Random.h"

using engine::Random;

DESCRIBE(GameplaySounds) {
    FIELDS(supportersSound, randomCrowdSounds, minRandomTime, maxRandomTime);
}

static constexpr float kFadeTime = 3;

void GameplaySounds::OnCreate() {
    songs_ = Owner().AddComponent<engine::AudioSource>();
    songs_->loop = true;
}

void GameplaySounds::PlayWistle() {
    GameAudioManager::Instance()->PlaySound("single_whistle", 0.5f);
}

void GameplaySounds::PlayTripleWistle() {
    GameAudioManager::Instance()->PlaySound("final_whistle", 0.5f);
}

void GameplaySounds::PlayAmbientSound() {
    if (supportersSound) GameAudioManager::Instance()->PlayAmbientSound(supportersSound->Name(), 1);
}

void GameplaySounds::StopAmbientSound() {
    GameAudioManager::Instance()->StopAmbientSounds();
}

// --- Songs

void GameplaySounds::StartRandomSounds() {
    nextRandomTimer_ = TimeManager::time() + static_cast<float>(Random::Shared().Range(4, 10));
}

void GameplaySounds::StopRandomSounds() {
    nextRandomTimer_ = songEnd_ = -1;
    lastRandomSoundIndex_ = 0;
    FadeTo(0, 1);
}

void GameplaySounds::FadeTo(float volume, float seconds) {
    volume_ = volume;
    fadeSpeed_ = std::abs(volume - songs_->Volume()) / seconds;
}

void GameplaySounds::StartSong(double now) {
    Random& random = Random::Shared();
    size_t count = randomCrowdSounds.size();
    if (count == 0) return;
    if (count > 1) lastRandomSoundIndex_ += static_cast<size_t>(random.Range(1, static_cast<int>(count)));
    songEnd_ = now + random.Range(14.0f, 18.0f);
    nextRandomTimer_ = songEnd_ + random.Range(minRandomTime, maxRandomTime);
    songs_->SetVolume(0.1f);
    GameAudioManager::Instance()->Play3DSound(*songs_, randomCrowdSounds[lastRandomSoundIndex_ %= count]);
    FadeTo(random.Range(0.66f, 0.68f), kFadeTime);
}

void GameplaySounds::OnFrame() {
    double now = TimeManager::time();
    if (nextRandomTimer_ > 0 && now >= nextRandomTimer_) StartSong(now);
    if (songEnd_ > 0 && now > songEnd_ - kFadeTime) {
        songEnd_ = -1;
        FadeTo(0, kFadeTime);
    }
    if (!songs_->IsPlaying()) return;
    songs_->SetVolume(engine::MoveTowards(songs_->Volume(), volume_, fadeSpeed_ * TimeManager::deltaTime()));
    if (songs_->Volume() == 0) songs_->Stop();
}
