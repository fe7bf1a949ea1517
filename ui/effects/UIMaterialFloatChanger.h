#pragma once
// Drives one number of the materials of several pictures, so that an animation can. Each gets a material of its own.
#include <string>
#include <vector>

#include "engine/scene/Component.h"

namespace engine {
class Graphic;
}

class UIMaterialFloatChanger : public engine::Component {
public:
    std::vector<engine::Ref<engine::Graphic>> images;
    std::string parameterId;  // the shader's name for it
    float parameterValue = 0;

    void SetValue(float value);

    void OnFrame() override;

private:
    float lastParamenterValue_ = 0;
};
