#pragma once
// Keeps its object turned as a camera is, so that flat things face it.
#include "engine/scene/Component.h"

class Billboard : public engine::Component {
public:
    engine::Ref<engine::SceneObject> camera;

    void EachFrame();
    void OnFrame() override { EachFrame(); }
};
