#include "app/sound/AudioManager.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "core/TimeManager.h"
#include "engine/base/Random.h"
#include "engine/storage/Settings.h"

using engine::AudioSource;
using engine::Settings;
using engine::Sound;

DESCRIBE(AudioManager) {
    METHODS(OnPause, OnResume);
}

static constexpr const char *kSoundsKey = "SoundsEnabled", *kMusicsKey = "MusicsEnabled";
static constexpr int kSources = 16;

void AudioManager::Initialize() {
    soundsEnabled_ = Settings::Shared().GetInt(kSoundsKey, 1) > 0;
    musicsEnabled_ = Settings::Shared().GetInt(kMusicsKey, 1) > 0;
    for (int i = 0; i < kSources; ++i) sources_.push_back(Owner().AddComponent<AudioSource>());
    music_ = Owner().AddComponent<AudioSource>();
    music_->loop = true;
    MuteAll();
}

void AudioManager::OnStart() {
    TimeManager* clocks = TimeManager::Instance();
    if (!clocks) return;
    clocks->onGamePaused.AddTarget(Owner(), "OnPause");
    clocks->onGameResumed.AddTarget(Owner(), "OnResume");
}

// --- Switches and pauses

static void Keep(const char* key, bool on) {
    Settings::Shared().SetInt(key, on);
    Settings::Shared().Save();
}

// Sets the mute flags of all sources that exist now. Sources that are created later aren't affected.
void AudioManager::MuteAll() {
    for (AudioSource* source : engine::World::FindAll<AudioSource>(true))
        source->mute = paused_ || !(source == music_ ? musicsEnabled_ : soundsEnabled_);
}

void AudioManager::SwitchSounds(bool on) {
    soundsEnabled_ = on;
    Keep(kSoundsKey, on);
    MuteAll();
}

void AudioManager::EnableMusics() {
    musicsEnabled_ = true;
    Keep(kMusicsKey, true);
    MuteAll();
    if (!lastMusic_.empty() && !music_->IsPlaying()) music_->Play();
}

void AudioManager::DisableMusics() {
    musicsEnabled_ = false;
    Keep(kMusicsKey, false);
    StopMusic();
}

void AudioManager::OnPause() {
    if (paused_) return;
    paused_ = true;
    musicWasPlaying_ = music_->IsPlaying();
    music_->Pause();
    MuteAll();
}

void AudioManager::OnResume() {
    if (!paused_) return;
    paused_ = false;
    MuteAll();
    if (musicWasPlaying_ && musicsEnabled_ && !music_->IsPlaying()) music_->Play();
}

// --- Sounds

static bool Plays(const AudioSource& source, std::string_view name) {
    return source.Clip() && source.Clip()->Name() == name;
}

// Equal calls in one frame play one sound: those for all rows of a list, or all boxes that a ball hits, would add up.
AudioSource* AudioManager::Play(std::string_view name, float volume, bool looping, float pan, float pitch,
                                bool inPause) {
    const bool isMute = !soundsEnabled_ || (paused_ && !inPause);
    for (AudioSource* source : sources_)
        if (source->IsPlaying() && source->Offset() == 0 && source->Volume() == volume && source->loop == looping &&
            source->Pan() == pan && source->Pitch() == pitch && source->mute == isMute && Plays(*source, name))
            return source;
    auto free =
        std::find_if(sources_.begin(), sources_.end(), [](AudioSource* source) { return !source->IsPlaying(); });
    if (free == sources_.end()) return nullptr;
    AudioSource* source = *free;
    fadingSounds_.erase(source);
    source->SetClip(GetSoundClip(name));
    source->SetVolume(volume);
    source->SetPan(pan);
    source->SetPitch(pitch);
    source->loop = looping;
    source->mute = isMute;
    source->Play();
    return source;
}

AudioSource* AudioManager::PlaySound(std::string_view name, bool playInPause) {
    return soundsEnabled_ ? Play(name, 1, false, 0, 1, playInPause) : nullptr;
}

AudioSource* AudioManager::PlaySound(std::string_view name, float volume, bool looping, float pan, float pitch) {
    return soundsEnabled_ ? Play(name, volume, looping, pan, pitch, false) : nullptr;
}

AudioSource* AudioManager::PlaySoundRange(std::string_view name, int count, float volume, bool looping, float pan) {
    return PlaySound(engine::Str(name, engine::Random::Shared().Range(0, count)), volume, looping, pan);
}

AudioSource* AudioManager::PlaySoundWithFade(std::string_view name) {
    AudioSource* source = PlaySound(name);
    if (source) fadingSounds_.insert(source);
    return source;
}

void AudioManager::FadeSounds() {
    if (!soundsEnabled_) return;
    for (AudioSource* source : fadingSounds_) {
        source->SetVolume(std::max(source->Volume() - 0.005f, 0.0f));
        if (source->Volume() == 0) source->Stop();
    }
    std::erase_if(fadingSounds_, [](AudioSource* source) { return !source->IsPlaying(); });
}

void AudioManager::PlaySoundDelayed(std::string_view name, float volume, bool looping, float delay, float pan) {
    if (soundsEnabled_) StartRoutine(PlayLater(std::string(name), volume, looping, delay, pan));
}

engine::Routine AudioManager::PlayLater(std::string name, float volume, bool looping, float delay, float pan) {
    if (delay > 0) co_await engine::Seconds(delay);
    PlaySound(name, volume, looping, pan);
}

void AudioManager::StopSound(std::string_view name) {
    for (AudioSource* source : sources_) {
        if (!Plays(*source, name)) continue;
        source->Stop();
        std::erase(ambients_, source);
    }
}

void AudioManager::StopAllSources() {
    for (AudioSource* source : sources_) source->Stop();
    StopAmbientSounds();
    StopMusic();
}

void AudioManager::Play3DSound(AudioSource& source) {
    if (!soundsEnabled_) return;
    source.mute = paused_;
    source.Play();
}

void AudioManager::Play3DSound(AudioSource& source, const Sound* clip) {
    source.SetClip(clip);
    Play3DSound(source);
}

void AudioManager::PlayAmbientSound(std::string_view name, float volume) {
    if (std::any_of(ambients_.begin(), ambients_.end(), [&](AudioSource* source) { return Plays(*source, name); }))
        return;
    // Starts muted if sounds are off: it is heard as soon as they are on.
    if (AudioSource* source = Play(name, volume, true, 0, 1, false)) ambients_.push_back(source);
}

void AudioManager::StopAmbientSound(std::string_view name) {
    auto found =
        std::find_if(ambients_.begin(), ambients_.end(), [&](AudioSource* source) { return Plays(*source, name); });
    if (found == ambients_.end()) return;
    (*found)->Stop();
    ambients_.erase(found);
}

void AudioManager::StopAmbientSounds() {
    for (AudioSource* source : ambients_) source->Stop();
    ambients_.clear();
}

// --- Clips

void AudioManager::AddSound(const Sound* clip) {
    if (clip) clips_[clip->Name()] = clip;
}

void AudioManager::ReplaceSceneClips(const std::vector<const Sound*>& clips) {
    for (const Sound* clip : sceneClips_)
        if (auto found = clips_.find(clip->Name()); found != clips_.end() && found->second == clip) clips_.erase(found);
    sceneClips_.clear();
    for (const Sound* clip : clips)
        if (clip && clips_.emplace(clip->Name(), clip).second) sceneClips_.push_back(clip);
}

const Sound* AudioManager::GetAudioClip(std::string_view name) const {
    auto found = clips_.find(name);
    return found == clips_.end() ? Sound::Get(name) : found->second;
}

const Sound* AudioManager::GetSoundClip(std::string_view path) const {
    return GetAudioClip(path.substr(path.rfind('/') + 1));
}

// --- Music

void AudioManager::PlayMusic(std::string_view name, float volume, float offset) {
    fade_.on = glide_.on = false;
    lastMusic_ = name;
    music_->SetClip(GetSoundClip(name));
    music_->SetVolume(volume);
    if (!musicsEnabled_ || music_->IsPlaying()) return;
    music_->mute = paused_;
    music_->SetOffset(offset);
    music_->Play();
}

void AudioManager::PlayMusicDelayed(std::string_view name, float delay, float volume) {
    nextMusic_ = {std::string(name), TimeManager::time() + delay, volume};
}

void AudioManager::FadeInMusic(std::string_view name, float seconds, float endVolume, float offset, float delay) {
    PlayMusic(name, 0, offset);
    fade_ = {true, TimeManager::time() + std::max(delay, 0.0f), seconds * endVolume, 0, endVolume};
    if (delay <= 0 || !music_->IsPlaying()) return;
    music_->Stop();
    music_->SetOffset(offset);
    music_->PlayDelayed(delay);
}

void AudioManager::FadeMusicToValue(float seconds, float endVolume) {
    if (!musicsEnabled_) return StopMusic();
    glide_.on = false;
    // A fade to 0 also runs if the volume is 0 already: its end stops the music.
    fade_ = {music_->Volume() != endVolume || endVolume <= 0, TimeManager::time(), seconds, music_->Volume(),
             endVolume};
}

void AudioManager::StopMusic() {
    fade_.on = glide_.on = musicWasPlaying_ = false;
    nextMusic_.name.clear();
    music_->Stop();
    lastMusic_.clear();
}

void AudioManager::FadeMusic() {
    if (!fade_.on) return;
    float gone = std::max(TimeManager::time() - fade_.startTime, 0.0);
    fade_.on = gone < fade_.seconds;
    music_->SetVolume(fade_.on ? engine::Lerp(fade_.from, fade_.to, gone / fade_.seconds) : fade_.to);
    if (!fade_.on && fade_.to <= 0) StopMusic();
}

void AudioManager::GlideMusic() {
    if (!glide_.on) return;
    float way = glide_.to - music_->Volume();
    glide_.on = std::abs(way) > 0.001f;
    float part = std::min(TimeManager::deltaTime() * glide_.speed, 1.0f);
    music_->SetVolume(glide_.on ? music_->Volume() + way * part : glide_.to);
}

void AudioManager::OnFrame() {
    FadeSounds();
    FadeMusic();
    GlideMusic();
    if (nextMusic_.name.empty() || !musicsEnabled_ || TimeManager::time() < nextMusic_.startTime) return;
    PlayMusic(std::exchange(nextMusic_.name, {}), nextMusic_.volume);
}
