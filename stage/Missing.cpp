// Weak, empty stand-ins for what other features call here before its own source exists, which then wins.
// clang-format off
#pragma GCC diagnostic ignored "-Wunused-parameter"
#define MISSING [[gnu::weak]]

#include "stage/render/DevicePerformanceEvaluator.h"
#include "stage/render/GraphicPerformanceManager.h"

MISSING auto DevicePerformanceEvaluator::SetEvaluation(bool evaluate) -> void {}
MISSING auto GraphicPerformanceManager::Instance() -> GraphicPerformanceManager* { return {}; }
MISSING auto GraphicPerformanceManager::OnSetupForOffGame(bool menus) -> void {}
MISSING auto GraphicPerformanceManager::OnStartGame() -> void {}
