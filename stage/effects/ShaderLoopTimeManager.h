#pragma once
// Gives materials a _LoopTime that starts anew before it grows too large for a shader's numbers.
#include <memory>
#include <vector>

#include "engine/scene/Component.h"

namespace engine {
class Material;
}

class ShaderLoopTimeManager : public engine::Component {
public:
    struct ShaderLoopTime {
        std::shared_ptr<engine::Material> matInstance;
        float multiplier = 1, maxValue = 1;
    };
    std::vector<ShaderLoopTime> shaderLoopers;  // the scene may name some

    static ShaderLoopTimeManager* Instance();  // the first one, or none

    void RegisterMaterial(const std::shared_ptr<engine::Material>& mat, float multiplier, float maxValue);  // once
    void UnRegisterMaterial(const std::shared_ptr<engine::Material>& mat);

    void OnCreate() override;
    void OnFrame() override;
};
