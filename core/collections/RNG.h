#pragma once
// Random numbers with about a normal distribution, at most three standard deviations from the mean.
#include <cstdint>

namespace Vosk::Core {

class RNG {
public:
    static uint64_t GetSeed() { return seed_; }
    static void SetSeed(uint64_t seed);
    static double snd();  // mean 0, deviation 1
    static int GetInt(int mean, int stdev);
    static float GetFloat(float mean, float stdev);

private:
    static uint64_t seed_;
};

}  // namespace Vosk::Core
