#pragma once
// Measures frames a second, and keeps a reference rate that only moves on a real change.
#include <deque>
#include <vector>

#include "engine/scene/Component.h"
#include "engine/scene/Event.h"

class FPSAnalyzer : public engine::Component {
public:
    enum class FpsVariation { NotRegistered, Steady, Improvent, Worsening };
    struct OnFpsChangedEventArgs {
        float fps = 0, oldFps = 0;
    };

    float timeStep = 1;                      // seconds of one window
    int iterationsBeforeEvaluateChange = 5;  // windows of one average
    float fpsChangeRange = 3;                // an average within this of the reference is no change
    int variationsBufferSize = 10;
    int fluctuationBufferSize = 10;
    float fluctuationChangeRange = 2;
    engine::Event<FPSAnalyzer*, OnFpsChangedEventArgs> OnFpsChanged;

    float GetFps() const { return fps_; }  // of the last window
    int GetIntFps() const;
    float GetCurrentRefFps() const { return currentRefFps_; }  // 0 before the first average
    float GetFpsAvg() const { return fpsAvg_; }
    FpsVariation GetLastVariation() const;
    // The newest first.
    std::vector<FpsVariation> GetVariations() const { return {variations_.begin(), variations_.end()}; }
    void EvaluateFpsFluctuations();  // stores the average; when enough are stored, updates IsFluctuating()
    bool IsFluctuating() const { return isFluctuating_; }

    void OnEnable() override;
    void OnFrame() override;

private:
    void Evaluate();
    void Register(FpsVariation variation);

    int frameCount_ = 0;
    float totalTime_ = 0;
    float fps_ = 0, fpsAvg_ = 0, currentRefFps_ = 0;
    std::vector<float> windows_, averages_;
    std::deque<FpsVariation> variations_;
    bool isFluctuating_ = false;
};
