#pragma once
// Boxes: their corners, and whether one contains or meets another.
#include <array>

#include "core/math/VoskMath.h"

namespace Vosk::Math {

class BoundsExtensions {
public:
    // The corners around the near face, then those around the far one.
    static std::array<engine::Vector3, 8> GetVertices(const engine::Bounds& box) {
        constexpr engine::Vector3 signs[] = {{-1, -1, -1}, {1, -1, -1}, {1, 1, -1}, {-1, 1, -1},
                                             {-1, -1, 1},  {1, -1, 1},  {1, 1, 1},  {-1, 1, 1}};
        std::array<engine::Vector3, 8> vertices;
        for (int i = 0; i < 8; ++i) vertices[i] = box.center + box.extents * signs[i];
        return vertices;
    }

    // The smallest axis-aligned box around the transformed box.
    static engine::Bounds Transform(const engine::Bounds& box, const engine::Matrix4& matrix) {
        std::array<engine::Vector3, 8> vertices = GetVertices(box);
        engine::Bounds result{matrix.Point(vertices[0]), {}};
        for (const engine::Vector3& vertex : vertices) result.Include(matrix.Point(vertex));
        return result;
    }

    // A box doesn't contain itself: the other one has to begin further inside.
    static bool Contains(const engine::Bounds& self, const engine::Bounds& other) {
        return VoskMath::LessAll(self.Min(), other.Min()) && VoskMath::GreaterEqualAll(self.Max(), other.Max());
    }
    static bool Intersect(const engine::Bounds& self, const engine::Bounds& other) { return self.Intersects(other); }
};

}  // namespace Vosk::Math
