#pragma once
// A direction and its length in one step.
#include "core/math/VoskMath.h"

namespace Vosk::Math {

class Vector3Extensions {
public:
    // Gives the length; 0, and the zero vector, when there is none. `v` may be the vector itself.
    static float NormalizeRetMag(const engine::Vector3& self, engine::Vector3& v) {
        float length = self.Length();
        v = self.Normalized();
        return v == engine::Vector3::Zero() ? 0 : length;
    }
};

}  // namespace Vosk::Math
