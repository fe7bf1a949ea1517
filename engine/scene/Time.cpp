#include "engine/scene/Time.h"

#include <algorithm>
#include <chrono>
#include <ctime>

namespace engine {

namespace {

class MachineClock final : public ClockSource {
public:
    double Monotonic() override { return Read(CLOCK_MONOTONIC); }
    double SinceBoot() override { return Read(CLOCK_BOOTTIME); }
    int64_t UnixMicroseconds() override {
        using namespace std::chrono;
        return duration_cast<microseconds>(system_clock::now().time_since_epoch()).count();
    }
    int LocalOffsetSeconds() override {
        time_t now = std::time(nullptr);
        tm local{};
        localtime_r(&now, &local);
        return static_cast<int>(local.tm_gmtoff);
    }

private:
    static double Read(clockid_t clock) {
        timespec t{};
        clock_gettime(clock, &t);
        return static_cast<double>(t.tv_sec) + static_cast<double>(t.tv_nsec) * 1e-9;
    }
};

constexpr double kStep = 1.0 / 60;
constexpr int64_t kTicksAtUnixStart = 621'355'968'000'000'000;

MachineClock machine;
ClockSource* source = &machine;

struct State {
    double start = source->Monotonic();
    double sceneLoaded = start;
    double last = start;
    double now = 0, delta = 0, unscaledNow = 0, unscaledDelta = 0, smooth = kStep;
    double fixedNow = 0, fixedDue = 0;
    float scale = 1, fixedDelta = static_cast<float>(kStep), maxDelta = 1.0f / 12;
    int frames = 0, fixedSteps = 0;
    bool inFixedStep = false;
};
State& Clock() {
    static State state;
    return state;
}

}  // namespace

double Time::Now() {
    return Clock().inFixedStep ? Clock().fixedNow : Clock().now;
}
float Time::Delta() {
    return Clock().inFixedStep ? Clock().fixedDelta : static_cast<float>(Clock().delta);
}
float Time::Scale() {
    return Clock().scale;
}
void Time::SetScale(float scale) {
    if (scale == scale) Clock().scale = std::max(scale, 0.0f);
}
float Time::FixedDelta() {
    return Clock().fixedDelta;
}
void Time::SetFixedDelta(float seconds) {
    if (seconds == seconds) Clock().fixedDelta = std::max(seconds, 0.0f);
}
float Time::MaxDelta() {
    return Clock().maxDelta;
}
void Time::SetMaxDelta(float seconds) {
    if (seconds > 0) Clock().maxDelta = seconds;
}
int Time::FixedSteps() {
    return Clock().fixedSteps;
}
double Time::UnscaledNow() {
    return Clock().unscaledNow;
}
float Time::UnscaledDelta() {
    return static_cast<float>(Clock().unscaledDelta);
}
float Time::UnscaledStep() {
    return std::min(UnscaledDelta(), MaxDelta());
}
float Time::SmoothDelta() {
    return static_cast<float>(Clock().smooth);
}
int Time::FrameCount() {
    return Clock().frames;
}
double Time::SinceSceneLoad() {
    return source->Monotonic() - Clock().sceneLoaded;
}

double Time::SinceStartup() {
    return source->Monotonic() - Clock().start;
}
double Time::SinceBoot() {
    return source->SinceBoot();
}
int Time::TickCount() {
    return static_cast<int>(static_cast<uint32_t>(static_cast<int64_t>(source->SinceBoot() * 1000)));
}
int64_t Time::UnixMilliseconds() {
    return source->UnixMicroseconds() / 1000;
}
int64_t Time::UtcTicks() {
    return kTicksAtUnixStart + source->UnixMicroseconds() * 10;
}
int64_t Time::LocalTicks() {
    return UtcTicks() + source->LocalOffsetSeconds() * int64_t{10'000'000};
}

void Time::UseClock(ClockSource* newSource) {
    source = newSource ? newSource : &machine;
    Reset();
}

void Time::Reset() {
    Clock() = State{};
}

void Time::BeginFrame() {
    State& c = Clock();
    double real = source->Monotonic();
    c.unscaledDelta = std::max(real - c.last, 0.0);
    c.last = real;
    c.unscaledNow = real - c.start;
    c.delta = std::min<double>(c.unscaledDelta * c.scale, c.maxDelta);
    c.now += c.delta;
    c.smooth += (c.delta - c.smooth) * 0.2;
    c.fixedDue += c.delta;
    c.fixedSteps = 0;
    ++c.frames;
}

bool Time::TakeFixedStep() {
    State& c = Clock();
    constexpr double tolerance = 1e-6;  // frames of exactly one step get exactly one
    if (c.scale == 0 || c.fixedDelta < 1e-5f || c.fixedDue + tolerance < c.fixedDelta) return false;
    c.fixedDue -= c.fixedDelta;
    c.fixedNow = c.now - c.fixedDue;
    c.inFixedStep = true;
    ++c.fixedSteps;
    return true;
}

void Time::EndFixedSteps() {
    Clock().inFixedStep = false;
}
void Time::SceneLoaded() {
    Clock().sceneLoaded = source->Monotonic();
}

void Time::SkipAbsence() {
    State& c = Clock();
    c.last = source->Monotonic();
    c.unscaledNow = c.last - c.start;
}

}  // namespace engine
