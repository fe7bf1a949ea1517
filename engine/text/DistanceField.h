#pragma once
// How far each pixel lies from a letter's edge.
#include <cstdint>
#include <vector>

#include "engine/base/Math.h"

namespace engine {

// A closed outline of straight edges, which run round the letter one way and round its holes the other.
struct Edge {
    Vector2 from, to;  // pixels, y upwards
};

// One byte a pixel, the upper row first: 128 on the edge, more inside, the ends of the range `reach` pixels away from
// it.
std::vector<uint8_t> DistanceField(const std::vector<Edge>& edges, Vector2 lowerLeft, int width, int height, int reach);

}  // namespace engine
