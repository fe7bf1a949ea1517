#pragma once
// Plays sounds and music by name. Each sound takes one of a few sources; it isn't played if all are busy, or if the
// player has switched sounds off. When the game pauses, everything that plays is muted.
#include <map>
#include <set>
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
    void EnableMusics();  // starts the music that was asked for meanwhile
    void DisableMusics();

    // Each returns the sound's source, which equal calls in one frame share, or nullptr if the sound isn't played.
    AudioSource* PlaySound(std::string_view name, bool playInPause);
    AudioSource* PlaySound(std::string_view name, float volume = 1, bool looping = false, float pan = 0,
                           float pitch = 1);
    AudioSource* PlaySound(std::string_view name, float volume, float pan) {
        return PlaySound(name, volume, false, pan);
    }
    AudioSource* PlaySoundWithPitch(std::string_view name, float volume, float pitch) {
        return PlaySound(name, volume, false, 0, pitch);
    }
    AudioSource* PlaySoundRange(std::string_view name, int count, float volume = 1, bool looping = false,
                                float pan = 0);             // one of name0, name1, …
    AudioSource* PlaySoundWithFade(std::string_view name);  // fades out over 200 frames
    void PlaySoundDelayed(std::string_view name, float delay) { PlaySoundDelayed(name, 1, delay); }
    void PlaySoundDelayed(std::string_view name, float volume, float delay) {
        PlaySoundDelayed(name, volume, false, delay);
    }
    void PlaySoundDelayed(std::string_view name, float volume, bool looping, float delay,
                          float pan = 0);  // seconds of game time
    void PlaySoundWithDelay(std::string_view name, float delay) { PlaySoundDelayed(name, 1, delay); }
    void StopSound(std::string_view name);
    void StopAllSources();                   // also ambient sounds and music
    void CheckUnMuteSounds() { MuteAll(); }  // sets the mute flags again, after other code has changed them
    void Play3DSound(AudioSource& source);   // on a source of the caller's
    void Play3DSound(AudioSource& source, const engine::Sound* clip);

    // Ambient sounds loop until they are stopped. Each plays only once at a time.
    void PlayAmbientSound(std::string_view name, float volume);
    void StopAmbientSound(std::string_view name);
    void StopAmbientSounds();

    // One music at a time. Fades and delays take game time.
    void PlayMusic(std::string_view name, float volume, float offset = 0);
    void PlayMusicDelayed(std::string_view name, float delay, float volume = 1);
    void FadeInMusic(std::string_view name, float seconds, float endVolume, float offset = 0,
                     float delay = 0);  // `seconds`: for a fade from 0 to 1
    void FadeOutMusic(float seconds) { FadeMusicToValue(seconds, 0); }
    void FadeMusicToValue(float seconds, float endVolume);  // 0 stops the music; so does any fade while music is off
    void StopMusic();
    const std::string& GetLastMusic() const { return lastMusic_; }  // empty when it was stopped
    float GetMusicVolume() const { return music_->Volume(); }
    void SetMusicVolume(float volume) {
        fade_.on = glide_.on = false;
        music_->SetVolume(volume);
    }
    float MusicGoal() const { return fade_.on ? fade_.to : glide_.on ? glide_.to : music_->Volume(); }
    float CurrentMusicOffset() const { return music_->Offset(); }  // in seconds

    // Clips that are added here are used instead of the game's sounds of the same name.
    void AddSound(const engine::Sound* clip);
    void ReplaceSceneClips(const std::vector<const engine::Sound*>& clips);  // in place of the previous scene's
    const engine::Sound* GetAudioClip(std::string_view name) const;
    const engine::Sound* GetSoundClip(std::string_view path) const;  // folders before the name don't matter
    bool ExistClip(std::string_view path) const { return GetSoundClip(path); }

    void OnPause();  // when the game is paused
    void OnResume();

    void Initialize();  // reads the player's switches, and creates the sources

    void OnCreate() override { Initialize(); }
    void OnStart() override;
    void OnFrame() override;

protected:
    // The volume moves there, fast at first: `speed` is the share of the remaining way that it goes in a second.
    void GlideMusicTo(float volume, float speed) {
        fade_.on = false;
        glide_ = {true, volume, speed};
    }

private:
    AudioSource* Play(std::string_view name, float volume, bool looping, float pan, float pitch, bool inPause);
    engine::Routine PlayLater(std::string name, float volume, bool looping, float delay, float pan);
    void SwitchSounds(bool on);
    void MuteAll();
    void FadeSounds();
    void FadeMusic();
    void GlideMusic();

    std::vector<AudioSource*> sources_;
    std::vector<AudioSource*> ambients_;
    std::set<AudioSource*> fadingSounds_;
    std::map<std::string, const engine::Sound*, std::less<>> clips_;
    std::vector<const engine::Sound*> sceneClips_;
    AudioSource* music_ = nullptr;
    std::string lastMusic_;
    bool soundsEnabled_ = true, musicsEnabled_ = true;
    bool paused_ = false, musicWasPlaying_ = false;

    struct {
        bool on = false;
        double startTime;
        float seconds, from, to;
    } fade_;
    struct {
        bool on = false;
        float to, speed;
    } glide_;
    struct {
        std::string name;  // empty: none
        double startTime;
        float volume;
    } nextMusic_;
};
