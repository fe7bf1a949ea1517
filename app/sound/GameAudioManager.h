#pragma once
// The game's sound manager, made at its first use: menu music, and what the crowd says to a shot.
#include "app/sound/AudioManager.h"
#include "core/Manager.h"

class GameAudioManager : public Manager<GameAudioManager, AudioManager> {
public:
    static constexpr float STANDARD_MUSIC_VOLUME = 0.4f;

    static GameAudioManager* Instance() { return GetOrCreate(true); }  // nullptr once the run has ended it

    bool PlayOffgameMusic();  // false when it is on already
    void PlayIngameMusic();   // none
    void LowerMusicVolume();  // of the music of dunks, while something else is to be heard
    void RestoreMusicVolume();
    void FadeMusicVolume(float volumeTo) { GlideMusicTo(volumeTo, 3); }
    void RestoreMusicVolumeFade(float volume) { GlideMusicTo(volume, 2.9f); }

    // The crowd groans at a near miss. In a shooting race that depends on how near it was, and not too often.
    void PlayGoalPostExultSoundSR(const engine::Vector3& ballPos, bool forced);
    void PlayGoalPostExultSoundFK() { Groan("oooh", 0.8f); }
    void PlayGoalPostUuuhSoundFK() { Groan("uuuh", 0.8f); }
    // It cheers; not too often either, unless forced.
    void PlayExultSound(bool forced);
    void PlayExultSoundBad();  // for the opponent

private:
    void Groan(std::string_view name, float volume);
    void Cheer(float volume);

    double lastExultTime_ = -1, lastGoalPostExultTime_ = -1;  // game time
    int prevExultRnd_ = -1;
    bool firstTimeForMusic_ = true;
};
