#pragma once
// Draws a mesh at its object, each submesh with the material of the same slot.
#include "engine/draw/Renderer.h"

namespace engine {

class Mesh;

class MeshRenderer : public Renderer {
public:
    std::shared_ptr<Mesh> mesh;

    Bounds WorldBounds() const override;
    void Draw(RenderPass& pass, int slot) override;
};

Bounds Moved(const Bounds& bounds, const Matrix4& place);  // the box around the transformed box

}  // namespace engine
