#include "engine/audio/Audio.h"

#include "engine/audio/AudioSource.h"
#include "engine/audio/Mixer.h"
#include "engine/base/Math.h"

namespace engine {

static float volume = 1;
static bool paused = false;

static bool OpenMixer(bool intoMemory) {
    Audio::Close();
    if (!Mixer::Open(intoMemory)) return false;
    Mixer::SetVolume(volume);
    Mixer::SetPaused(paused);
    return true;
}

bool Audio::Open() {
    return OpenMixer(false);
}
bool Audio::OpenForListening() {
    return OpenMixer(true);
}
std::vector<float> Audio::Listen(double seconds) {
    return Mixer::Listen(seconds);
}

void Audio::Close() {
    AudioSource::SilenceAll();
    Mixer::Close();
}

float Audio::Volume() {
    return volume;
}
void Audio::SetVolume(float newVolume) {
    volume = Clamp01(newVolume);
    Mixer::SetVolume(volume);
}

bool Audio::IsPaused() {
    return paused;
}
void Audio::SetPaused(bool newPaused) {
    paused = newPaused;
    Mixer::SetPaused(paused);
}

}  // namespace engine
