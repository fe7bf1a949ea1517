#pragma once
// Two switches, music and sound effects, and the silence of a paused game. Made at its first use, and only where a
// scene uses it: the game's own music and sounds have managers of their own.
#include <vector>

#include "core/Manager.h"
#include "engine/audio/AudioSource.h"

class SoundsManager : public Manager<SoundsManager> {
public:
    using AudioSource = engine::AudioSource;

    const engine::Sound* musicClip = nullptr;  // sources that play it are music, all others sound effects
    bool pauseMusic = false;                   // together with the game

    static SoundsManager* Instance() { return GetOrCreate(true); }

    bool MusicActive() const { return musicOn_; }
    void SetMusicActive(bool active);
    bool SoundsActive() const { return soundsOn_; }
    void SetSoundsActive(bool active);
    void ToggleMusicOnOff();  // both are kept in the settings
    void ToggleSoundsOnOff();
    void UpdateMusicOnOff();  // for music that came in since
    void UpdateDeviceMusicPlaying() { UpdateMusicOnOff(); }

    void PlayMusicSource(AudioSource& source);
    void StopMusicSource();  // wherever it plays; then nothing counts as music any more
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
    std::vector<engine::Ref<AudioSource>> wasPlaying_;  // effects that go on with the game
};
