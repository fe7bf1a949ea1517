#pragma once
// Switches music and sound effects on and off, and pauses them with the game. Created at its first use, and only for
// scenes that use it: the game's own music and sounds have other managers.
#include <vector>

#include "core/Manager.h"
#include "engine/audio/AudioSource.h"

class SoundsManager : public Manager<SoundsManager> {
public:
    using AudioSource = engine::AudioSource;

    const engine::Sound* musicClip = nullptr;  // sources that play it are music, all others sound effects
    bool pauseMusic = false;                   // also pauses music with the game

    static SoundsManager* Instance() { return GetOrCreate(true); }

    bool MusicActive() const { return musicOn_; }
    void SetMusicActive(bool active);
    bool SoundsActive() const { return soundsOn_; }
    void SetSoundsActive(bool active);
    void ToggleMusicOnOff();  // both are kept in the settings
    void ToggleSoundsOnOff();
    void UpdateMusicOnOff();  // applies the switch to music that is new in the scene
    void UpdateDeviceMusicPlaying() { UpdateMusicOnOff(); }

    void PlayMusicSource(AudioSource& source);
    void StopMusicSource();  // stops all sources that play it, and clears musicClip
    void PlaySource(AudioSource& source, bool dontPause = false);
    void StopSource(AudioSource& source);

    void SoundsManager_OnGamePaused();
    void SoundsManager_OnGameResumed();

    void OnCreate() override;
    void OnStart() override;
    void OnApplicationPause(bool paused) override;

private:
    bool IsMusic(const AudioSource& source) const { return musicClip && source.Clip() == musicClip; }

    bool musicOn_ = true;
    bool soundsOn_ = true;
    std::vector<engine::Ref<AudioSource>> wasPlaying_;  // effects that resume with the game
};
