#include "engine/audio/Audio.h"

#include "engine/audio/AudioSource.h"
#include "engine/audio/Mixer.h"
#include "engine/base/Log.h"
#include "engine/base/Math.h"
#include "engine/scene/Time.h"
#include "engine/scene/World.h"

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

// Headphones that are taken away may take the device along. The sounds run on, and are heard from the next one.
static const AtPhase replaceLostDevice(Phase::End, -1, [] {
    static bool isLost = false;
    static double nextTry = 0;
    isLost |= Mixer::HasLostDevice();
    if (!isLost || Time::SinceStartup() < nextTry) return;
    nextTry = Time::SinceStartup() + 2;
    isLost = !OpenMixer(false);
});

static bool Told(bool isOpen) {
    if (!isOpen) Log::Warning("There is no device for sound.");
    return isOpen;
}
bool Audio::Open() {
    return Told(OpenMixer(false));
}
bool Audio::OpenForListening() {
    return Told(OpenMixer(true));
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
