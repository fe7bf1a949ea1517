#pragma once
#include "core/math/VoskMath.h"

namespace Vosk::Math {

class Vector3Extensions {
public:
    static float NormalizeRetMag(const engine::Vector3& self,
                                 engine::Vector3& v) {  // gives the length; 0 when there is none
        v = self.Normalized();
        return self.SqrLength() < VoskMath::SqrEpsilon ? 0 : self.Length();
    }
};

}  // namespace Vosk::Math
