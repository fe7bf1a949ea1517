#pragma once
// What a driven run would sound like: everything plays into memory, on the run's own clock.
#include <string>
#include <vector>

namespace engine {

class Recording {
public:
    void Listen(double seconds);               // after each frame, once Audio is open for listening
    bool Save(const std::string& path) const;  // as a .wav of 16 bits, in stereo

private:
    std::vector<float> samples_;
};

}  // namespace engine
