#include "engine/audio/Audio.h"

#include "engine/audio/AudioSource.h"
#include "engine/audio/Mixer.h"
#include "engine/scene/World.h"

namespace engine {

static bool paused = false;

// The device may be lost when headphones are unplugged. The sounds run on, and are heard on the next device.
static const AtPhase replaceLostDevice(Phase::End, -1, [] {
    if (Mixer::HasLostDevice()) {
        AudioSource::SilenceAll();
        Mixer::FindNextDevice();
    }
    if (Mixer::TakeNextDevice()) Mixer::SetPaused(paused);
});

void Audio::Open() {
    Close();
    Mixer::Open();
}
bool Audio::OpenForListening() {
    Close();
    if (!Mixer::OpenForListening()) return false;
    Mixer::SetPaused(paused);
    return true;
}
std::vector<float> Audio::Listen(double seconds) {
    return Mixer::Listen(seconds);
}

void Audio::Close() {
    AudioSource::SilenceAll();
    Mixer::Close();
}

bool Audio::IsPaused() {
    return paused;
}
void Audio::SetPaused(bool newPaused) {
    paused = newPaused;
    Mixer::SetPaused(paused);
}

}  // namespace engine
