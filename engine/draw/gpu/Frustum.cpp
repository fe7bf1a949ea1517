#include "engine/draw/gpu/Frustum.h"

namespace engine {

Frustum::Frustum(const Matrix4& m) {
    for (int i = 0; i < 6; ++i) {
        float sign = i % 2 ? -1.0f : 1.0f;
        int row = i / 2;
        planes_[i] = {m.At(3, 0) + sign * m.At(row, 0), m.At(3, 1) + sign * m.At(row, 1),
                      m.At(3, 2) + sign * m.At(row, 2), m.At(3, 3) + sign * m.At(row, 3)};
    }
}

bool Frustum::Touches(const Bounds& bounds) const {
    const Vector3 &c = bounds.center, &e = bounds.extents;
    for (const Vector4& p : planes_) {
        float reach = std::abs(p.x) * e.x + std::abs(p.y) * e.y + std::abs(p.z) * e.z;
        if (p.x * c.x + p.y * c.y + p.z * c.z + p.w + reach < 0) return false;
    }
    return true;
}

}  // namespace engine
