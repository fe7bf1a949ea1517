#pragma once
// Bakes a function of the surface into light maps. The meshes' texture coordinates must give each triangle texels of
// its own; row 0 of the images is v = 0.
#include <functional>
#include <span>
#include <vector>

#include "engine/base/Math.h"
#include "engine/draw/Image.h"

namespace engine {
class MeshRenderer;
class SceneObject;
}  // namespace engine

namespace Vosk::IBL {

class MeshBaker {
public:
    // Fills one colour for each texture. Point and normal are in the mesh's own space.
    using BakeFunction = std::function<void(const engine::SceneObject& object, const engine::Vector3& point,
                                            const engine::Vector3& normal, std::span<engine::Color> colors)>;
    struct BakeMeshData {
        engine::MeshRenderer* renderer = nullptr;
        std::vector<engine::Image> bake;
        float totalArea = 0;  // square metres
        engine::Vector2 uvSize;
        int size = 0;  // texels for one unit of the texture coordinates
    };

    // All meshes below the root, packed into `texCount` atlases; each renderer is told its place in them.
    static std::vector<engine::Image> Bake(engine::SceneObject& root, float pixelsPerMeter, int padding,
                                           int maxAtlasSize, int texCount, bool useAlpha, const BakeFunction& func);
    static BakeMeshData PreBakeMesh(engine::MeshRenderer& renderer);  // measures it
    static void BakeMesh(BakeMeshData& data, float pixelsPerMeter, int texCount, const BakeFunction& func);
    static void Relax(engine::Image& lightmap);  // extends the filled areas by one texel
};

}  // namespace Vosk::IBL
