#pragma once
// Gives its object the rotation of a camera, so that flat things face it.
#include "engine/scene/Component.h"

class Billboard : public engine::Component {
public:
    engine::Ref<engine::SceneObject> camera;
    float nearer = 0;  // above 0: distance from its parent towards the camera, so that it always covers the parent

    void EachFrame();
    void OnFrame() override { EachFrame(); }
};
