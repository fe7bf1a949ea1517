#pragma once
// A direction and its length in one step.
#include "core/math/VoskMath.h"

namespace Vosk::Math {

class Vector3Extensions {
public:
    // Returns the length. If it is too small, returns 0 and sets `v` to zero. `v` may be `self`.
    static float NormalizeRetMag(const engine::Vector3& self, engine::Vector3& v) {
        float length = self.Length();
        v = self.Normalized();
        return v == engine::Vector3::Zero() ? 0 : length;
    }
};

}  // namespace Vosk::Math
