#include "engine/text/DistanceField.h"

#include <algorithm>

namespace engine {

static float Cross(Vector2 a, Vector2 b) {
    return a.x * b.y - a.y * b.x;
}

static bool IsInside(const std::vector<Edge>& edges, Vector2 point) {
    int turns = 0;
    for (const Edge& edge : edges) {
        if ((edge.from.y <= point.y) == (edge.to.y <= point.y)) continue;
        const float side = Cross(edge.to - edge.from, point - edge.from);
        if (edge.to.y > edge.from.y && side > 0) ++turns;
        if (edge.to.y < edge.from.y && side < 0) --turns;
    }
    return turns != 0;
}

// Leaves out the parts of edges that lie inside the letter. Some letters are made of overlapping shapes, and where an
// outline was thickened, the sides of sharp notches cross each other.
static std::vector<Edge> OuterParts(const std::vector<Edge>& edges) {
    std::vector<Edge> outer;
    std::vector<float> ends;  // where the parts of an edge end, as shares of its length
    for (const Edge& edge : edges) {
        const Vector2 along = edge.to - edge.from;
        ends = {1};
        for (const Edge& other : edges) {
            const Vector2 across = other.to - other.from, gap = other.from - edge.from;
            const float area = Cross(along, across), end = Cross(gap, across) / area, there = Cross(gap, along) / area;
            if (end > 0 && end < 1 && there > -0.1f && there < 1.1f) ends.push_back(end);  // also where they only touch
        }
        std::sort(ends.begin(), ends.end());
        const Vector2 aside = Vector2(-along.y, along.x).Normalized() * 0.02f;  // outlines are exact to 1/64 pixel
        float start = 0;
        for (float end : ends) {
            const Vector2 middle = edge.from + along * ((start + end) / 2);
            if (!IsInside(edges, middle + aside) || !IsInside(edges, middle - aside))
                outer.push_back({edge.from + along * start, edge.from + along * end});
            start = end;
        }
    }
    return outer;
}

std::vector<uint8_t> DistanceField(const std::vector<Edge>& edges, Vector2 lowerLeft, int width, int height,
                                   int reach) {
    auto center = [&](int column, int row) {
        return Vector2(lowerLeft.x + column + 0.5f, lowerLeft.y + (height - 1 - row) + 0.5f);
    };
    std::vector<float> sqrDistances(static_cast<size_t>(width) * height, static_cast<float>(reach * reach));
    struct Crossing {
        float x;
        int turn;
    };
    std::vector<std::vector<Crossing>> crossings(height);

    for (const Edge& edge : edges) {
        const Vector2 along = edge.to - edge.from;
        for (int row = 0; row < height; ++row) {
            const float y = center(0, row).y;
            if ((edge.from.y <= y) != (edge.to.y <= y))
                crossings[row].push_back({edge.from.x + along.x * (y - edge.from.y) / along.y, along.y > 0 ? 1 : -1});
        }
    }
    for (const Edge& edge : OuterParts(edges)) {
        auto [left, right] = std::minmax({edge.from.x - lowerLeft.x, edge.to.x - lowerLeft.x});
        auto [bottom, top] = std::minmax({edge.from.y - lowerLeft.y, edge.to.y - lowerLeft.y});
        int firstColumn = std::max(0, FloorToInt(left) - reach), endColumn = std::min(width, CeilToInt(right) + reach);
        int firstRow = std::max(0, height - CeilToInt(top) - reach),
            endRow = std::min(height, height - FloorToInt(bottom) + reach);
        Vector2 along = edge.to - edge.from;
        const Vector2 share = along / std::max(along.SqrLength(), 1e-9f);
        for (int row = firstRow; row < endRow; ++row) {
            float* distances = &sqrDistances[static_cast<size_t>(row) * width];
            for (int column = firstColumn; column < endColumn; ++column) {
                const Vector2 offset = center(column, row) - edge.from;
                const Vector2 gap = offset - along * std::clamp(Dot(offset, share), 0.0f, 1.0f);
                distances[column] = std::min(distances[column], gap.SqrLength());
            }
        }
    }

    std::vector<uint8_t> field(sqrDistances.size());
    for (int row = 0; row < height; ++row) {
        auto& row_ = crossings[row];
        std::sort(row_.begin(), row_.end(), [](const Crossing& a, const Crossing& b) { return a.x < b.x; });
        auto next = row_.begin();
        int turns = 0;
        for (int column = 0; column < width; ++column) {
            for (; next != row_.end() && next->x <= center(column, row).x; ++next) turns += next->turn;
            size_t at = static_cast<size_t>(row) * width + column;
            float distance = std::sqrt(sqrDistances[at]) / reach * 128;
            field[at] = static_cast<uint8_t>(std::clamp(RoundToInt(128 + (turns != 0 ? distance : -distance)), 0, 255));
        }
    }
    return field;
}

}  // namespace engine
