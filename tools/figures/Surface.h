#pragma once
// A mesh of triangles, which are clockwise seen from the front.
#include <array>
#include <vector>

#include "engine/base/Math.h"

namespace figures {

using namespace engine;
class Shape;

struct Surface {
    struct Point {
        Vector3 position, normal;
        Vector2 uv;
        Color color;  // its alpha is the share of ambient light that reaches the point
    };
    using Triangle = std::array<int, 3>;

    std::vector<Point> points;
    std::vector<Triangle> triangles;

    static Surface Of(const Shape& shape, float grain);  // positions only, about `grain` apart
    Surface Simplified(int triangleCount) const;         // positions only
    void Split(const Plane& plane);                      // afterwards no triangle crosses the plane
    void DropUnusedPoints();
    void Append(const Surface& other);
    Surface Moved(const Matrix4& place) const;
    Surface Mirrored() const { return Moved(Matrix4::Scale({-1, 1, 1})); }

    Vector3 Front(const Triangle& t) const {  // normal; its length is twice the triangle's area
        return Cross(points[t[1]].position - points[t[0]].position, points[t[2]].position - points[t[0]].position);
    }
    Vector3 Middle(const Triangle& t) const {
        return (points[t[0]].position + points[t[1]].position + points[t[2]].position) / 3;
    }
};

}  // namespace figures
