// The driver's steps for time, the device, fingers and pictures.
#include <algorithm>
#include <chrono>
#include <cstdio>
#include <ctime>
#include <filesystem>
#include <optional>

#include "engine/base/Text.h"
#include "engine/device/DeviceProfile.h"
#include "engine/draw/gpu/GraphicsDevice.h"
#include "engine/draw/Screen.h"
#include "engine/input/Input.h"
#include "engine/program/Driver.h"
#include "engine/scene/Value.h"
#include "engine/scene/World.h"
#include "engine/storage/Files.h"
#include "engine/storage/Settings.h"

namespace engine {
namespace {

// --- Time and the device

const DriverStep runStep("run", [](Driver& driver, Words& words) { driver.Run(words.Seconds()); });

const DriverStep skipStep("skip", [](Driver& driver, Words& words) {
    const double direction = words.Take("back") ? -1 : 1;
    driver.Pass(direction * words.Seconds(), true);
    if (driver.HasBegun()) driver.Frame();
});

const DriverStep minimiseStep("minimise", [](Driver& driver, Words& words) { driver.Minimise(words.Seconds()); });

const DriverStep restartStep("restart", [](Driver& driver, Words& words) {
    const bool kill = words.Take("kill");
    const double seconds = words.Seconds(0);
    words.Finish();
    driver.Restart(seconds, kill);
});

const DriverStep offlineStep("offline",
                             [](Driver&, Words&) { DeviceProfile::Current().reachability = Reachability::None; });
const DriverStep onlineStep("online", [](Driver&, Words&) {
    DeviceProfile::Current().reachability = Reachability::LocalNetwork;
});

const DriverStep byHandStep("byhand", [](Driver& driver, Words& words) {
    driver.HandOver(words.Take("until") ? driver.ReadCondition(words) : Driver::Test());
});

const DriverStep settingStep("setting", [](Driver& driver, Words& words) {
    const std::string key = words.Next();
    const bool isNumber = words.NextIsNumber();
    const std::string value = driver.ReadText(words);
    Settings& settings = Settings::Shared();
    int whole;
    float fraction;
    if (isNumber && Parse(value, whole))
        settings.SetInt(key, whole);
    else if (isNumber && Parse(value, fraction))
        settings.SetFloat(key, fraction);
    else
        settings.SetText(key, value);
    settings.Save();
});

const DriverStep sceneStep("scene", [](Driver& driver, Words& words) {
    const auto load = World::LoadScene(words.Next(), false);
    while (!load->done) driver.Frame();
    if (load->failed) throw StepFailure(Str("there is no scene ", load->name));
});

// --- Fingers and keys

Driver::Stroke ReadStroke(Words& words) {
    Driver::Stroke stroke;
    stroke.from = Vector2{words.Number(), words.Number()} * Screen::Size();
    stroke.to = Vector2{words.Number(), words.Number()} * Screen::Size();
    return stroke;
}

const DriverStep swipeStep("swipe", [](Driver& driver, Words& words) {
    Driver::Stroke stroke = ReadStroke(words);
    stroke.seconds = words.Seconds();
    stroke.bow = words.Number(0) * Screen::Size().x;
    driver.Swipe(stroke);
});

const DriverStep dragStep("drag", [](Driver& driver, Words& words) {
    Driver::Stroke stroke = ReadStroke(words);
    stroke.seconds = words.Seconds(0.4);
    stroke.rest = 0.3;
    driver.Swipe(stroke);
});

const DriverStep keyStep("key", [](Driver& driver, Words& words) {
    static const std::map<std::string, Key> keys = {
        {"back", Key::Back}, {"enter", Key::Enter}, {"delete", Key::Delete}, {"backspace", Key::Backspace},
        {"left", Key::Left}, {"right", Key::Right}, {"home", Key::Home},     {"end", Key::End}};
    const std::string name = words.Next();
    if (!keys.contains(name)) throw StepFailure(Str("no key is called '", name, "'"));
    for (int times = words.AtEnd() ? 1 : words.Count(); times > 0; --times) {
        Input::PressKey(keys.at(name));
        driver.Frame();
    }
});

const DriverStep typeStep("type", [](Driver& driver, Words& words) {
    for (char32_t letter : ToUtf32(driver.ReadText(words))) {
        Input::TypeText(ToUtf8(std::u32string(1, letter)));
        driver.Frame();
    }
});

// --- Pictures and measurements

void SavePicture(const Image& image, const std::string& file) {
    if (const std::string folder = std::filesystem::path(file).parent_path(); !folder.empty())
        Files::MakeFolder(folder);
    if (!image.SavePng(file)) throw StepFailure(Str("the picture can't be written to ", file));
}

const DriverStep pictureStep("picture", [](Driver& driver, Words& words) {
    const std::string file = words.Next();
    SavePicture(driver.DrawnFrame(), file);
});

const DriverStep phasesStep("phases", [](Driver& driver, Words& words) {
    constexpr int across = 4;
    const std::string file = words.Next();
    std::vector<double> moments = {words.Seconds()};
    while (!words.AtEnd()) moments.push_back(words.Seconds());
    const int count = static_cast<int>(moments.size());
    Image sheet(std::min(count, across) * Screen::Width(), (count + across - 1) / across * Screen::Height());
    int frames = 0, place = 0;
    for (double moment : moments) {
        while (++frames < RoundToInt(moment / Driver::kFrame)) driver.Frame();
        sheet.Paste(driver.DrawnFrame(), place % across * Screen::Width(), place / across * Screen::Height());
        ++place;
    }
    SavePicture(sheet, file);
});

// Each frame is read back, as a window would do. On a busy machine, the processor time says more than the real time.
const DriverStep measureStep("measure", [](Driver& driver, Words& words) {
    const int frames = std::max(1, RoundToInt(words.Seconds() / Driver::kFrame));
    driver.DrawnFrame();  // shaders are compiled when they are first needed
    const auto start = std::chrono::steady_clock::now();
    const std::clock_t workAtStart = std::clock();
    for (int i = 0; i < frames; ++i) driver.DrawnFrame();
    const std::chrono::duration<double> passed = std::chrono::steady_clock::now() - start;
    const double work = static_cast<double>(std::clock() - workAtStart) / CLOCKS_PER_SEC;
    const GraphicsDevice::Counts& counts = GraphicsDevice::FrameCounts();
    std::printf("%.0f frames a second, %.1f ms of all processors for each; %d draw calls, %d triangles\n",
                frames / passed.count(), 1000 * work / frames, counts.drawCalls, counts.triangles);
});

const DriverStep drawStep("draw", [](Driver&, Words& words) {
    const bool on = words.Take("on");
    if (!on && !words.Take("off")) throw StepFailure("the step is 'draw on' or 'draw off'");
    GraphicsDevice::SetScreenWatched(on);
});

// How long frames take, in real time and in the main thread's processor time. Measured from the first `timing` on.
struct FrameTimes {
    struct Measure {
        clockid_t clock;
        double start = 0, sum = 0, longest = 0;  // milliseconds

        double Now() const {
            timespec now;
            clock_gettime(clock, &now);
            return static_cast<double>(now.tv_sec) * 1e3 + static_cast<double>(now.tv_nsec) / 1e6;
        }
        void Stop() {
            const double taken = Now() - start;
            sum += taken;
            longest = std::max(longest, taken);
        }
    };
    Measure wall{CLOCK_MONOTONIC}, work{CLOCK_THREAD_CPUTIME_ID};
    int frames = 0;
};
std::optional<FrameTimes> frameTimes;

const AtPhase startTiming(Phase::Input, -1000, [] {
    if (!frameTimes) return;
    frameTimes->wall.start = frameTimes->wall.Now();
    frameTimes->work.start = frameTimes->work.Now();
});
const AtPhase stopTiming(Phase::End, 1000, [] {
    if (!frameTimes) return;
    if (GraphicsDevice::IsScreenWatched()) GraphicsDevice::ReadScreen();  // as a window would
    frameTimes->wall.Stop();
    frameTimes->work.Stop();
    ++frameTimes->frames;
});

const DriverStep timingStep("timing", [](Driver&, Words& words) {
    const std::string name = words.AtEnd() ? "" : words.Next();
    if (const auto& t = frameTimes; t && t->frames > 0 && !name.empty())
        std::printf("%-22s a frame takes %5.2f ms, the longest %5.1f; of the main thread %5.2f and %5.1f\n",
                    name.c_str(), t->wall.sum / t->frames, t->wall.longest, t->work.sum / t->frames, t->work.longest);
    frameTimes.emplace();
});

const DriverValue memoryValue("memory", [] { return Value(static_cast<int>(DeviceProfile::UsedMemory() / 1024)); });

const DriverStep dumpStep("dump", [](Driver&, Words&) { std::puts(Driver::Dump().c_str()); });

}  // namespace
}  // namespace engine
