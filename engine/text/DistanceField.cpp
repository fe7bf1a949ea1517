#include "engine/text/DistanceField.h"

#include <algorithm>

namespace engine {

static float SqrDistance(const Edge& edge, Vector2 along, float sqrLength, Vector2 point) {
    Vector2 offset = point - edge.from;
    float t = sqrLength > 0 ? std::clamp(Dot(offset, along) / sqrLength, 0.0f, 1.0f) : 0.0f;
    return (offset - along * t).SqrLength();
}

static float Cross(Vector2 a, Vector2 b) {
    return a.x * b.y - a.y * b.x;
}

static bool IsInside(const std::vector<Edge>& edges, Vector2 point) {
    int turns = 0;
    for (const Edge& edge : edges)
        if ((edge.from.y <= point.y) != (edge.to.y <= point.y) &&
            (Cross(edge.to - edge.from, point - edge.from) < 0) == (edge.to.y > edge.from.y))
            turns += edge.to.y > edge.from.y ? 1 : -1;
    return turns != 0;
}

// Without what lies within the letter: where an outline was thickened, the sides of sharp notches run past each other.
static std::vector<Edge> OuterParts(const std::vector<Edge>& edges) {
    std::vector<std::vector<float>> cuts(edges.size());  // shares of the edge's length
    bool crosses = false;
    for (size_t i = 0; i < edges.size(); ++i)
        for (size_t j = 0; j < i; ++j) {
            Vector2 a = edges[i].to - edges[i].from, b = edges[j].to - edges[j].from;
            Vector2 gap = edges[j].from - edges[i].from;
            float area = Cross(a, b), onA = Cross(gap, b) / area, onB = Cross(gap, a) / area;
            if (!(onA > 0 && onA < 1 && onB > 0 && onB < 1)) continue;
            cuts[i].push_back(onA);
            cuts[j].push_back(onB);
            crosses = true;
        }
    if (!crosses) return edges;

    std::vector<Edge> outer;
    for (size_t i = 0; i < edges.size(); ++i) {
        Vector2 from = edges[i].from, along = edges[i].to - from;
        Vector2 aside = Vector2(-along.y, along.x) * (0.02f / std::max(along.Length(), 0.02f));
        cuts[i].push_back(1);
        std::sort(cuts[i].begin(), cuts[i].end());
        float start = 0;
        for (float end : cuts[i]) {
            Vector2 middle = from + along * ((start + end) / 2);
            if (!IsInside(edges, middle + aside) || !IsInside(edges, middle - aside))
                outer.push_back({from + along * start, from + along * end});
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

    for (const Edge& edge : edges)
        for (int row = 0; row < height; ++row) {
            float y = center(0, row).y;
            Vector2 along = edge.to - edge.from;
            if ((edge.from.y <= y) != (edge.to.y <= y))
                crossings[row].push_back({edge.from.x + along.x * (y - edge.from.y) / along.y, along.y > 0 ? 1 : -1});
        }
    for (const Edge& edge : OuterParts(edges)) {
        auto [left, right] = std::minmax({edge.from.x - lowerLeft.x, edge.to.x - lowerLeft.x});
        auto [bottom, top] = std::minmax({edge.from.y - lowerLeft.y, edge.to.y - lowerLeft.y});
        int firstColumn = std::max(0, FloorToInt(left) - reach), endColumn = std::min(width, CeilToInt(right) + reach);
        int firstRow = std::max(0, height - CeilToInt(top) - reach),
            endRow = std::min(height, height - FloorToInt(bottom) + reach);
        Vector2 along = edge.to - edge.from;
        float sqrLength = along.SqrLength();
        for (int row = firstRow; row < endRow; ++row) {
            float* distances = &sqrDistances[static_cast<size_t>(row) * width];
            for (int column = firstColumn; column < endColumn; ++column)
                distances[column] =
                    std::min(distances[column], SqrDistance(edge, along, sqrLength, center(column, row)));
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
