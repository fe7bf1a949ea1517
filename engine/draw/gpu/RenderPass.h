#pragma once
// What one camera sees in one frame, in drawing order, and the functions with which renderers draw themselves.
#include <memory>
#include <vector>

#include "engine/base/Math.h"

namespace engine {

class Batch2D;
class Camera;
class Material;
class Mesh;
class PropertyTable;
class Renderer;
class RenderTexture;

class RenderPass {
public:
    const Camera& camera;

    // For flat shapes in the world. Shapes that follow each other are drawn in few calls.
    Batch2D& Shapes() { return shapes_; }
    void DrawMesh(const Mesh& mesh, int subMesh, const Material& material, const Matrix4& world,
                  const PropertyTable* over = nullptr);
    // `bones` convert the mesh's points to world space.
    void DrawSkinned(const Mesh& mesh, int subMesh, const Material& material, const std::vector<Matrix4>& bones,
                     const PropertyTable* over = nullptr);

private:
    friend class Camera;
    struct Item {
        Renderer* renderer;
        int slot, layer, order, queue;
        float distance;
        bool operator<(const Item& other) const;
    };
    explicit RenderPass(Camera& camera);

    void FindVisible();
    bool IsEmpty() const { return solid_.empty() && clear_.empty(); }
    void Draw();
    void DrawItems(const std::vector<Item>& items);
    void DrawSky();
    void DrawShadows(const class Light& sun);
    void Use(const Material& material, const PropertyTable* over, unsigned features, const Matrix4& world,
             const Mesh& mesh, int subMesh);
    static void TellWhoIsVisible();  // after all cameras have drawn

    Batch2D& shapes_;
    Matrix4 viewProjection_, shadowMatrix_;
    std::vector<Item> solid_, clear_;
    const Material* replacement_;
    std::shared_ptr<RenderTexture> shadowMap_;
    unsigned itemFeatures_ = 0;
};

}  // namespace engine
