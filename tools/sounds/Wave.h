#pragma once
// Samples, mono or stereo, and operations on all of them.
#include <cstddef>
#include <string>
#include <vector>

namespace sounds {

inline constexpr int kRate = 44100;  // samples per second, for all sounds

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
    void Widen();                                            // turns mono into stereo
    void Add(const Wave& other, size_t at, float gain = 1);  // cuts off what is after the end
    float Peak() const;

    template <class Function>
    void EachChannel(Function function) {
        function(left);
        if (IsStereo()) function(right);
    }
};

// Writes 16 bits per sample. False if the file can't be written.
bool WriteWav(const Wave& wave, const std::string& path);

}  // namespace sounds
