#pragma once
// Random numbers, the same in every build. Code that draws a number changes all later ones: draw only what is needed.
#include <cstdint>

#include "engine/base/Math.h"

namespace engine {

class Random {
public:
    explicit Random(uint64_t seed = 0) { Seed(seed); }
    void Seed(uint64_t seed);

    uint32_t Next();                    // 32 uniformly random bits
    int Range(int from, int below);     // `below` is excluded; if both are the same, returns `from`
    float Range(float from, float to);  // both ends are included
    float Value() { return Range(0.0f, 1.0f); }
    double NextDouble();  // from 0 to below 1
    void Fill(uint8_t* bytes, int count);
    Vector3 OnUnitSphere();
    Vector3 InsideUnitSphere();
    Vector2 InsideUnitCircle();

    // The generator for everything that has no seed of its own.
    static Random& Shared();

private:
    uint64_t state_[2];
};

}  // namespace engine
