#include "engine/base/Random.h"

namespace engine {

void Random::Seed(uint64_t seed) {
    for (uint64_t& part : state_) {  // so that similar seeds give unrelated numbers
        seed += 0x9E3779B97F4A7C15ull;
        uint64_t z = seed;
        z = (z ^ (z >> 30)) * 0xBF58476D1CE4E5B9ull;
        z = (z ^ (z >> 27)) * 0x94D049BB133111EBull;
        part = z ^ (z >> 31);
    }
}

uint32_t Random::Next() {  // xoroshiro128+, the upper half
    uint64_t a = state_[0], b = state_[1], sum = a + b;
    b ^= a;
    state_[0] = ((a << 24) | (a >> 40)) ^ b ^ (b << 16);
    state_[1] = (b << 37) | (b >> 27);
    return static_cast<uint32_t>(sum >> 32);
}

int Random::Range(int from, int below) {
    if (from == below) return from;
    if (below < from) {  // `below` is excluded here, too
        uint64_t span = static_cast<uint64_t>(static_cast<int64_t>(from) - below);
        return static_cast<int>(from - static_cast<int64_t>(Next() * span >> 32));
    }
    uint64_t span = static_cast<uint64_t>(static_cast<int64_t>(below) - from);
    return static_cast<int>(from + static_cast<int64_t>(Next() * span >> 32));
}

float Random::Range(float from, float to) {
    float t = static_cast<float>(Next() >> 8) / 16777215.0f;
    return from + (to - from) * t;
}

double Random::NextDouble() {
    uint64_t high = Next() >> 5, low = Next() >> 6;
    return static_cast<double>(high * 67108864 + low) / 9007199254740992.0;
}

void Random::Fill(uint8_t* bytes, int count) {
    for (int i = 0; i < count; ++i) bytes[i] = static_cast<uint8_t>(Next() >> 24);
}

Vector3 Random::InsideUnitSphere() {
    for (;;) {
        float x = Range(-1.0f, 1.0f), y = Range(-1.0f, 1.0f), z = Range(-1.0f, 1.0f);
        if (Vector3 v{x, y, z}; v.SqrLength() <= 1) return v;
    }
}

Vector3 Random::OnUnitSphere() {
    for (;;)
        if (Vector3 v = InsideUnitSphere().Normalized(); v != Vector3::Zero()) return v;
}

Vector2 Random::InsideUnitCircle() {
    for (;;) {
        float x = Range(-1.0f, 1.0f), y = Range(-1.0f, 1.0f);
        if (Vector2 v{x, y}; v.SqrLength() <= 1) return v;
    }
}

Random& Random::Shared() {
    static Random shared(1);
    return shared;
}

}  // namespace engine
