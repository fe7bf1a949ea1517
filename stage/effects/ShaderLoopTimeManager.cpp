#include "stage/effects/ShaderLoopTimeManager.h"

#include <algorithm>

#include "engine/draw/Material.h"
#include "engine/scene/PerRun.h"
#include "engine/scene/Time.h"
#include "engine/scene/Type.h"

using namespace engine;

DESCRIBE(ShaderLoopTimeManager) {}

ShaderLoopTimeManager* ShaderLoopTimeManager::Instance() {
    return *instanceOf<ShaderLoopTimeManager>;
}

void ShaderLoopTimeManager::OnCreate() {
    if (!Instance()) *instanceOf<ShaderLoopTimeManager> = this;
}

void ShaderLoopTimeManager::RegisterMaterial(const std::shared_ptr<Material>& mat, float multiplier, float maxValue) {
    if (std::ranges::count(shaderLoopers_, mat, &ShaderLoopTime::matInstance) == 0)
        shaderLoopers_.push_back({mat, multiplier, maxValue});
}

void ShaderLoopTimeManager::UnRegisterMaterial(const std::shared_ptr<Material>& mat) {
    std::erase_if(shaderLoopers_, [&](const ShaderLoopTime& loop) { return loop.matInstance == mat; });
}

void ShaderLoopTimeManager::OnFrame() {
    for (const auto& [material, multiplier, maxValue] : shaderLoopers_)
        material->Set("_LoopTime", std::fmod(Time::SinceStartup() * multiplier, maxValue));
}
