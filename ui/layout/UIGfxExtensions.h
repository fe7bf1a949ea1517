#pragma once
// Shows more of the picture on phones whose screen is cut into.
#include <vector>

#include "engine/scene/Component.h"

class UIGfxExtensions : public engine::Component {
public:
    std::vector<engine::Ref<engine::SceneObject>> gfxExtensions;

    void OnCreate() override;
};
