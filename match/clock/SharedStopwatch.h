#pragma once
// Named stopwatches that code may leave in place for timing. They are switched off: every measure is -1.
#include <cstdint>
#include <string_view>

class SharedStopwatch {
public:
    using Id = std::string_view;
    static constexpr int64_t kNotMeasured = -1;

    static void Start(Id, bool /*logOnConsole*/ = false) {}
    static void Pause(Id) {}
    static void Resume(Id) {}
    static void Stop(Id) {}
    static int64_t Measure(Id, bool /*logOnConsole*/ = false) { return kNotMeasured; }
    static int64_t MeasureAndStop(Id, bool /*logOnConsole*/ = false) { return kNotMeasured; }
    static int64_t SaveMeasure(Id) { return kNotMeasured; }
    static int64_t SaveMeasureAndStop(Id) { return kNotMeasured; }
    static int64_t GetSavedMeasure(Id, bool /*logOnConsole*/ = false) { return kNotMeasured; }
    static int64_t DeleteSavedMeasure(Id, bool /*logOnConsole*/ = false) { return kNotMeasured; }
};
