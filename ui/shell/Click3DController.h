#pragma once
// Reports taps on its object in the 3D scene. The object needs a collider.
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
    float tapTolerance = 20;                  // pixels that the finger may move during a tap
    float cameraTolerance = 2;                // metres that the camera may move
    engine::Ref<engine::SceneObject> Caller;  // gets these messages:
    std::string Function;                     // at each tap
    std::string FunctionDown;                 // at the press that begins a tap; may be empty

    void OnFrame() override;

private:
    bool IsUnder(engine::Vector2 point) const;

    bool isTapping_ = false;
    engine::Vector2 tappingPoint_;
    engine::Vector3 tappingCameraPosition_;
};
