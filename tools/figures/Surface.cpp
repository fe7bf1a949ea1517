#include "tools/figures/Surface.h"

#include <algorithm>
#include <map>
#include <unordered_map>

#include "tools/figures/Shape.h"

namespace figures {

namespace {

// Finds the surface on a grid: each cell that the surface crosses gets a point, and each grid edge that it crosses gets
// two triangles between the points of the four cells around it.
class Net {
public:
    using Cell = std::array<int, 3>;
    Surface surface;

    Net(const Shape& shape, float grain) : shape_(shape), grain_(grain) {}

    void Search(const Cell& cell, int size) {
        if (size == 1) return Join(cell);
        Vector3 middle = PlaceOf(cell) + Vector3::One() * (grain_ * size / 2);
        if (size < 64 && std::abs(shape_.DistanceTo(middle)) > grain_ * size * 1.5f) return;
        for (int corner = 0; corner < 8; ++corner) Search(Corner(cell, corner, size / 2), size / 2);
    }

private:
    static Cell Corner(const Cell& cell, int bits, int size = 1) {
        return {cell[0] + (bits & 1) * size, cell[1] + (bits >> 1 & 1) * size, cell[2] + (bits >> 2) * size};
    }
    static int64_t Key(const Cell& cell) { return (cell[0] * int64_t{4099} + cell[1]) * 4099 + cell[2]; }
    Vector3 PlaceOf(const Cell& cell) const { return Vector3(cell[0] + 0.5f, cell[1] + 0.5f, cell[2] + 0.5f) * grain_; }

    float ValueAt(const Cell& cell) {
        auto [entry, isNew] = values_.try_emplace(Key(cell));
        if (isNew) entry->second = shape_.DistanceTo(PlaceOf(cell));
        return entry->second;
    }

    int PointIn(const Cell& cell) {
        auto [entry, isNew] = points_.try_emplace(Key(cell), static_cast<int>(surface.points.size()));
        if (!isNew) return entry->second;
        Vector3 sum;
        float count = 0;
        for (int corner = 0; corner < 8; ++corner)
            for (int axis : {1, 2, 4}) {
                if (corner & axis) continue;
                Cell from = Corner(cell, corner), to = Corner(cell, corner | axis);
                float a = ValueAt(from), b = ValueAt(to);
                if ((a < 0) == (b < 0)) continue;
                sum += Lerp(PlaceOf(from), PlaceOf(to), a / (a - b));
                ++count;
            }
        surface.points.push_back({sum / count});
        return entry->second;
    }

    void Join(const Cell& cell) {
        bool inside = ValueAt(cell) < 0;
        for (int axis = 0; axis < 3; ++axis) {
            if (inside == (ValueAt(Corner(cell, 1 << axis)) < 0)) continue;
            int u = 1 << (axis + 1) % 3, v = 1 << (axis + 2) % 3;
            if (!inside) std::swap(u, v);
            int a = PointIn(cell), b = PointIn(Corner(cell, u, -1));
            int c = PointIn(Corner(cell, u | v, -1)), d = PointIn(Corner(cell, v, -1));
            surface.triangles.push_back({a, b, c});
            surface.triangles.push_back({a, c, d});
        }
    }

    const Shape& shape_;
    float grain_;
    std::unordered_map<int64_t, float> values_;
    std::unordered_map<int64_t, int> points_;
};

}  // namespace

Surface Surface::Of(const Shape& shape, float grain) {
    constexpr int kBlock = 64;
    int reach = CeilToInt(1 / (grain * kBlock)) * kBlock;  // covers a metre to each side, and two upwards
    Net net(shape, grain);
    for (int x = -reach; x < reach; x += kBlock)
        for (int y = -kBlock; y < 2 * reach; y += kBlock)
            for (int z = -reach / 2; z < reach / 2; z += kBlock) net.Search({x, y, z}, kBlock);
    return std::move(net.surface);
}

void Surface::Split(const Plane& plane) {
    std::map<std::pair<int, int>, int> crossings;
    auto side = [&](int point) { return plane.Side(points[point].position); };
    auto crossing = [&](int from, int to) {
        auto [entry, isNew] = crossings.try_emplace(std::minmax(from, to), static_cast<int>(points.size()));
        if (!isNew) return entry->second;
        float t = side(from) / (side(from) - side(to));
        Point a = points[from], b = points[to];
        points.push_back({Lerp(a.position, b.position, t), Lerp(a.normal, b.normal, t).Normalized(),
                          Lerp(a.uv, b.uv, t), Lerp(a.color, b.color, t)});
        return entry->second;
    };
    for (size_t i = 0, count = triangles.size(); i < count; ++i)
        for (int corner = 0; corner < 3; ++corner) {
            int alone = triangles[i][corner], b = triangles[i][(corner + 1) % 3], c = triangles[i][(corner + 2) % 3];
            if ((side(alone) < 0) == (side(b) < 0) || (side(alone) < 0) == (side(c) < 0)) continue;
            int nearB = crossing(alone, b), nearC = crossing(alone, c);
            triangles[i] = {alone, nearB, nearC};
            triangles.push_back({nearB, b, c});
            triangles.push_back({nearB, c, nearC});
            break;
        }
}

void Surface::DropUnusedPoints() {
    std::vector<Point> used;
    std::vector<int> numbers(points.size(), -1);
    for (Triangle& triangle : triangles)
        for (int& corner : triangle) {
            if (numbers[corner] < 0) {
                numbers[corner] = static_cast<int>(used.size());
                used.push_back(points[corner]);
            }
            corner = numbers[corner];
        }
    points = std::move(used);
}

void Surface::Append(const Surface& other) {
    int first = static_cast<int>(points.size());
    points.insert(points.end(), other.points.begin(), other.points.end());
    for (const Triangle& t : other.triangles) triangles.push_back({first + t[0], first + t[1], first + t[2]});
}

Surface Surface::Moved(const Matrix4& place) const {
    Surface other = *this;
    Matrix4 turn = place.Inverse().Transposed();
    for (Point& point : other.points) {
        point.position = place.Point(point.position);
        point.normal = turn.Direction(point.normal).Normalized();
    }
    if (Dot(Cross(place.Direction({1, 0, 0}), place.Direction({0, 1, 0})), place.Direction({0, 0, 1})) < 0)
        for (Triangle& triangle : other.triangles) std::swap(triangle[1], triangle[2]);
    return other;
}

}  // namespace figures
