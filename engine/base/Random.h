#pragma once
// Random numbers, the same in every build. The order in which numbers are drawn is behaviour: draw only what is needed.
#include <cstdint>

#include "engine/base/Math.h"

namespace engine {

class Random {
public:
    explicit Random(uint64_t seed = 0) { Seed(seed); }
    void Seed(uint64_t seed);

    uint32_t Next();                    // 32 even bits
    int Range(int from, int below);     // `below` is excluded; the same bounds give the bound
    float Range(float from, float to);  // both ends are included
    float Value() { return Range(0.0f, 1.0f); }
    double NextDouble();  // 0 up to, but without, 1
    void Fill(uint8_t* bytes, int count);
    Vector3 OnUnitSphere();
    Vector3 InsideUnitSphere();
    Vector2 InsideUnitCircle();

    // The generator that everything without a seed of its own draws from.
    static Random& Shared();

private:
    uint64_t state_[2];
};

}  // namespace engine
