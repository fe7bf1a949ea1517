#pragma once
// The elements of shapes. A solid returns a point's approximate distance from its surface, which is negative inside.
#include <functional>

#include "tools/figures/Line.h"
#include "tools/figures/Surface.h"

namespace figures {

struct Solid {
    std::function<float(const Vector3&)> distance;
    Vector3 middle;  // of its bounding sphere
    float radius = 1000;
    std::function<Surface()> strands;  // single tubes for limbs and locks; empty for other solids
};

std::vector<Solid> ReadSolids(const Line& line);  // empty if the line names no solid

// The smaller number, with a smooth transition where they differ by less than `blend`.
inline float SmoothMin(float a, float b, float blend) {
    float near = blend - std::abs(a - b);
    return std::min(a, b) - (near > 0 ? near * near / (4 * blend) : 0);
}
inline float SmoothMax(float a, float b, float blend) {
    return -SmoothMin(-a, -b, blend);
}

}  // namespace figures
