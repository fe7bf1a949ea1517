#include "stage/render/StadiumOutline.h"

#include <algorithm>
#include <cmath>

using engine::Vector3;

StadiumOutline::Post StadiumOutline::Stretch::At(float share) const {
    if (!isCorner) return {start + onwards * (straight * share), outwards};
    const Vector3 way = outwards * std::cos(share * engine::kPi / 2) + onwards * std::sin(share * engine::kPi / 2);
    return {start + (way - outwards) * radius, way};
}

float StadiumOutline::Stretch::Length(float out) const {
    return isCorner ? (radius + out) * engine::kPi / 2 : straight;
}

int StadiumOutline::Stretch::Tiles(float tile, float out) const {
    return std::max(1, engine::RoundToInt(Length(out) / tile));
}

std::array<StadiumOutline::Stretch, 8> StadiumOutline::Stretches(engine::Vector2 size, float corner) {
    const Vector3 ways[] = {{0, 0, -1}, {-1, 0, 0}, {0, 0, 1}, {1, 0, 0}};
    std::array<Stretch, 8> all;
    for (size_t side = 0; side < 4; ++side) {
        const Vector3 out = ways[side], on = ways[(side + 1) % 4], middle = out * (side % 2 ? size.x : size.y);
        const float half = (side % 2 ? size.y : size.x) - corner;
        all[2 * side] = {middle - on * half, out, on, 2 * half, 0, false};
        all[2 * side + 1] = {middle + on * half, out, on, 0, corner, true};
    }
    return all;
}
