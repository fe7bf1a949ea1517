#pragma once
// Sets a shader parameter of several pictures, each with a material of its own, so that an animation can drive it.
#include <string>
#include <vector>

#include "engine/scene/Component.h"

namespace engine {
class Graphic;
}

class UIMaterialFloatChanger : public engine::Component {
public:
    std::vector<engine::Ref<engine::Graphic>> images;
    std::string parameterId;  // its name in the shader
    float parameterValue = 0;

    void SetValue(float value);

    void OnFrame() override;

private:
    float lastParamenterValue_ = 0;
};
