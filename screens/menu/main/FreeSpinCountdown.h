#pragma once
// Keeps a label on the time until the next free spin, and marks the spin as ready when that time is over.
#include <string>

namespace engine {
class Text;
}

class FreeSpinCountdown {
public:
    static std::string BuildFreeSpinCountdownText(float remainingSeconds);

    void Update(engine::Text& label);  // for each frame; writes twice a second, and at once for a new time
    void Reset() { lastUpdate_ = -1; }

private:
    double lastUpdate_ = -1;          // real time
    float syncedSecsUntilNext_ = -1;  // what the server said last
};
