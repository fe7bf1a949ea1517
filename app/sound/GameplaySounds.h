#pragma once
// What a match sounds like apart from the ball: whistles, the crowd's murmur, and now and then a song from the stands.
#include <vector>

#include "engine/audio/AudioSource.h"

class GameplaySounds : public engine::Component {
public:
    // Set by the scene.
    const engine::Sound* supportersSound = nullptr;
    std::vector<const engine::Sound*> randomCrowdSounds;
    float minRandomTime = 6, maxRandomTime = 9.5f;  // seconds between two songs

    void PlayWistle();
    void PlayTripleWistle();  // the end
    void PlayAmbientSound();
    void StopAmbientSound();
    void StartRandomSounds();
    void StopRandomSounds();

    void OnCreate() override;
    void OnFrame() override;

private:
    void StartSong(double now);
    void FadeTo(float volume, float seconds);

    engine::AudioSource* songs_ = nullptr;
    size_t lastRandomSoundIndex_ = 0;
    double nextRandomTimer_ = -1, songEnd_ = -1;  // game time; below 0: none
    float volume_ = 0, fadeSpeed_ = 0;            // where the volume goes to, and how fast
};
