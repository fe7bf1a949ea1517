#pragma once
// Caps the height at which the screen is drawn, and lowers it further while the first minute runs slowly. Touches and
// layout keep the screen's own pixels.
#include "engine/scene/Component.h"

class ScreenResolutionManager : public engine::Component {
public:
    bool SetMaximumOnAndroid = true;  // the fields for Android hold on a desktop too
    bool OptimizeOnAndroid = true;
    bool SetMaximumOnIOs = true;
    bool OptimizeOnIOs = true;
    int maximumHeight = 1920;
    int lowFpsEdge = 29;
    int secondsWithLowFpsBeforeOptimization = 5;  // counted in windows of two seconds
    float optimizationFactorStepMultiplier = 0.75f;
    float minimumOptimizationFactor = 0.4f;
    float maxMonitoringTime = 60;

    void OnStart() override;
    void OnFrame() override;
    void OnEnd() override;

private:
    void SetMaximumResolution(int height);
    void Optimize();

    float originalScale_ = 1;  // share of the screen's height that the cap allows
    float optimizationFactor_ = 1;
    int frameCount_ = 0;
    float totalTime_ = 0;
    int slowWindows_ = 0;  // in a row
};
