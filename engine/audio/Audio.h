#pragma once
// What all sounds share. Without a device they run on unheard.
#include <vector>

namespace engine {

class Audio {
public:
    static void Open();  // the machine's loudspeakers; silence until there are any
    static void Close();

    static bool IsPaused();
    static void SetPaused(bool paused);  // all sounds at once, for an application in the background

    // Plays into memory instead, for tests that listen: what is heard in so many seconds, left and right in turn.
    static bool OpenForListening();
    static std::vector<float> Listen(double seconds);
};

}  // namespace engine
