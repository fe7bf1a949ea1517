#pragma once
// Shows extra parts of the picture on phones with a notch.
#include <vector>

#include "engine/scene/Component.h"

class UIGfxExtensions : public engine::Component {
public:
    std::vector<engine::Ref<engine::SceneObject>> gfxExtensions;

    void OnCreate() override;
};
