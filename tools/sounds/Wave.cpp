#include "tools/sounds/Wave.h"

#include <algorithm>
#include <cmath>
#include <cstdint>
#include <fstream>

namespace sounds {

void Wave::Resize(size_t size) {
    EachChannel([size](std::vector<float>& samples) { samples.resize(size); });
}

void Wave::Widen() {
    if (!IsStereo()) right = left;
}

void Wave::Add(const Wave& other, size_t at, float gain) {
    if (other.IsStereo()) Widen();
    const size_t count = at < Size() ? std::min(other.Size(), Size() - at) : 0;
    for (size_t i = 0; i < count; ++i) left[at + i] += other.left[i] * gain;
    if (!IsStereo()) return;
    const std::vector<float>& from = other.IsStereo() ? other.right : other.left;
    for (size_t i = 0; i < count; ++i) right[at + i] += from[i] * gain;
}

float Wave::Peak() const {
    float peak = 0;
    for (float sample : left) peak = std::max(peak, std::abs(sample));
    for (float sample : right) peak = std::max(peak, std::abs(sample));
    return peak;
}

namespace {

void Append(std::string& bytes, uint32_t value, int count) {
    for (int i = 0; i < count; ++i) bytes.push_back(static_cast<char>(value >> (8 * i)));
}

int16_t ToInteger(float sample) {
    return static_cast<int16_t>(std::lrint(std::clamp(sample, -1.0f, 1.0f) * 32767.0f));
}

}  // namespace

bool WriteWav(const Wave& wave, const std::string& path) {
    const uint32_t channels = wave.IsStereo() ? 2 : 1;
    const uint32_t size = static_cast<uint32_t>(wave.Size()) * channels * 2;
    std::string bytes;
    bytes.reserve(size + 44);
    bytes += "RIFF";
    Append(bytes, size + 36, 4);
    bytes += "WAVEfmt ";
    Append(bytes, 16, 4);
    Append(bytes, 1, 2);  // PCM format
    Append(bytes, channels, 2);
    Append(bytes, kRate, 4);
    Append(bytes, kRate * channels * 2, 4);
    Append(bytes, channels * 2, 2);
    Append(bytes, 16, 2);
    bytes += "data";
    Append(bytes, size, 4);
    for (size_t i = 0; i < wave.Size(); ++i) {
        Append(bytes, static_cast<uint16_t>(ToInteger(wave.left[i])), 2);
        if (wave.IsStereo()) Append(bytes, static_cast<uint16_t>(ToInteger(wave.right[i])), 2);
    }
    std::ofstream file(path, std::ios::binary | std::ios::trunc);
    file.write(bytes.data(), static_cast<std::streamsize>(bytes.size()));
    file.close();
    return !file.fail();
}

}  // namespace sounds
