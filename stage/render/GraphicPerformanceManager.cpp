#include "stage/render/GraphicPerformanceManager.h"

#include <algorithm>

#include "engine/draw/Camera.h"
#include "engine/draw/Shader.h"
#include "engine/scene/PerRun.h"
#include "engine/scene/Type.h"
#include "stage/camera/CameraManager.h"
#include "stage/render/DevicePerformanceEvaluator.h"

DESCRIBE(GraphicPerformanceManager) {
    FIELDS(minShaderLOD);
}

GraphicPerformanceManager* GraphicPerformanceManager::Instance() {
    return *engine::instanceOf<GraphicPerformanceManager>;
}

void GraphicPerformanceManager::OnCreate() {
    if (!Instance()) *engine::instanceOf<GraphicPerformanceManager> = this;
}

void GraphicPerformanceManager::OnSetupForOffGame(bool menus) {
    if (menus) SetLevel(minOffGameMark, maxOffGameMark);
}

void GraphicPerformanceManager::SetLevel(float minMark, float maxMark) const {
    const float mark = engine::Clamp(DevicePerformanceEvaluator::GetPerformanceMark(), minMark, maxMark);
    engine::Shader::SetLevel(minShaderLOD + std::max(engine::RoundToInt(mark * maxShaderLodVariation) - 1, 0));
    // Smooth edges need a pass over the whole picture, which is too slow for the weakest group.
    if (const CameraManager* cameras = CameraManager::Instance()) cameras->cam()->smoothEdges = mark > 0;
}
