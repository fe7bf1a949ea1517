#pragma once
// How much the device can draw.
class DevicePerformanceEvaluator {
public:
    static float GetPerformanceMark() { return 1; }  // 0 to 1, the best
    static bool GetIsBestPerformance() { return GetPerformanceMark() >= 1; }
    static void SetEvaluation(bool evaluate);  // the frame rate counts during matches only
};
