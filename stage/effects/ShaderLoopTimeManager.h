#pragma once
// Gives materials the time as _LoopTime, which returns to 0 before it is too large for a shader's precision.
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

    static ShaderLoopTimeManager* Instance();  // the first one, or nullptr

    void RegisterMaterial(const std::shared_ptr<engine::Material>& mat, float multiplier, float maxValue);  // once
    void UnRegisterMaterial(const std::shared_ptr<engine::Material>& mat);

    void OnCreate() override;
    void OnFrame() override;
};
