#include "engine/program/DrivenRun.h"

#include <sys/mman.h>
#include <unistd.h>

#include <cstdio>
#include <cstdlib>
#include <thread>

#include "engine/audio/Audio.h"
#include "engine/audio/Recording.h"
#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "engine/base/Workers.h"
#include "engine/device/DeviceProfile.h"
#include "engine/program/Driver.h"
#include "engine/program/Program.h"
#include "engine/program/Window.h"
#include "engine/scene/World.h"
#include "engine/storage/Files.h"
#include "engine/storage/TemporaryData.h"

namespace engine {

// The environment variable with the number of the open file in which a run passes its state to the next one.
static constexpr const char* kHandOver = "QUIBBLETON_RESUME";

static Json TakeHandOver() {
    const char* variable = std::getenv(kHandOver);
    int descriptor;
    if (!variable || !Parse(variable, descriptor)) return {};
    unsetenv(kHandOver);
    std::string text;
    Json state;
    if (Files::Read(Str("/proc/self/fd/", descriptor), text)) ParseJson(text, state);
    close(descriptor);
    return state;
}

DrivenRun::DrivenRun(std::vector<std::string> arguments)
    : arguments_(std::move(arguments)), handedOver_(TakeHandOver()) {
    away_ = handedOver_["away"].Number();
    dateShift = handedOver_["dateShift"].Number();
    if (handedOver_["offline"].Bool()) DeviceProfile::Current().reachability = Reachability::None;
    if (Program::Options().dataFolder.empty()) ownData_ = std::make_unique<TemporaryData>(handedOver_["data"].Text());
}

DrivenRun::~DrivenRun() = default;

int64_t DrivenRun::UnixMicroseconds() {
    constexpr int64_t firstSecond = 1'790'000'000;
    return firstSecond * 1'000'000 + static_cast<int64_t>((awake_ + away_ + dateShift) * 1e6);
}

void DrivenRun::Pass(double seconds, bool asleep) {
    (seconds < 0 ? dateShift : asleep ? away_ : awake_) += seconds;
}

void DrivenRun::Restart(const Json& progress, double seconds) {
    const std::string state = Json(JsonObject{{"progress", progress},
                                              {"restarts", Restarts() + 1},
                                              {"away", away_ + awake_ + seconds},
                                              {"dateShift", dateShift},
                                              {"offline", DeviceProfile::Current().reachability == Reachability::None},
                                              {"data", Files::DataFolder()}})
                                  .WriteCompact();
    const int descriptor = memfd_create("resume", 0);
    if (descriptor < 0 || write(descriptor, state.data(), state.size()) != std::ssize(state)) return;
    setenv(kHandOver, ToText(descriptor).c_str(), 1);
    std::vector<char*> arguments;
    for (std::string& argument : arguments_) arguments.push_back(argument.data());
    arguments.push_back(nullptr);
    std::fflush(nullptr);
    execv("/proc/self/exe", arguments.data());
}

bool DrivenRun::Play(const std::string& firstScene, Window* window) {
    const ProgramOptions& options = Program::Options();
    const bool records = !options.record.empty();
    if (records && !Audio::OpenForListening()) return false;
    Recording recording;

    DriverHost host;
    host.frame = [&](double seconds) {
        awake_ += seconds;
        Program::RunFrame();
        if (records) recording.Listen(seconds);
    };
    host.pass = [this](double seconds, bool asleep) { Pass(seconds, asleep); };
    if (window)
        host.handOver = [&](const std::function<bool()>& ends) {
            Audio::Open();
            for (auto due = std::chrono::steady_clock::now(); !World::IsQuitting() && !ends();) {
                window->ReadEvents();
                host.frame(Driver::kFrame);
                due = std::max(due + std::chrono::microseconds(1'000'000 / 60), std::chrono::steady_clock::now());
                std::this_thread::sleep_until(due);
            }
        };
    host.close = [&] {
        if (records && !recording.Save(options.record))
            Log::Error(Str("the recording can't be written to ", options.record));
        Program::End();
    };
    host.restart = [this](const Json& progress, double seconds) { Restart(progress, seconds); };

    Workers::WorkAtOnce();  // so that it makes no difference how fast they are
    Time::UseClock(this);
    Program::Begin(firstScene);
    const bool held =
        handedOver_.IsNull() ? Driver::Play(options.drive, host) : Driver::Resume(handedOver_["progress"], host);
    Time::UseClock(nullptr);
    return held;
}

}  // namespace engine
