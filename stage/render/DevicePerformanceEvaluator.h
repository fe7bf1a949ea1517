#pragma once
// How much the device can draw: a group from 1 to the best. It falls when a match runs slowly, may rise in a later run,
// and is kept in the settings.
#include "core/Manager.h"
#include "engine/scene/Event.h"
#include "engine/scene/Routine.h"

class FPSAnalyzer;

class DevicePerformanceEvaluator : public Manager<DevicePerformanceEvaluator> {
public:
    static constexpr const char* PERF_GROUP_KEY = "device_perf_group";
    struct OnPerformanceGroupChangedEventArgs {
        int group = 0, oldGroup = 0, maxGroup = 0;
    };

    engine::Ref<FPSAnalyzer> fpsAnalyzer;
    float underperformingFps = 30, goodFps = 54;
    int performanceGroups = 1;
    float evaluationPeriod = 5;
    float waitPeriod = 5;     // seconds of rest after a change
    int maxFluctuations = 1;  // after this many rises that were followed by a fall, it rises no more in this run
    bool useLockUnlockSystem = true;
    int lockChangeLimit = 1;  // how often the group may fall in one match
    bool canFluctuateAtFirstTime = false;
    bool evaluateAtStart = false;
    engine::Event<DevicePerformanceEvaluator*, OnPerformanceGroupChangedEventArgs> OnPerformanceGroupChanged;

    // A scene without an evaluator has one group.
    static int GetPerformanceGroup();
    static int GetMaxPerformanceGroup();
    static bool GetIsBestPerformance() { return GetPerformanceGroup() == GetMaxPerformanceGroup(); }
    static bool GetIsWorstPerformance() { return GetPerformanceGroup() == 1; }
    static float GetPerformanceMark();         // 0 to 1, the best
    static void SetEvaluation(bool evaluate);  // the frame rate counts during matches only

    void OnCreate() override;

private:
    void Initialize();
    engine::Routine Evaluate();
    int NextGroup(float fps);
    void ChangeGroup(int group);

    int performanceGroup_ = 0;  // 0 until it is initialized
    int fluctuations_ = 0;      // how many rises may still be followed by a fall; at 0 it rises no more
    int changesInThisUnlock_ = 0;
    bool isGoingUp_ = false;
    bool evaluationActive_ = false;
};
