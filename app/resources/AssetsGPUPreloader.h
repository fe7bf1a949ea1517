#pragma once
// Draws objects once offscreen, one in each frame, so that their models, pictures and shaders are on the graphics card
// before a match needs them. Its object has the camera.
#include <vector>

#include "core/Manager.h"
#include "engine/scene/Routine.h"

namespace engine {
class Camera;
}

class AssetsGPUPreloader : public Manager<AssetsGPUPreloader> {
public:
    class IListener {
    public:
        virtual void SubscribePreloadObjects() = 0;

    protected:
        ~IListener() = default;
    };

    void Subscribe(const std::vector<engine::Ref<engine::SceneObject>>& objects);  // adds each object once
    engine::RoutineHandle PreloadObjects();  // not running if there is nothing to do, or preloading runs already
    void SnapshotObject(engine::SceneObject& object);

    void OnCreate() override;

private:
    engine::Routine Preload();

    engine::Ref<engine::Camera> camera_;
    std::vector<engine::Ref<engine::SceneObject>> preloadObjects_;
    engine::RoutineHandle preloading_;
};
