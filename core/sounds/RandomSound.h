#pragma once
#include <vector>

#include "engine/audio/AudioSource.h"

// Plays one of its sounds, picked at random, from where its object is.
class RandomSound : public engine::Component {
public:
    std::vector<const engine::Sound*> soundClips;
    bool playOnAwake = true;
    float volume = 15;  // above 1 counts as 1
    float minDistance = 5;
    float maxDistance = 25;

    void OnCreate() override;

private:
    engine::Ref<engine::AudioSource> soundSource_;
};
