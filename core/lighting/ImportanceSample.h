#pragma once
// Directions for integrating over a hemisphere.
#include "engine/base/Math.h"

namespace Vosk::IBL {

class ImportanceSample {
public:
    // Points that fill the unit square evenly. The first is (0, 0): `do Use(sample); while (sample.Next());`
    class HammersleySample {
    public:
        explicit HammersleySample(int samplesCount) { Reset(samplesCount); }

        void Reset(int samplesCount);
        bool Next();                               // false when `samplesCount` have been used
        engine::Vector3 HemisphereSample() const;  // around +y

        float x = 0, y = 0;

    private:
        int index_ = 0, count_ = 1;
    };

    // A half vector around n, with the GGX distribution for this roughness.
    static engine::Vector3 Next(const HammersleySample& sample, float roughness, const engine::Vector3& n);
};

}  // namespace Vosk::IBL
