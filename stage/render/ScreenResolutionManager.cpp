#include "stage/render/ScreenResolutionManager.h"

#include "core/TimeManager.h"
#include "engine/device/DeviceProfile.h"
#include "engine/draw/Screen.h"
#include "engine/program/Program.h"
#include "engine/scene/Type.h"

DESCRIBE(ScreenResolutionManager) {
    FIELDS(SetMaximumOnAndroid, OptimizeOnAndroid, SetMaximumOnIOs, OptimizeOnIOs, maximumHeight, lowFpsEdge,
           secondsWithLowFpsBeforeOptimization, optimizationFactorStepMultiplier, minimumOptimizationFactor,
           maxMonitoringTime);
}

void ScreenResolutionManager::OnStart() {
    const bool isIos = engine::DeviceProfile::Current().platform == engine::Platform::Ios;
    if (isIos ? SetMaximumOnIOs : SetMaximumOnAndroid) SetMaximumResolution(maximumHeight);
    if (!(isIos ? OptimizeOnIOs : OptimizeOnAndroid) || engine::Program::IsDriven()) SetEnabled(false);
}

void ScreenResolutionManager::OnEnd() {
    engine::Screen::SetRenderScale(1);
}

void ScreenResolutionManager::SetMaximumResolution(int height) {
    if (height >= engine::Screen::Height()) return;
    originalScale_ = static_cast<float>(height) / engine::Screen::Size().y;
    engine::Screen::SetRenderScale(originalScale_);
}

void ScreenResolutionManager::OnFrame() {
    constexpr float kWindow = 2;  // seconds
    if (TimeManager::time() > maxMonitoringTime) return SetEnabled(false);
    ++frameCount_;
    totalTime_ += TimeManager::deltaTime();
    if (totalTime_ <= kWindow) return;
    const int fps = engine::RoundToInt(static_cast<float>(frameCount_) / totalTime_);
    frameCount_ = 0;
    totalTime_ = 0;
    slowWindows_ = fps < lowFpsEdge ? slowWindows_ + 1 : 0;
    if (slowWindows_ > secondsWithLowFpsBeforeOptimization) Optimize();
}

void ScreenResolutionManager::Optimize() {
    const float factor = optimizationFactor_ * optimizationFactorStepMultiplier;
    if (factor < minimumOptimizationFactor) return;
    slowWindows_ = 0;
    optimizationFactor_ = factor;
    engine::Screen::SetRenderScale(originalScale_ * factor);
}
