#pragma once
// Plays sounds on the device. Without one, the calls do nothing.
#include <vector>

namespace engine {

class Sound;

// How a sound is to be heard from now on.
struct Voice {
    const Sound* sound = nullptr;
    float volume = 1, pan = 0, pitch = 1;
    bool loop = false;
    double offset = 0;
    bool jumped = false;  // it starts, or goes on, at `offset`
};

// For AudioSource and Audio only. `id` is 0 for a voice that isn't heard.
class Mixer {
public:
    static constexpr int kRate = 44100;  // samples a second, when playing into memory

    static void Open();  // returns at once; TakeNextDevice() takes the device when it has been found
    static bool OpenForListening();
    static void Close();  // takes a second at most
    static bool HasLostDevice();
    static void FindNextDevice();  // in place of the lost one
    static bool TakeNextDevice();  // true when one was found and is now used
    static void SetPaused(bool paused);
    static std::vector<float> Listen(double seconds);

    static void NextFrame();  // before the frame's calls of these:
    static void Play(unsigned& id, const Voice& voice);
    static void Silence(unsigned& id);  // fades out in some milliseconds, as a sudden end would click
    static void RingOut(unsigned& id);  // the device is a little late: lets it play the end of the sound
};

}  // namespace engine
