#include "stage/render/FPSAnalyzer.h"

#include <algorithm>
#include <cmath>
#include <numeric>

#include "engine/scene/Time.h"
#include "engine/scene/Type.h"

DESCRIBE(FPSAnalyzer) {
    FIELDS(timeStep, iterationsBeforeEvaluateChange, fpsChangeRange, variationsBufferSize, fluctuationBufferSize,
           fluctuationChangeRange);
}

// Of more than three rates, the lowest and the highest don't count.
static float TrimmedMean(std::vector<float> rates) {
    std::ranges::sort(rates);
    const int trimmed = rates.size() > 3 ? 1 : 0;
    return std::accumulate(rates.begin() + trimmed, rates.end() - trimmed, 0.0f) /
           static_cast<float>(std::ssize(rates) - 2 * trimmed);
}

void FPSAnalyzer::OnEnable() {
    windows_.clear();
    frameCount_ = 0;
    totalTime_ = fps_ = fpsAvg_ = 0;
}

// In unscaled time: slow motion doesn't make a device faster.
void FPSAnalyzer::OnFrame() {
    ++frameCount_;
    totalTime_ += engine::Time::UnscaledDelta();
    if (totalTime_ <= timeStep) return;
    fps_ = static_cast<float>(frameCount_) / totalTime_;
    frameCount_ = 0;
    totalTime_ = 0;
    windows_.push_back(fps_);
    if (std::ssize(windows_) >= iterationsBeforeEvaluateChange) Evaluate();
}

void FPSAnalyzer::Evaluate() {
    fpsAvg_ = TrimmedMean(std::exchange(windows_, {}));
    if (currentRefFps_ > 0) {
        if (std::abs(fpsAvg_ - currentRefFps_) <= std::max(fpsChangeRange, 0.5f)) return Register(FpsVariation::Steady);
        Register(fpsAvg_ > currentRefFps_ ? FpsVariation::Improvent : FpsVariation::Worsening);
        OnFpsChanged.Invoke(this, {fpsAvg_, currentRefFps_});
    }
    currentRefFps_ = fpsAvg_;
}

void FPSAnalyzer::Register(FpsVariation variation) {
    variations_.push_front(variation);
    if (std::ssize(variations_) > variationsBufferSize) variations_.pop_back();
}

int FPSAnalyzer::GetIntFps() const {
    return engine::RoundToInt(fps_);
}

FPSAnalyzer::FpsVariation FPSAnalyzer::GetLastVariation() const {
    return variations_.empty() ? FpsVariation::NotRegistered : variations_.front();
}

void FPSAnalyzer::EvaluateFpsFluctuations() {
    averages_.push_back(fpsAvg_);
    if (std::ssize(averages_) < fluctuationBufferSize) return;
    isFluctuating_ = std::ranges::any_of(
        averages_, [&](float average) { return std::abs(average - averages_.front()) > fluctuationChangeRange; });
    averages_.clear();
}
