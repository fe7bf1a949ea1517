#pragma once
// The game's sound manager, created at its first use: menu music, and the crowd's reactions to shots.
#include "app/sound/AudioManager.h"
#include "core/Manager.h"

class GameAudioManager : public Manager<GameAudioManager, AudioManager> {
public:
    static constexpr float STANDARD_MUSIC_VOLUME = 0.4f;

    static GameAudioManager* Instance() { return GetOrCreate(true); }  // nullptr at the end of the run

    bool PlayOffgameMusic();  // false when it is on already
    void PlayIngameMusic();   // fades the music out: a match has none
    void LowerMusicVolume();  // only for the music "dunk_music", so that other sounds are heard
    void RestoreMusicVolume();
    void FadeMusicVolume(float volumeTo) { GlideMusicTo(volumeTo, 3); }
    void RestoreMusicVolumeFade(float volume) { GlideMusicTo(volume, 2.9f); }

    // The crowd groans at a near miss. In a shooting race only near a target and not too often, unless forced.
    void PlayGoalPostExultSoundSR(const engine::Vector3& ballPos, bool forced);
    void PlayGoalPostExultSoundFK() { Groan("oooh", 0.8f); }
    void PlayGoalPostUuuhSoundFK() { Groan("uuuh", 0.8f); }
    // The crowd cheers; not too often either, unless forced.
    void PlayExultSound(bool forced);
    void PlayExultSoundBad();  // for the opponent

private:
    void Groan(std::string_view name, float volume);
    void Cheer(float volume);

    double lastExultTime_ = -1, lastGoalPostExultTime_ = -1;  // game time
    int prevExultRnd_ = -1;
    bool firstTimeForMusic_ = true;
};
