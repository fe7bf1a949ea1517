#pragma once
// Draws an object once offscreen, so that its models, pictures and shaders are on the graphics card.
#include <memory>

#include "core/Manager.h"

namespace engine {
class Camera;
class RenderTexture;
}  // namespace engine

class AssetGPULoader : public Manager<AssetGPULoader> {
public:
    engine::Ref<engine::Camera> activeCamera;  // set by the scene

    void Initialize();
    void PreLoadObject(const engine::SceneObject& object, const engine::Vector3& cameraOffset);
    void SnapshotObject(const engine::SceneObject& object, const engine::Vector3& cameraOffset);

    void OnCreate() override { Initialize(); }

private:
    std::shared_ptr<engine::RenderTexture> target_;
};
