#pragma once
// Draws a mesh that is moved by its bones, which are objects of the scene.
#include "engine/draw/Renderer.h"

namespace engine {

class Mesh;

class SkinnedMeshRenderer : public Renderer {
public:
    std::shared_ptr<Mesh> mesh;
    std::vector<Ref<SceneObject>> bones;  // in the mesh's order; if empty, found by Mesh::boneNames
    Ref<SceneObject> root;  // where to look for the bones; nullptr: its object, or the nearest above that has them

    void FindBones();  // call it after replacing the mesh or the skeleton

    void OnEnable() override { OnStart(); }  // because it may be drawn in this frame
    void OnStart() override;                 // because the mesh may have been set since
    Bounds WorldBounds() const override;
    void Prepare(const Camera& camera) override;
    void Draw(RenderPass& pass, int slot) override;

private:
    const Mesh* boneMesh_ = nullptr;     // the mesh for which `bones` were found
    std::vector<Matrix4> boneMatrices_;  // from the mesh's space to the world
    bool coarse_ = false;                // the current camera draws Mesh::coarse
};

}  // namespace engine
