#pragma once
// What reaches the device. Without one nothing happens here.
#include <vector>

namespace engine {

class Sound;

// How a sound is to be heard from now on.
struct Voice {
    const Sound* sound = nullptr;
    float volume = 1, pan = 0, pitch = 1;
    bool loop = false;
    double offset = 0;
    bool jumped = false;  // it begins, or goes on, at the offset
};

// For AudioSource and Audio only. `id` is 0 for a voice that isn't heard.
class Mixer {
public:
    static constexpr int kRate = 44100;  // of what is played into memory

    static void Open();  // returns at once: the frames take the device when it has been found
    static bool OpenForListening();
    static void Close();  // within a second
    static bool HasLostDevice();
    static void FindNextDevice();  // in place of the lost one
    static bool TakeNextDevice();  // when it has been found
    static void SetPaused(bool paused);
    static std::vector<float> Listen(double seconds);

    static void NextFrame();  // before the frame's calls of these:
    static void Play(unsigned& id, const Voice& voice);
    static void Silence(unsigned& id);  // within some milliseconds: a wave that is cut off clicks
    static void RingOut(unsigned& id);  // the device is a little late: it plays the end, and then the voice is free
};

}  // namespace engine
