#pragma once
// A stopwatch in milliseconds that can be paused, on one of three clocks.
#include <cstdint>

#include "engine/scene/DateTime.h"

class SStopwatch {
public:
    enum class SType { EngineTime, SystemTime, ServerTime };  // game time, the device's clock, the server's clock

    explicit SStopwatch(SType type) : type_(type) {}

    // Starts, after so many milliseconds, or goes on after a pause. A running one only gets a new start.
    void Start(uint64_t timeDisplacement = 0);
    // The same with the moment at which it reads 0; now, when that has passed.
    void StartFromServerTime(double fromServerUnixTime);  // milliseconds
    void StartFromDate(engine::DateTime fromDate);        // on the server's clock
    void StartFromGameTime(double fromGameTime);          // seconds
    void Stop();                                          // a pause
    void Reset();                                         // to 0, not running
    bool IsRunning() const { return started_ && !stopped_; }
    bool IsPaused() const { return stopped_; }
    double TotalStoppedAmount() const;   // milliseconds of all pauses
    double ElapsedMilliseconds() const;  // below 0 until a start that lies ahead

private:
    void StartIn(double milliseconds);
    double Now() const;  // in milliseconds

    SType type_;
    double start_ = 0;  // on its clock
    double pauseStart_ = 0;
    double pauses_ = 0;  // that are over
    bool started_ = false, stopped_ = false;
};
