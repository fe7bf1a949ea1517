#pragma once
#include <functional>
#include <memory>
#include <source_location>

#include "engine/scene/Ref.h"

namespace tessaron::promotionsystem {

class TimerTicks;

// Calls `run` at an interval of real time, on the main thread, until the timer is stopped or destroyed.
class CSTimer {
public:
    explicit CSTimer(int time_ms);
    CSTimer(const CSTimer&) = delete;
    ~CSTimer() { stop(); }

    static std::shared_ptr<CSTimer> delay(std::function<void()> f, int time_ms);  // once; need not be kept
    static double stamp();                                                        // milliseconds since 1970, UTC

    // Calls f, and traces how long it took.
    template <class F>
    static decltype(auto) measure(F&& f, std::source_location pos = std::source_location::current()) {
        struct Stopwatch {
            std::source_location pos;
            double start = stamp();
            ~Stopwatch() { Trace(pos, stamp() - start); }
        } stopwatch{pos};
        return f();
    }

    void setRun(std::function<void()> cb) { run = std::move(cb); }
    void runRun();
    void stop();

    std::function<void()> run = [] {};

private:
    static void Trace(const std::source_location& pos, double milliseconds);

    engine::Ref<TimerTicks> ticks_;  // nullptr once it is stopped
};

}  // namespace tessaron::promotionsystem
