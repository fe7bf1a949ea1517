#pragma once
// What shapes are made of. A solid knows roughly how far a point is from its surface; inside that is below 0.
#include <functional>

#include "tools/figures/Line.h"
#include "tools/figures/Surface.h"

namespace figures {

struct Solid {
    std::function<float(const Vector3&)> distance;
    Vector3 middle;  // of a ball that holds it
    float radius = 1000;
    std::function<Surface()> strands;  // limbs and locks as tubes of their own; none for other solids
};

std::vector<Solid> ReadSolids(const Line& line);  // none when it names none

// The smaller one, with the corner between both filled over `blend`.
inline float SmoothMin(float a, float b, float blend) {
    float near = blend - std::abs(a - b);
    return std::min(a, b) - (near > 0 ? near * near / (4 * blend) : 0);
}
inline float SmoothMax(float a, float b, float blend) {
    return -SmoothMin(-a, -b, blend);
}

}  // namespace figures
