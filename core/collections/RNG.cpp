#include "core/collections/RNG.h"

#include "engine/base/Math.h"
#include "engine/scene/Time.h"

namespace Vosk::Core {

// A seed of 0 would give nothing but 0.
static uint64_t Usable(uint64_t seed) {
    return seed ? seed : 1;
}

uint64_t RNG::seed_ = Usable(static_cast<uint64_t>(engine::Time::TickCount()));

void RNG::SetSeed(uint64_t seed) {
    seed_ = Usable(seed);
}

double RNG::snd() {
    double sum = 0;
    for (int i = 0; i < 3; ++i) {
        uint64_t before = seed_;
        seed_ ^= seed_ << 13;
        seed_ ^= seed_ >> 17;
        seed_ ^= seed_ << 5;
        sum += static_cast<double>(static_cast<int64_t>(before + seed_)) / 9223372036854775808.0;
    }
    return sum;
}

int RNG::GetInt(int mean, int stdev) {
    return mean + engine::RoundToInt(static_cast<float>(stdev) * static_cast<float>(snd()));
}

float RNG::GetFloat(float mean, float stdev) {
    return static_cast<float>(snd()) * stdev + mean;
}

}  // namespace Vosk::Core
