#pragma once
#include <algorithm>
#include <vector>

namespace engine {

// A smooth curve (Catmull-Rom) through all points: at 2.5 it is halfway between the third and the fourth.
template <class V>
V SmoothWay(const std::vector<V>& points, float place) {
    int last = static_cast<int>(points.size()) - 1;
    int from = std::clamp(static_cast<int>(place), 0, std::max(last - 1, 0));
    float t = place - static_cast<float>(from);
    auto point = [&](int i) { return points[static_cast<size_t>(std::clamp(i, 0, last))]; };
    V a = point(from - 1), b = point(from), c = point(from + 1), d = point(from + 2);
    return b + (c - a) * (0.5f * t) + (a * 2 - b * 5 + c * 4 - d) * (0.5f * t * t) +
           (b * 3 - a - c * 3 + d) * (0.5f * t * t * t);
}

}  // namespace engine
