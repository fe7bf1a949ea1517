#pragma once
// The output device for all sounds. Without one, sounds still run and end, but aren't heard.
#include <vector>

namespace engine {

class Audio {
public:
    static void Open();  // the machine's loudspeakers; silence until a device is found
    static void Close();

    static bool IsPaused();
    static void SetPaused(bool paused);  // all sounds at once, for an application in the background

    // Plays into memory instead, for tests. Listen() returns the samples of the next `seconds`, left and right in turn.
    static bool OpenForListening();
    static std::vector<float> Listen(double seconds);
};

}  // namespace engine
