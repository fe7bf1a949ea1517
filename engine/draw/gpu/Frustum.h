#pragma once
// The part of space that a camera sees.
#include "engine/base/Math.h"

namespace engine {

class Frustum {
public:
    explicit Frustum(const Matrix4& viewProjection);
    bool Touches(const Bounds& bounds) const;  // may say yes to a box just outside of an edge

private:
    Vector4 planes_[6];  // what lies behind one of them is outside
};

}  // namespace engine
