// Reduces the number of triangles: repeatedly takes the edge whose loss is least visible, and shrinks it to a point.
#include <algorithm>
#include <queue>
#include <utility>

#include "tools/figures/Surface.h"

namespace figures {

namespace {

// The sum of the squared distances to several planes.
struct Error {
    double m[4][4] = {};

    void AddPlane(const Vector3& normal, const Vector3& point, double weight) {
        double plane[] = {normal.x, normal.y, normal.z, -Dot(normal, point)};
        for (int i = 0; i < 16; ++i) m[i / 4][i % 4] += plane[i / 4] * plane[i % 4] * weight;
    }
    Error operator+(Error other) const {
        for (int i = 0; i < 16; ++i) other.m[i / 4][i % 4] += m[i / 4][i % 4];
        return other;
    }
    double At(const Vector3& point) const {
        double p[] = {point.x, point.y, point.z, 1}, sum = 0;
        for (int i = 0; i < 16; ++i) sum += m[i / 4][i % 4] * p[i / 4] * p[i % 4];
        return sum;
    }
    Vector3 Least() const {
        auto volume = [&](int a, int b, int c) {
            return m[0][a] * (m[1][b] * m[2][c] - m[1][c] * m[2][b]) -
                   m[0][b] * (m[1][a] * m[2][c] - m[1][c] * m[2][a]) +
                   m[0][c] * (m[1][a] * m[2][b] - m[1][b] * m[2][a]);
        };
        double whole = -volume(0, 1, 2);
        return Vector3(volume(3, 1, 2) / whole, volume(0, 3, 2) / whole, volume(0, 1, 3) / whole);
    }
};

class Shrinker {
public:
    explicit Shrinker(const Surface& surface) : triangles_(surface.triangles), left_(triangles_.size()) {
        for (const Surface::Point& point : surface.points) corners_.push_back({point.position});
        for (size_t i = 0; i < triangles_.size(); ++i)
            for (int corner : triangles_[i]) corners_[corner].triangles.push_back(static_cast<int>(i));
        for (const Surface::Triangle& triangle : triangles_) AddErrors(triangle);
        for (int a = 0; a < static_cast<int>(corners_.size()); ++a)
            for (int b : Neighbours(a))
                if (a < b) Offer(a, b);
    }

    void ShrinkTo(size_t count) {
        while (left_ > count && !edges_.empty()) {
            Edge edge = edges_.top();
            edges_.pop();
            if (edge.age == corners_[edge.a].age + corners_[edge.b].age) Shrink(edge.a, edge.b);
        }
    }

    Surface Result() const {
        Surface surface;
        for (const Corner& corner : corners_) surface.points.push_back({corner.position});
        for (const Surface::Triangle& triangle : triangles_)
            if (triangle[0] >= 0) surface.triangles.push_back(triangle);
        surface.DropUnusedPoints();
        return surface;
    }

private:
    struct Corner {
        Vector3 position;
        Error error;
        std::vector<int> triangles;
        int age = 0;  // number of changes
    };
    struct Edge {
        float cost;
        int a, b, age;
        bool operator<(const Edge& other) const { return cost > other.cost; }
    };

    bool Touches(int triangle, int corner) const { return std::ranges::count(triangles_[triangle], corner); }
    long TrianglesAlong(int a, int b) const {
        return std::ranges::count_if(corners_[a].triangles, [&](int triangle) { return Touches(triangle, b); });
    }
    Vector3 Front(const Surface::Triangle& t) const {  // normal; its length is twice the triangle's area
        const Vector3& first = corners_[t[0]].position;
        return Cross(corners_[t[1]].position - first, corners_[t[2]].position - first);
    }

    void AddErrors(const Surface::Triangle& triangle) {
        constexpr double kEvenness = 0.003;  // a small weight against long thin triangles, which bend badly
        float area = std::max(Front(triangle).Length(), 1e-12f);
        Vector3 normal = Front(triangle) / area;
        for (int i = 0; i < 3; ++i) {
            Corner &corner = corners_[triangle[i]], &next = corners_[triangle[(i + 1) % 3]];
            corner.error.AddPlane(normal, corner.position, area);
            for (Vector3 axis : {Vector3::Right(), Vector3::Up(), Vector3::Forward()})
                corner.error.AddPlane(axis, corner.position, area * kEvenness);
            if (TrianglesAlong(triangle[i], triangle[(i + 1) % 3]) > 1) continue;
            Vector3 outwards = Cross(next.position - corner.position, normal).Normalized();  // keeps open rims
            for (Corner* end : {&corner, &next}) end->error.AddPlane(outwards, corner.position, area);
        }
    }

    std::vector<int> Neighbours(int corner) const {
        std::vector<int> found;
        found.reserve(16);
        for (int triangle : corners_[corner].triangles)
            for (int other : triangles_[triangle])
                if (other != corner && !std::ranges::count(found, other)) found.push_back(other);
        return found;
    }

    void Offer(int a, int b) {
        Error error = corners_[a].error + corners_[b].error;
        edges_.push({static_cast<float>(error.At(error.Least())), a, b, corners_[a].age + corners_[b].age});
    }

    bool WouldFold(int moved, int other, const Vector3& place) {
        for (int triangle : corners_[moved].triangles) {
            if (Touches(triangle, other)) continue;
            Vector3 before = Front(triangles_[triangle]), old = std::exchange(corners_[moved].position, place);
            Vector3 after = Front(triangles_[triangle]);
            corners_[moved].position = old;
            if (Dot(before, after) < 0.2f * before.Length() * after.Length()) return true;
        }
        return false;
    }

    void Shrink(int a, int b) {
        Corner &kept = corners_[a], &lost = corners_[b];
        Error error = kept.error + lost.error;
        Vector3 place = error.Least();
        long shared =
            std::ranges::count_if(Neighbours(a), [&](int other) { return other != b && TrianglesAlong(b, other); });
        if (shared > TrianglesAlong(a, b) || WouldFold(a, b, place) || WouldFold(b, a, place)) return;
        for (int triangle : std::exchange(lost.triangles, {})) {
            if (Touches(triangle, a)) {
                for (int corner : triangles_[triangle]) std::erase(corners_[corner].triangles, triangle);
                triangles_[triangle] = {-1, -1, -1};
                --left_;
            } else {
                std::ranges::replace(triangles_[triangle], b, a);
                kept.triangles.push_back(triangle);
            }
        }
        kept.position = place;
        kept.error = error;
        ++kept.age, ++lost.age;
        for (int other : Neighbours(a)) Offer(a, other);
    }

    std::vector<Corner> corners_;
    std::vector<Surface::Triangle> triangles_;
    size_t left_;
    std::priority_queue<Edge> edges_;
};

}  // namespace

Surface Surface::Simplified(int triangleCount) const {
    Shrinker shrinker(*this);
    shrinker.ShrinkTo(triangleCount);
    return shrinker.Result();
}

}  // namespace figures
