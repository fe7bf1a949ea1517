#pragma once
// Samples, mono or stereo, and what is done with them as a whole.
#include <cstddef>
#include <string>
#include <vector>

namespace sounds {

inline constexpr int kRate = 44100;  // samples a second, everywhere

inline size_t ToSamples(double seconds) {
    return seconds > 0 ? static_cast<size_t>(seconds * kRate + 0.5) : 0;
}

struct Wave {
    std::vector<float> left;   // or the only channel
    std::vector<float> right;  // empty in a mono wave

    Wave() = default;
    explicit Wave(size_t size) : left(size) {}

    size_t Size() const { return left.size(); }
    bool IsStereo() const { return !right.empty(); }
    void Resize(size_t size);
    void Widen();                                            // makes a mono wave a stereo one
    void Add(const Wave& other, size_t at, float gain = 1);  // what runs over the end is cut off
    float Peak() const;

    template <class Function>
    void EachChannel(Function function) {
        function(left);
        if (IsStereo()) function(right);
    }
};

// 16 bits a sample; false when the file can't be written.
bool WriteWav(const Wave& wave, const std::string& path);

}  // namespace sounds
