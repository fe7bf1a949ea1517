#pragma once
// A sound by name. Sounds are made by the build from content/sounds and live until the program ends.
#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

class FieldSource;
template <class T>
struct FieldTraits;

class Sound {
public:
    // nullptr when there is no sound of that name; the log says so once.
    static const Sound* Get(std::string_view name);

    Sound(std::string_view name, std::vector<int16_t> samples, int channels = 1, int rate = 44100);

    const std::string& Name() const { return name_; }
    float Length() const { return length_; }  // in seconds
    int Channels() const { return channels_; }
    int Rate() const { return rate_; }
    std::vector<int16_t> Samples() const;  // read from the file each time

private:
    Sound() = default;
    bool ReadHeader(const std::string& path);

    std::string name_, path_;
    std::vector<int16_t> samples_;  // of a sound without a file
    int channels_ = 1, rate_ = 44100;
    int64_t begin_ = 0, size_ = 0;  // of the samples in the file, in bytes
    float length_ = 0;
};

// Fields of the type `const Sound*` are set by name.
template <>
struct FieldTraits<const Sound*> {
    static bool Parse(const FieldSource& source, const Sound*& sound);
    static std::string Text(const Sound* const& sound) { return sound ? sound->Name() : ""; }
};

}  // namespace engine
