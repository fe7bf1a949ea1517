#pragma once
// Plays sounds and music by name. Each sound takes one of a few sources; when all are busy, or the player has switched
// sounds off, it is lost. Whatever plays when the game pauses goes quiet.
#include <string>
#include <string_view>
#include <vector>

#include "engine/audio/AudioSource.h"
#include "engine/scene/Routine.h"

class AudioManager : public engine::Component {
public:
    using AudioSource = engine::AudioSource;

    // The player's switches, kept in the settings.
    bool SoundsEnabled() const { return soundsEnabled_; }
    bool MusicsEnabled() const { return musicsEnabled_; }
    void EnableSounds() { SwitchSounds(true); }
    void DisableSounds() { SwitchSounds(false); }
    void EnableMusics();  // goes on with what was asked for meanwhile
    void DisableMusics();

    // Each answers with its source, or nullptr when the sound is lost.
    AudioSource* PlaySound(std::string_view name, bool playInPause);
    AudioSource* PlaySound(std::string_view name, float volume = 1, bool looping = false, float pan = 0,
                           float pitch = 1);
    AudioSource* PlaySoundRange(std::string_view name, int count, float volume = 1);  // one of name0, name1, …
    void PlaySoundDelayed(std::string_view name, float delay) { PlaySoundDelayed(name, 1, delay); }
    void PlaySoundDelayed(std::string_view name, float volume, float delay);  // seconds of game time
    void PlaySoundWithDelay(std::string_view name, float delay) { PlaySoundDelayed(name, 1, delay); }
    void StopSound(std::string_view name);
    void Play3DSound(AudioSource& source);  // the caller's own
    void Play3DSound(AudioSource& source, const engine::Sound* clip);

    // Surroundings: they go on until they are stopped, each once at a time.
    void PlayAmbientSound(std::string_view name, float volume);
    void StopAmbientSound(std::string_view name);
    void StopAmbientSounds();

    // One music at a time. Fades take game time.
    void PlayMusic(std::string_view name, float volume, float offset = 0);
    void FadeInMusic(std::string_view name, float seconds, float endVolume,
                     float offset = 0);  // `seconds` are for 0 to 1
    void FadeOutMusic(float seconds) { FadeMusicToValue(seconds, 0); }
    void FadeMusicToValue(float seconds, float endVolume);  // 0 ends it
    void StopMusic();
    const std::string& GetLastMusic() const { return lastMusic_; }  // empty when it was stopped
    float GetMusicVolume() const { return music_->Volume(); }

    void OnPause();  // of the game
    void OnResume();

    void OnCreate() override;
    void OnStart() override;
    void OnFrame() override;

private:
    AudioSource* Play(std::string_view name, float volume, bool looping, float pan, float pitch, bool inPause);
    engine::Routine PlayLater(std::string name, float volume, float delay);
    void SwitchSounds(bool on);
    void MuteAll();

    std::vector<AudioSource*> sources_;
    std::vector<AudioSource*> ambients_;
    AudioSource* music_ = nullptr;
    std::string lastMusic_;
    bool soundsEnabled_ = true, musicsEnabled_ = true;
    bool paused_ = false, musicWasPlaying_ = false;

    struct {
        bool on = false;
        float startTime, seconds, from, to;
    } fade_;
};
