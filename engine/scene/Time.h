#pragma once
// Every clock that the game reads. Moments are doubles: after some days a float no longer tells one frame from the
// next. Durations may be floats.
#include <cstdint>

namespace engine {

// Where all clocks get their time from. Driven runs and tests use a ManualClock.
class ClockSource {
public:
    virtual ~ClockSource() = default;
    virtual double Monotonic() = 0;          // seconds
    virtual double SinceBoot() = 0;          // seconds, sleep included
    virtual int64_t UnixMicroseconds() = 0;  // UTC
    virtual int LocalOffsetSeconds() = 0;    // local time minus UTC
};

// A clock that changes only in Advance().
class ManualClock : public ClockSource {
public:
    explicit ManualClock(int64_t unixSeconds = 1'790'000'000) : start_(unixSeconds * 1'000'000) {}
    void Advance(double seconds) { now_ += seconds; }
    double Monotonic() override { return now_; }
    double SinceBoot() override { return 1000 + now_; }
    int64_t UnixMicroseconds() override { return start_ + static_cast<int64_t>(now_ * 1e6); }
    int LocalOffsetSeconds() override { return 0; }

private:
    double now_ = 0;
    int64_t start_;
};

class Time {
public:
    // Game time of the frame: scaled, stopped at scale 0. Within a fixed step, Now() and Delta() are the step's.
    static double Now();
    static float Delta();
    static float Scale();
    static void SetScale(float scale);  // below 0 counts as 0; NaN is ignored
    static float FixedDelta();          // length of a fixed step in game time; at 0 none are taken
    static void SetFixedDelta(float seconds);
    static float MaxDelta();  // no frame counts as longer than this
    static void SetMaxDelta(float seconds);

    static int FixedSteps();  // taken in this frame so far

    // Real time at the start of the frame. It includes time in the background, but no frame's delta does.
    static double UnscaledNow();
    static float UnscaledDelta();
    static float UnscaledStep();  // the same, but never above MaxDelta(): for animations and effects
    static float SmoothDelta();   // game time of a frame, averaged over the last ones
    static int FrameCount();
    static double SinceSceneLoad();  // real seconds since the last scene was loaded, read at each call

    // Read from the clock at each call: these run on within a frame, and at scale 0.
    static double SinceStartup();
    static double SinceBoot();          // goes on while the device sleeps
    static int TickCount();             // milliseconds since boot in 32 bits: may be negative
    static int64_t UnixMilliseconds();  // UTC
    static int64_t UtcTicks();          // 100 ns since the year 1
    static int64_t LocalTicks();

    static void UseClock(ClockSource* source);  // nullptr: the machine's own clocks. Times start again at 0.

private:
    friend class World;
    friend class ContentReader;
    static void BeginFrame();
    static bool TakeFixedStep();  // true as often as a fixed step is due in this frame
    static void EndFixedSteps();
    static void SceneLoaded();
    static void SkipAbsence();
    static void Reset();
};

}  // namespace engine
