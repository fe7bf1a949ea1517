#include "engine/audio/Audio.h"

#include "engine/audio/AudioSource.h"
#include "engine/audio/Mixer.h"
#include "engine/base/Math.h"
#include "engine/scene/World.h"

namespace engine {

static float volume = 1;
static bool paused = false;

static void SetUpDevice() {
    Mixer::SetVolume(volume);
    Mixer::SetPaused(paused);
}

static bool OpenMixer(bool intoMemory) {
    Audio::Close();
    if (!Mixer::Open(intoMemory)) return false;
    SetUpDevice();
    return true;
}

// Headphones that are taken away may take the device along. The sounds run on, and are heard from the next one.
static const AtPhase replaceLostDevice(Phase::End, -1, [] {
    if (Mixer::HasLostDevice()) {
        Audio::Close();
        Mixer::FindNextDevice();
    }
    if (Mixer::TakeNextDevice()) SetUpDevice();
});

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
