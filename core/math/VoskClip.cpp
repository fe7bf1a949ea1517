#include "core/math/VoskClip.h"

namespace Vosk::Math {

using engine::Plane;
using engine::Vector3;

VoskClip::Vertex VoskClip::Vertex::Merge(const Vertex& p, const Vertex& q, float ratio) {
    Vertex merged = p;
    merged.vertexIndices.insert(merged.vertexIndices.end(), q.vertexIndices.begin(), q.vertexIndices.end());
    for (float& r : merged.ratios) r *= 1 - ratio;
    for (float r : q.ratios) merged.ratios.push_back(r * ratio);
    return merged;
}

static std::vector<VoskClip::Vertex> Clip(const std::vector<VoskClip::Vertex>& polygon,
                                          std::span<const Vector3> vertices, const Plane& plane) {
    std::vector<float> distances;
    for (const VoskClip::Vertex& vertex : polygon)
        distances.push_back(plane.Side(vertex.Sample<Vector3, Vector3Mix>(vertices)));
    std::vector<VoskClip::Vertex> kept;
    for (size_t i = 0; i < polygon.size(); ++i) {
        size_t next = (i + 1) % polygon.size();
        bool inside = distances[i] >= 0, nextInside = distances[next] >= 0;
        if (inside) kept.push_back(polygon[i]);
        if (inside != nextInside) {
            float ratio = distances[i] / (distances[i] - distances[next]);
            kept.push_back(VoskClip::Vertex::Merge(polygon[i], polygon[next], ratio));
        }
    }
    return kept;
}

bool VoskClip::ClipPolygon(std::span<const Vector3> vertices, std::span<const Plane> clipPlanes,
                           std::vector<Vertex>& output, int offset, int count) {
    std::vector<Vertex> polygon;
    for (int i = 0; i < count; ++i) polygon.emplace_back(offset + i);
    for (const Plane& plane : clipPlanes) polygon = Clip(polygon, vertices, plane);
    output.insert(output.end(), polygon.begin(), polygon.end());
    return !polygon.empty();
}

}  // namespace Vosk::Math
