#pragma once
// Keeps its object turned as a camera is, so that flat things face it.
#include <optional>

#include "engine/base/Math.h"
#include "engine/scene/Component.h"

class Billboard : public engine::Component {
public:
    engine::Ref<engine::SceneObject> camera;
    float nearer = 0;  // moves it so far towards the camera, where it still covers the same spot

    void EachFrame();
    void OnFrame() override { EachFrame(); }

private:
    std::optional<engine::Vector3> place_;
};
