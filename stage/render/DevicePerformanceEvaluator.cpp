#include "stage/render/DevicePerformanceEvaluator.h"

#include <algorithm>

#include "engine/program/Program.h"
#include "engine/scene/Type.h"
#include "engine/storage/Settings.h"
#include "stage/render/FPSAnalyzer.h"

DESCRIBE(DevicePerformanceEvaluator) {
    FIELDS(fpsAnalyzer, underperformingFps, goodFps, performanceGroups, evaluationPeriod, waitPeriod, maxFluctuations,
           useLockUnlockSystem, lockChangeLimit, canFluctuateAtFirstTime, evaluateAtStart);
}

void DevicePerformanceEvaluator::OnCreate() {
    Initialize();
    SetEvaluation(evaluateAtStart);
    StartRoutine(Evaluate());
}

void DevicePerformanceEvaluator::Initialize() {
    if (performanceGroup_ > 0) return;
    performanceGroups = std::max(performanceGroups, 1);
    const int stored = engine::Settings::Shared().GetInt(PERF_GROUP_KEY, -1);
    performanceGroup_ = stored < 0 ? performanceGroups : std::clamp(stored, 1, performanceGroups);
    fluctuations_ = stored >= 0 || canFluctuateAtFirstTime ? maxFluctuations : 0;
}

int DevicePerformanceEvaluator::GetPerformanceGroup() {
    DevicePerformanceEvaluator* self = Get();
    if (!self) return 1;
    self->Initialize();
    return self->performanceGroup_;
}

int DevicePerformanceEvaluator::GetMaxPerformanceGroup() {
    return Get() ? std::max(Get()->performanceGroups, 1) : 1;
}

float DevicePerformanceEvaluator::GetPerformanceMark() {
    const int groups = GetMaxPerformanceGroup();
    return groups < 2 ? 1 : static_cast<float>(GetPerformanceGroup() - 1) / static_cast<float>(groups - 1);
}

// A run driven by a script has its own clock, which says nothing about the device.
void DevicePerformanceEvaluator::SetEvaluation(bool evaluate) {
    DevicePerformanceEvaluator* self = Get();
    if (!self) return;
    self->evaluationActive_ = evaluate && self->fpsAnalyzer && !engine::Program::IsDriven();
    if (self->fpsAnalyzer) self->fpsAnalyzer->SetEnabled(self->evaluationActive_);
    if (evaluate) self->changesInThisUnlock_ = 0;
}

engine::Routine DevicePerformanceEvaluator::Evaluate() {
    for (;;) {
        co_await engine::Seconds(evaluationPeriod);
        // Before this match's first average, the reference rate comes from the last match, maybe from another group.
        if (!evaluationActive_ || fpsAnalyzer->GetFpsAvg() <= 0) continue;
        const int group = NextGroup(fpsAnalyzer->GetCurrentRefFps());
        if (group == performanceGroup_) continue;
        ChangeGroup(group);
        co_await engine::Seconds(waitPeriod);
    }
}

int DevicePerformanceEvaluator::NextGroup(float fps) {
    const bool mayFall = !useLockUnlockSystem || changesInThisUnlock_ < lockChangeLimit;
    if (mayFall && fps < underperformingFps && performanceGroup_ > 1) {
        ++changesInThisUnlock_;
        if (std::exchange(isGoingUp_, false)) --fluctuations_;
        return performanceGroup_ - 1;
    }
    if (fluctuations_ > 0 && fps > goodFps && performanceGroup_ < performanceGroups) {
        isGoingUp_ = true;
        return performanceGroup_ + 1;
    }
    return performanceGroup_;
}

void DevicePerformanceEvaluator::ChangeGroup(int group) {
    const int oldGroup = std::exchange(performanceGroup_, group);
    engine::Settings::Shared().SetInt(PERF_GROUP_KEY, group);
    engine::Settings::Shared().Save();
    OnPerformanceGroupChanged.Invoke(this, {group, oldGroup, performanceGroups});
}
