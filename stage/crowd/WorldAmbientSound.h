#pragma once
// Plays the sound source on its object only while the match camera is near enough to hear it.
#include "engine/scene/Component.h"

namespace engine {
class AudioSource;
}

class WorldAmbientSound : public engine::Component {
public:
    void OnStart() override;
    void OnFrame() override;

private:
    engine::Ref<engine::AudioSource> myAudioSource_;
    engine::Ref<engine::SceneObject> myListener_;
    float maxDistance_ = 0;
    double nextUpdateTime_ = -1;  // time of the master clock
};
