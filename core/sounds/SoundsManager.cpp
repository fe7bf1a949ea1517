#include "core/sounds/SoundsManager.h"

#include "core/Order.h"
#include "core/TimeManager.h"
#include "engine/storage/Settings.h"

using engine::AudioSource;
using engine::Settings;
using engine::World;

DESCRIBE(SoundsManager) {
    type.CreateOrder(CreateRank::Sound);
    FIELDS(musicClip, pauseMusic);
    METHODS(ToggleMusicOnOff, ToggleSoundsOnOff, UpdateMusicOnOff, UpdateDeviceMusicPlaying, StopMusicSource,
            SoundsManager_OnGamePaused, SoundsManager_OnGameResumed);
}

static constexpr const char *kMusicKey = "sm_mu", *kSoundsKey = "sm_sf";

static bool GameIsPaused() {
    TimeManager* manager = TimeManager::Instance();
    return manager && manager->MasterSource()->IsPaused();
}

void SoundsManager::OnCreate() {
    musicOn_ = Settings::Shared().GetInt(kMusicKey, 1) == 1;
    soundsOn_ = Settings::Shared().GetInt(kSoundsKey, 1) == 1;
}

void SoundsManager::OnStart() {
    TimeManager* manager = TimeManager::Instance();
    if (!manager) return;
    manager->onGamePaused.AddTarget(Owner(), "SoundsManager_OnGamePaused");
    manager->onGameResumed.AddTarget(Owner(), "SoundsManager_OnGameResumed");
}

// --- Switches

static void Keep(const char* key, bool on) {
    Settings::Shared().SetInt(key, on);
    Settings::Shared().Save();
}

void SoundsManager::SetMusicActive(bool active) {
    if (active != musicOn_) ToggleMusicOnOff();
}
void SoundsManager::SetSoundsActive(bool active) {
    if (active != soundsOn_) ToggleSoundsOnOff();
}

void SoundsManager::ToggleMusicOnOff() {
    musicOn_ = !musicOn_;
    Keep(kMusicKey, musicOn_);
    UpdateMusicOnOff();
}
void SoundsManager::ToggleSoundsOnOff() {
    soundsOn_ = !soundsOn_;
    Keep(kSoundsKey, soundsOn_);
    for (AudioSource* source : World::FindAll<AudioSource>(true))
        if (!IsMusic(*source)) source->mute = !soundsOn_;
}
void SoundsManager::UpdateMusicOnOff() {
    for (AudioSource* source : World::FindAll<AudioSource>(true))
        if (IsMusic(*source)) source->mute = !musicOn_;
}

// --- Playing

void SoundsManager::PlayMusicSource(AudioSource& source) {
    source.Play();
    if (pauseMusic && GameIsPaused()) source.Pause();
    if (!musicOn_) source.mute = true;
}

void SoundsManager::StopMusicSource() {
    for (AudioSource* source : World::FindAll<AudioSource>(true))
        if (IsMusic(*source)) source->Stop();
    musicClip = nullptr;
}

void SoundsManager::PlaySource(AudioSource& source, bool dontPause) {
    source.Play();
    if (!dontPause && GameIsPaused()) {
        std::erase(wasPlaying_, &source);
        if (source.IsPlaying()) wasPlaying_.emplace_back(&source);
        source.Pause();
    }
    if (!soundsOn_) source.mute = true;
}

void SoundsManager::StopSource(AudioSource& source) {
    source.Stop();
    std::erase(wasPlaying_, &source);
}

// --- A paused game

void SoundsManager::SoundsManager_OnGamePaused() {
    for (AudioSource* source : World::FindAll<AudioSource>()) {
        if (IsMusic(*source) && !pauseMusic) continue;
        if (!IsMusic(*source) && source->IsPlaying()) wasPlaying_.emplace_back(source);
        source->Pause();
    }
}

void SoundsManager::SoundsManager_OnGameResumed() {
    if (pauseMusic)
        for (AudioSource* source : World::FindAll<AudioSource>())
            if (IsMusic(*source)) source->Play();
    for (AudioSource* source : std::exchange(wasPlaying_, {}))
        if (source && source->Owner().IsActive()) source->Play();
}

void SoundsManager::OnApplicationPause(bool paused) {
    if (paused) return;
    UpdateMusicOnOff();
    if (!GameIsPaused()) return;
    for (AudioSource* source : World::FindAll<AudioSource>())
        if (pauseMusic || !IsMusic(*source)) source->Pause();
}
