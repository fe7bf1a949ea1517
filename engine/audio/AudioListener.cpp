#include "engine/audio/AudioListener.h"

#include "engine/scene/Type.h"

namespace engine {

DESCRIBE(AudioListener) {}

static std::vector<const AudioListener*> listeners;

const AudioListener* AudioListener::Current() {
    return listeners.empty() ? nullptr : listeners.back();
}
void AudioListener::OnEnable() {
    listeners.push_back(this);
}
void AudioListener::OnDisable() {
    std::erase(listeners, this);
}

}  // namespace engine
