#include "engine/draw/effects/Ribbon.h"

#include <algorithm>

#include "engine/draw/Camera.h"
#include "engine/scene/SceneObject.h"

namespace engine {

void AddRibbon(Geometry2D& shape, const std::vector<RibbonPoint>& points, const Camera& camera) {
    if (points.size() < 2) return;
    float length = 0;
    for (size_t i = 1; i < points.size(); ++i) length += Distance(points[i - 1].place, points[i].place);
    length = std::max(length, 1e-6f);

    Vector3 eye = camera.Owner().Position(), gaze = camera.Owner().Forward(), side;
    float along = 0;
    for (size_t i = 0; i < points.size(); ++i) {
        const RibbonPoint& point = points[i];
        if (i > 0) along += Distance(points[i - 1].place, point.place);
        Vector3 way = points[std::min(i + 1, points.size() - 1)].place - points[i > 0 ? i - 1 : 0].place;
        Vector3 across = Cross(way, camera.orthographic ? gaze : point.place - eye).Normalized();
        // Where the path turns back, the band is folded, not twisted. Curves of less than 135 degrees aren't folded, as
        // that would notch them. Where the path points at the camera, the band keeps its side.
        if (across != Vector3()) side = Dot(across, side) < -0.7f ? -across : across;
        Vector3 half = side * (point.width / 2);
        uint32_t color = point.color.Bytes();
        uint32_t first = static_cast<uint32_t>(shape.vertices.size());
        shape.vertices.push_back({point.place - half, {along / length, 0}, color});
        shape.vertices.push_back({point.place + half, {along / length, 1}, color});
        if (i > 0)
            shape.indices.insert(shape.indices.end(), {first - 2, first - 1, first + 1, first - 2, first + 1, first});
    }
}

Bounds RibbonBounds(const std::vector<Vector3>& places, float width) {
    if (places.empty()) return {};
    Bounds bounds{places[0], {}};
    for (const Vector3& place : places) bounds.Include(place);
    bounds.extents += Vector3::One() * (width / 2);
    return bounds;
}

}  // namespace engine
