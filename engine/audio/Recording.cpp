#include "engine/audio/Recording.h"

#include <algorithm>
#include <fstream>

#include "engine/audio/Audio.h"
#include "engine/audio/Mixer.h"
#include "engine/base/Math.h"

namespace engine {

void Recording::Listen(double seconds) {
    const std::vector<float> heard = Audio::Listen(seconds);
    samples_.insert(samples_.end(), heard.begin(), heard.end());
}

bool Recording::Save(const std::string& path) const {
    std::ofstream file(path, std::ios::binary);
    const auto number = [&file](int value, int bytes) {
        for (int i = 0; i < bytes; ++i) file.put(static_cast<char>(value >> (8 * i)));
    };
    const int size = static_cast<int>(samples_.size()) * 2;
    file << "RIFF";
    number(size + 36, 4);
    file << "WAVEfmt ";
    number(16, 4);
    number(1, 2);  // uncompressed
    number(2, 2);  // channels
    number(Mixer::kRate, 4);
    number(Mixer::kRate * 4, 4);  // bytes a second,
    number(4, 2);                 // and bytes for left and right together
    number(16, 2);
    file << "data";
    number(size, 4);
    for (float sample : samples_) number(RoundToInt(std::clamp(sample, -1.0f, 1.0f) * 32767), 2);
    return file.flush().good();
}

}  // namespace engine
