#pragma once
// One goalkeeper of a match.
#include "engine/base/Math.h"
#include "engine/scene/Component.h"

class GoalkeeperBehaviour : public engine::Component {
public:
    // Set by the scene.
    engine::Ref<engine::SceneObject> GKPlaneCenter;  // of the plane in which he meets the ball
    engine::Ref<engine::SceneObject> GKGraphics;     // the figure

    engine::Vector3 GKCenter() const;
};
