#include "engine/ui/Gradient.h"

#include <algorithm>

#include "engine/scene/Type.h"

namespace engine {

DESCRIBE(Gradient) {
    FIELDS(GradientType, Offset, StartColor, EndColor);
}

void Gradient::OnFieldsChanged() {
    if (Graphic* graphic = Get<Graphic>()) graphic->SetDirty();
}

void Gradient::ModifyMesh(Geometry2D& mesh) {
    auto along = [this](const Vertex2D& v) { return GradientType == Type::Vertical ? v.position.y : v.position.x; };
    auto [low, high] = std::minmax_element(mesh.vertices.begin(), mesh.vertices.end(),
                                           [&](const Vertex2D& a, const Vertex2D& b) { return along(a) < along(b); });
    const float from = along(*low), length = along(*high) - from;
    const uint32_t start = StartColor.Bytes(), end = EndColor.Bytes();
    for (Vertex2D& vertex : mesh.vertices) {
        float t = Clamp01((length > 0 ? (along(vertex) - from) / length : 0) - Offset);
        vertex.color = 0;
        for (int shift = 0; shift < 32; shift += 8) {
            float a = static_cast<float>(end >> shift & 255), b = static_cast<float>(start >> shift & 255);
            vertex.color |= static_cast<uint32_t>(a + (b - a) * t) << shift;
        }
    }
}

}  // namespace engine
