#pragma once
// Draws a model that bends with its bones, which are objects of the scene.
#include "engine/draw/Renderer.h"

namespace engine {

class Mesh;

class SkinnedMeshRenderer : public Renderer {
public:
    std::shared_ptr<Mesh> mesh;
    std::vector<Ref<SceneObject>> bones;  // in the mesh's order; when empty, found by the mesh's own names
    Ref<SceneObject> root;  // below which they are looked for; none: the nearest object above that has them

    void FindBones();  // anew, after the mesh or the skeleton was exchanged

    void OnEnable() override { OnStart(); }  // for it may be drawn in this very frame
    void OnStart() override;                 // for it may have got its mesh since
    Bounds WorldBounds() const override;
    void Prepare(const Camera& camera) override;
    void Draw(RenderPass& pass, int slot) override;

private:
    const Mesh* boneMesh_ = nullptr;     // whose bones were found
    std::vector<Matrix4> boneMatrices_;  // from the mesh into the world
    bool coarse_ = false;                // for the camera that draws now
};

}  // namespace engine
