#pragma once
// How far each pixel lies from a letter's edge.
#include <cstdint>
#include <vector>

#include "engine/base/Math.h"

namespace engine {

// An edge of a closed outline. Edges run around the letter in one direction, and around its holes in the other.
struct Edge {
    Vector2 from, to;  // pixels, y upwards
};

// One byte a pixel, top row first. 128 is the edge, more is inside; 0 and 255 are reached `reach` pixels from the edge.
std::vector<uint8_t> DistanceField(const std::vector<Edge>& edges, Vector2 lowerLeft, int width, int height, int reach);

}  // namespace engine
