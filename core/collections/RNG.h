#pragma once
// Numbers that gather around a mean, as heights and scores do: at most three deviations away.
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
