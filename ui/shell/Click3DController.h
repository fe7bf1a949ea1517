#pragma once
// Tells others of taps on the thing beside it, which needs a collider.
#include <string>

#include "engine/base/Math.h"
#include "engine/scene/Component.h"
#include "engine/scene/Layers.h"

namespace engine {
class Camera;
}

class Click3DController : public engine::Component {
public:
    engine::Ref<engine::Camera> referenceCamera;
    engine::LayerMask mask;
    float maxDistance = 999;
    float tapTolerance = 20;                  // pixels that the finger may move,
    float cameraTolerance = 2;                // and metres that the camera may
    engine::Ref<engine::SceneObject> Caller;  // who is told
    std::string Function;                     // by this method,
    std::string FunctionDown;                 // and of the press by that one, if any

    void OnFrame() override;

private:
    bool IsUnder(engine::Vector2 point) const;

    bool isTapping_ = false;
    engine::Vector2 tappingPoint_;
    engine::Vector3 tappingCameraPosition_;
};
