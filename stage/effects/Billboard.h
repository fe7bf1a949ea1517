#pragma once
// Keeps its object turned as a camera is, so that flat things face it.
#include "engine/scene/Component.h"

class Billboard : public engine::Component {
public:
    engine::Ref<engine::SceneObject> camera;
    float nearer = 0;  // if set, it stands so far from its parent towards the camera, and always covers it

    void EachFrame();
    void OnFrame() override { EachFrame(); }
};
