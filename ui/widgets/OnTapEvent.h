#pragma once
// Calls `Function` of `Caller` when this component's object in the 3D scene is tapped. The object needs a collider.
#include <string>

#include "engine/scene/Component.h"
#include "engine/scene/Layers.h"

class OnTapEvent : public engine::Component {
public:
    // Set by the scene
    float Distance = 1000;  // from the camera at most
    engine::LayerMask Mask;
    engine::Ref<engine::SceneObject> Caller;  // none: its own object, method "OnTap"
    std::string Function;

    void OnStart() override;
    void OnFrame() override;
};
