#pragma once
// Quaternions as four plain numbers.
#include "core/math/VoskMath.h"

namespace Vosk::Math {

class QuaternionExtensions {
    using Quaternion = engine::Quaternion;

public:
    // Returns the length. If it is too small, returns 0 and sets `q0` to the identity. `q0` may be `self`.
    static float Normalize(const Quaternion& self, Quaternion& q0) {
        float length = std::sqrt(Dot(self, self));
        if (length * length < VoskMath::SqrEpsilon) return q0 = {}, 0;
        ScaleBy(self, 1 / length, q0);
        return length;
    }
    static void ScaleBy(const Quaternion& self, float value, Quaternion& q0) {
        q0 = {self.x * value, self.y * value, self.z * value, self.w * value};
    }
    static void Add(const Quaternion& self, const Quaternion& q0, Quaternion& q1) {
        q1 = {self.x + q0.x, self.y + q0.y, self.z + q0.z, self.w + q0.w};
    }
    static void Sub(const Quaternion& self, const Quaternion& q0, Quaternion& q1) {
        q1 = {self.x - q0.x, self.y - q0.y, self.z - q0.z, self.w - q0.w};
    }
};

}  // namespace Vosk::Math
