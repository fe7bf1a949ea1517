#include "stage/effects/ShaderLoopTimeManager.h"

#include <algorithm>

#include "engine/draw/Material.h"
#include "engine/scene/PerRun.h"
#include "engine/scene/Time.h"
#include "engine/scene/Type.h"

using namespace engine;

DESCRIBE_RECORD(ShaderLoopTimeManager::ShaderLoopTime) {
    FIELDS(matInstance, multiplier, maxValue);
}

DESCRIBE(ShaderLoopTimeManager) {
    FIELDS(shaderLoopers);
}

ShaderLoopTimeManager* ShaderLoopTimeManager::Instance() {
    return *instanceOf<ShaderLoopTimeManager>;
}

void ShaderLoopTimeManager::OnCreate() {
    if (!Instance()) *instanceOf<ShaderLoopTimeManager> = this;
}

void ShaderLoopTimeManager::RegisterMaterial(const std::shared_ptr<Material>& mat, float multiplier, float maxValue) {
    if (std::ranges::count(shaderLoopers, mat, &ShaderLoopTime::matInstance) == 0)
        shaderLoopers.push_back({mat, multiplier, maxValue});
}

void ShaderLoopTimeManager::UnRegisterMaterial(const std::shared_ptr<Material>& mat) {
    std::erase_if(shaderLoopers, [&](const ShaderLoopTime& loop) { return loop.matInstance == mat; });
}

void ShaderLoopTimeManager::OnFrame() {
    for (const auto& [material, multiplier, maxValue] : shaderLoopers)
        if (material) material->Set("_LoopTime", std::fmod(Time::SinceStartup() * multiplier, maxValue));
}
