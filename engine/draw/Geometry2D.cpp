#include "engine/draw/Geometry2D.h"

#include <algorithm>

#include "engine/draw/Sprite.h"

namespace engine {

namespace {

// Converts shares of a rectangle's size, 0 to 1, to a point in it.
Vector2 Within(const Rect& rect, Vector2 share) {
    return {rect.x + rect.width * share.x, rect.y + rect.height * share.y};
}
Rect Part(const Rect& rect, Vector2 from, Vector2 to) {
    Vector2 a = Within(rect, from), b = Within(rect, to);
    return {a.x, a.y, b.x - a.x, b.y - a.y};
}

// The three parts of a sliced sprite along one axis, as shares of its size. A middle that is drawn smaller shows only
// its central part: shrinking would blend in the pixels around it. An axis without borders is taken whole.
struct Cuts {
    float from[3], to[3];
    Cuts(float low, float high, float size, float room) {
        float middle = size - low - high, kept = low + high > 0 ? std::min(middle, room) : middle;
        float start = low + (middle - kept) / 2;
        const float ends[] = {low, start + kept, size}, starts[] = {0, start, size - high};
        for (int i = 0; i < 3; ++i) from[i] = starts[i] / size, to[i] = ends[i] / size;
    }
};

}  // namespace

void Geometry2D::Clear() {
    vertices.clear();
    indices.clear();
}

void Geometry2D::AddQuad(const Vertex2D& a, const Vertex2D& b, const Vertex2D& c, const Vertex2D& d) {
    uint32_t first = static_cast<uint32_t>(vertices.size());
    vertices.insert(vertices.end(), {a, b, c, d});
    indices.insert(indices.end(), {first, first + 1, first + 2, first, first + 2, first + 3});
}

void Geometry2D::AddQuad(const Rect& rect, const Rect& uv, const Color& color) {
    uint32_t bytes = color.Bytes();
    AddQuad({{rect.x, rect.y}, {uv.x, uv.y}, bytes}, {{rect.x, rect.Top()}, {uv.x, uv.Top()}, bytes},
            {{rect.Right(), rect.Top()}, {uv.Right(), uv.Top()}, bytes},
            {{rect.Right(), rect.y}, {uv.Right(), uv.y}, bytes});
}

void Geometry2D::AddSprite(const Sprite& sprite, const Rect& rect, const Color& color) {
    AddQuad(rect, sprite.uv, color);
}

void Geometry2D::AddSliced(const Sprite& sprite, const Rect& rect, const Color& color, bool middle, float borderScale) {
    if (sprite.border == Vector4()) return AddSprite(sprite, rect, color);
    Vector4 border = sprite.BorderIn(rect.Size(), borderScale);
    const float x[] = {rect.x, rect.x + border.x, rect.Right() - border.z, rect.Right()};
    const float y[] = {rect.y, rect.y + border.y, rect.Top() - border.w, rect.Top()};
    const Cuts u(sprite.border.x, sprite.border.z, sprite.size.x, x[2] - x[1]);
    const Cuts v(sprite.border.y, sprite.border.w, sprite.size.y, y[2] - y[1]);
    for (int row = 0; row < 3; ++row)
        for (int column = 0; column < 3; ++column) {
            Rect piece{x[column], y[row], x[column + 1] - x[column], y[row + 1] - y[row]};
            if (piece.width <= 0 || piece.height <= 0 || (row == 1 && column == 1 && !middle)) continue;
            AddQuad(piece, Part(sprite.uv, {u.from[column], v.from[row]}, {u.to[column], v.to[row]}), color);
        }
}

void Geometry2D::AddTiled(const Sprite& sprite, const Rect& rect, const Color& color, float scale) {
    Vector2 tile = sprite.size * scale;
    if (tile.x * tile.y <= 0 || rect.width * rect.height > tile.x * tile.y * 10000)
        return AddSprite(sprite, rect, color);
    for (float y = 0; y < rect.height; y += tile.y)
        for (float x = 0; x < rect.width; x += tile.x) {
            Vector2 share{std::min(1.0f, (rect.width - x) / tile.x), std::min(1.0f, (rect.height - y) / tile.y)};
            AddQuad({rect.x + x, rect.y + y, tile.x * share.x, tile.y * share.y}, Part(sprite.uv, {}, share), color);
        }
}

void Geometry2D::AddFilled(const Sprite& sprite, const Rect& rect, const Color& color, const SpriteFill& fill) {
    using Method = SpriteFill::Method;
    float amount = Clamp01(fill.amount);
    if (amount <= 0) return;
    if (amount >= 1) return AddSprite(sprite, rect, color);
    if (fill.method == Method::Horizontal || fill.method == Method::Vertical) {
        Vector2 from, to{1, 1};
        float& start = fill.method == Method::Horizontal ? from.x : from.y;
        float& end = fill.method == Method::Horizontal ? to.x : to.y;
        (fill.origin == 0 ? end : start) = fill.origin == 0 ? amount : 1 - amount;
        return AddQuad(Part(rect, from, to), Part(sprite.uv, from, to), color);
    }

    // A triangle fan around `center`, in a square of side 1. Angles are in degrees, clockwise from straight up.
    const Vector2 corners[] = {{0, 0}, {0, 1}, {1, 1}, {1, 0}};
    const Vector2 sides[] = {{0.5f, 0}, {0, 0.5f}, {0.5f, 1}, {1, 0.5f}};
    int origin = fill.origin & 3;
    Vector2 center{0.5f, 0.5f};
    float range = 360, start = 180.0f + 90 * origin;
    if (fill.method == Method::Radial180) center = sides[origin], range = 180, start = -90.0f + 90 * origin;
    if (fill.method == Method::Radial90) center = corners[origin], range = 90, start = 90.0f * origin;
    float sweep = range * amount;
    if (!fill.clockwise) start += (fill.method == Method::Radial360 ? 0 : range) - sweep;

    auto onEdge = [&](float degrees) {
        Vector2 way{std::sin(degrees * kDegToRad), std::cos(degrees * kDegToRad)};
        float x = std::abs(way.x) < 1e-5f ? 1e9f : (way.x > 0 ? 1 - center.x : center.x) / std::abs(way.x);
        float y = std::abs(way.y) < 1e-5f ? 1e9f : (way.y > 0 ? 1 - center.y : center.y) / std::abs(way.y);
        return center + way * std::min(x, y);
    };
    std::vector<std::pair<float, Vector2>> edge = {{0.0f, onEdge(start)}, {sweep, onEdge(start + sweep)}};
    for (Vector2 corner : corners) {
        if (corner == center) continue;
        float angle = Repeat(std::atan2(corner.x - center.x, corner.y - center.y) * kRadToDeg - start, 360);
        if (angle > 0 && angle < sweep) edge.push_back({angle, corner});
    }
    std::sort(edge.begin(), edge.end(), [](auto& a, auto& b) { return a.first < b.first; });
    uint32_t first = static_cast<uint32_t>(vertices.size()), bytes = color.Bytes();
    vertices.push_back({Within(rect, center), Within(sprite.uv, center), bytes});
    for (auto& [angle, place] : edge) vertices.push_back({Within(rect, place), Within(sprite.uv, place), bytes});
    for (uint32_t i = 1; i < edge.size(); ++i) indices.insert(indices.end(), {first, first + i, first + i + 1});
}

}  // namespace engine
