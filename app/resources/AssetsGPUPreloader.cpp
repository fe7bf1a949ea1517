#include "app/resources/AssetsGPUPreloader.h"

#include <algorithm>

#include "engine/draw/Camera.h"
#include "engine/draw/RenderTexture.h"
#include "match/SceneNames.h"

using namespace engine;

DESCRIBE(AssetsGPUPreloader) {
    type.Needs<Camera>();
}

void AssetsGPUPreloader::OnCreate() {
    camera_ = Owner().Get<Camera>();
    camera_->target = std::make_shared<RenderTexture>(32, 32, true);
}

void AssetsGPUPreloader::Subscribe(const std::vector<Ref<SceneObject>>& objects) {
    for (const Ref<SceneObject>& object : objects)
        if (std::ranges::count(preloadObjects_, object) == 0) preloadObjects_.push_back(object);
}

RoutineHandle AssetsGPUPreloader::PreloadObjects() {
    if (preloadObjects_.empty() || preloading_.IsRunning()) return {};
    return preloading_ = StartRoutine(Preload());
}

Routine AssetsGPUPreloader::Preload() {
    for (size_t i = 0; i < preloadObjects_.size(); ++i) {
        if (!preloadObjects_[i]) continue;
        co_await EndOfFrame();
        if (preloadObjects_[i]) SnapshotObject(*preloadObjects_[i]);
    }
    preloadObjects_ = {};
    co_await EndOfFrame();
}

void AssetsGPUPreloader::SnapshotObject(SceneObject& object) {
    Owner().SetPosition(object.Position() + Vector3(0, 0.5f, 0));
    Owner().LookAt(object.Position(), Vector3::Forward());
    camera_->subject = &object;
    Owner().SetTag(tags::kMainCamera);  // applies the stadium's light, which needs other shaders
    camera_->Render();
    Owner().SetTag("");
}
