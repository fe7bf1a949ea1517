#pragma once
// A stopwatch in milliseconds that can be paused, on one of three clocks.
#include <cstdint>

#include "engine/scene/DateTime.h"

class SStopwatch {
public:
    enum class SType { EngineTime, SystemTime, ServerTime };  // game time, the device's clock, the server's clock

    explicit SStopwatch(SType type) : type_(type) {}

    // Starts after `timeDisplacement` milliseconds, or goes on after a pause. If it is running, only its start changes.
    void Start(uint64_t timeDisplacement = 0);
    // The same, with the time at which it reads 0. A time in the past counts as now.
    void StartFromServerTime(double fromServerUnixTime);  // milliseconds
    void StartFromDate(engine::DateTime fromDate);        // on the server's clock
    void StartFromGameTime(double fromGameTime);          // seconds
    void Stop();                                          // a pause
    void Reset();                                         // to 0, not running
    bool IsRunning() const { return started_ && !stopped_; }
    bool IsPaused() const { return stopped_; }
    double TotalStoppedAmount() const;   // total length of all pauses, in milliseconds
    double ElapsedMilliseconds() const;  // negative before a start in the future

private:
    void StartIn(double milliseconds);
    double Now() const;  // in milliseconds

    SType type_;
    double start_ = 0;  // on its clock
    double pauseStart_ = 0;
    double pauses_ = 0;  // total length of the finished pauses
    bool started_ = false, stopped_ = false;
};
