#pragma once
// Records the sound of a driven run: everything plays into memory, on the run's own clock.
#include <string>
#include <vector>

namespace engine {

class Recording {
public:
    void Listen(double seconds);               // call it after each frame, once Audio::OpenForListening() has succeeded
    bool Save(const std::string& path) const;  // as a .wav of 16 bits, in stereo

private:
    std::vector<float> samples_;
};

}  // namespace engine
