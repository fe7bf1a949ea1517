#include "engine/audio/Sound.h"

#include <cstring>
#include <fstream>
#include <map>
#include <memory>

#include "engine/base/Installation.h"
#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "engine/scene/Type.h"

namespace engine {

namespace {

using Sounds = std::map<std::string, std::unique_ptr<Sound>, std::less<>>;  // nullptr: looked for and not found
Sounds& All() {
    static Sounds sounds;
    return sounds;
}

}  // namespace

const Sound* Sound::Get(std::string_view name) {
    if (name.empty()) return nullptr;
    auto found = All().find(name);
    if (found == All().end()) {
        std::unique_ptr<Sound> sound(new Sound);
        sound->name_ = name;
        if (!sound->ReadHeader(Str(Installation::MadeContent(), "/sounds/", name, ".wav"))) {
            Log::Error(Str("there is no sound '", name, "'"));
            sound.reset();
        }
        found = All().emplace(name, std::move(sound)).first;
    }
    return found->second.get();
}

Sound::Sound(std::string_view name, std::vector<int16_t> samples, int channels, int rate)
    : name_(name),
      samples_(std::move(samples)),
      channels_(channels),
      rate_(rate),
      length_(static_cast<float>(samples_.size()) / static_cast<float>(channels * rate)) {}

// The build writes plain 16-bit samples after a header of 44 bytes.
bool Sound::ReadHeader(const std::string& path) {
    char header[44];
    std::ifstream file(path, std::ios::binary);
    if (!file.read(header, sizeof header) || std::memcmp(header + 8, "WAVEfmt ", 8) != 0) return false;
    const auto number = [&header](int at, int bytes) {
        int value = 0;
        for (int i = 0; i < bytes; ++i) value |= static_cast<unsigned char>(header[at + i]) << (8 * i);
        return value;
    };
    path_ = path;
    channels_ = number(22, 2);
    rate_ = number(24, 4);
    begin_ = sizeof header;
    size_ = number(40, 4);
    if ((channels_ != 1 && channels_ != 2) || rate_ <= 0 || number(34, 2) != 16 || size_ < 0) return false;
    length_ = static_cast<float>(static_cast<double>(size_) / (2.0 * channels_ * rate_));
    return true;
}

std::vector<int16_t> Sound::Samples() const {
    if (path_.empty()) return samples_;
    std::vector<int16_t> samples(static_cast<size_t>(size_ / 2));
    std::ifstream file(path_, std::ios::binary);
    file.seekg(begin_);
    file.read(reinterpret_cast<char*>(samples.data()), size_);
    if (file.gcount() != size_) Log::Error(Str("The sound '", name_, "' is cut short: ", path_));
    return samples;
}

bool FieldTraits<const Sound*>::Parse(const FieldSource& source, const Sound*& sound) {
    sound = Sound::Get(source.Text());
    return sound || source.Text().empty() || source.Fail(Str("there is no sound '", source.Text(), "'"));
}

}  // namespace engine
