#pragma once
// Draws a model where its object stands, each part of it with the material of that slot.
#include "engine/draw/Renderer.h"

namespace engine {

class Mesh;

class MeshRenderer : public Renderer {
public:
    std::shared_ptr<Mesh> mesh;

    Bounds WorldBounds() const override;
    void Draw(RenderPass& pass, int slot) override;
};

Bounds Moved(const Bounds& bounds, const Matrix4& place);  // the box around the box that was moved

}  // namespace engine
