#include "app/resources/AssetGPULoader.h"

#include "engine/draw/Camera.h"
#include "engine/draw/RenderTexture.h"

using namespace engine;

DESCRIBE(AssetGPULoader) {
    FIELDS(activeCamera);
}

void AssetGPULoader::Initialize() {
    if (!target_) target_ = std::make_shared<RenderTexture>(32, 32);
    activeCamera->target = target_;
}

void AssetGPULoader::PreLoadObject(const SceneObject& object, const Vector3& cameraOffset) {
    Initialize();
    SnapshotObject(object, cameraOffset);
}

void AssetGPULoader::SnapshotObject(const SceneObject& object, const Vector3& cameraOffset) {
    activeCamera->Owner().SetPosition(object.Position() + cameraOffset);
    activeCamera->Owner().LookAt(object.Position());
    activeCamera->Render();
}
