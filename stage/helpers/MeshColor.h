#pragma once
// Tints its mesh, and leaves the material as it is. Clips may drive the colour.
#include <string>

#include "engine/base/Math.h"
#include "engine/scene/Component.h"

class MeshColor : public engine::Component {
public:
    std::string colorPropertyKeywordName = "_TintColor";
    engine::Color color;

    void OnFrame() override;
};
