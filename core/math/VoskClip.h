#pragma once
// Cuts a convex polygon along planes. Each vertex of the result knows from which original vertices it is blended, so
// that colours and texture coordinates can be cut the same way.
#include <span>
#include <vector>

#include "core/math/VoskMix.h"

namespace Vosk::Math {

class VoskClip {
public:
    struct Vertex {
        std::vector<int> vertexIndices;
        std::vector<float> ratios;

        Vertex() = default;
        explicit Vertex(int index) : vertexIndices{index}, ratios{1} {}
        Vertex(int index0, int index1, float r) : vertexIndices{index0, index1}, ratios{1 - r, r} {}

        static Vertex Merge(const Vertex& p, const Vertex& q, float ratio);  // on the way from p to q
        template <class T, class Mixer>
        T Sample(std::span<const T> buffer) const {
            return VoskMix<T, Mixer>::Mix(buffer, vertexIndices, ratios);
        }
    };

    // Appends what lies on the positive side of all planes to the output; false when nothing does.
    static bool ClipPolygon(std::span<const engine::Vector3> vertices, std::span<const engine::Plane> clipPlanes,
                            std::vector<Vertex>& output, int offset, int count);
    static bool ClipPolygon(std::span<const engine::Vector3> vertices, std::span<const engine::Plane> clipPlanes,
                            std::vector<Vertex>& output) {
        return ClipPolygon(vertices, clipPlanes, output, 0, static_cast<int>(vertices.size()));
    }
};

}  // namespace Vosk::Math
