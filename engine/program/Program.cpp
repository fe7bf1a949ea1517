#include "engine/program/Program.h"

#include <csignal>
#include <cstdio>
#include <memory>
#include <string_view>
#include <thread>

#include "engine/audio/Audio.h"
#include "engine/audio/Recording.h"
#include "engine/base/Log.h"
#include "engine/base/Random.h"
#include "engine/base/Text.h"
#include "engine/base/Workers.h"
#include "engine/device/DeviceProfile.h"
#include "engine/draw/GraphicsDevice.h"
#include "engine/draw/Screen.h"
#include "engine/program/Driver.h"
#include "engine/program/Window.h"
#include "engine/scene/Time.h"
#include "engine/scene/World.h"
#include "engine/storage/Files.h"
#include "engine/storage/Settings.h"
#include "engine/storage/TemporaryData.h"

namespace engine {

static ProgramOptions options;
const ProgramOptions& Program::Options() {
    return options;
}

static constexpr const char* kHelp =
    "Options:\n"
    "  --headless       run without a window\n"
    "  --size 540x960   size of the screen\n"
    "  --lang en        language, for example en or fa\n"
    "  --data DIR       folder for saved files\n"
    "  --seed N         seed of chance\n"
    "  --scene NAME     open that scene alone, for example gallery/Stadium\n"
    "  --drive FILE     play the steps of a file and quit; fails when a step does\n"
    "  --record FILE    with --drive: write what is heard into a .wav\n";

// Where the value of an option goes that is taken as it stands; nullptr for all others.
static std::string* TextOf(std::string_view option) {
    if (option == "--drive") return &options.drive;
    if (option == "--scene") return &options.scene;
    if (option == "--record") return &options.record;
    if (option == "--data") return &options.dataFolder;
    if (option == "--lang") return &options.language;
    return nullptr;
}

// False when the program should end at once, with `result`.
static bool ReadOptions(int argc, char** argv, int& result) {
    result = 2;
    for (int i = 1; i < argc; ++i) {
        std::string_view option = argv[i];
        if (option == "--headless") {
            options.headless = true;
            continue;
        }
        if (option == "--help" || option == "-h") {
            std::fputs(kHelp, stdout);
            result = 0;
            return false;
        }
        std::string* text = TextOf(option);
        if (!text && option != "--size" && option != "--seed") {
            std::fprintf(stderr, "There is no option %s.\n%s", argv[i], kHelp);
            return false;
        }
        if (++i == argc) {
            std::fprintf(stderr, "%s needs a value.\n", argv[i - 1]);
            return false;
        }
        std::string_view value = argv[i];
        bool good = true;
        if (text) *text = value;
        if (option == "--seed") {
            int64_t seed = 0;
            good = Parse(value, seed);
            options.seed = static_cast<uint64_t>(seed);
        }
        if (option == "--size") {
            size_t cross = value.find('x');
            good = cross != value.npos && Parse(value.substr(0, cross), options.width) &&
                   Parse(value.substr(cross + 1), options.height) && options.width >= 64 && options.height >= 64 &&
                   options.width <= 8192 && options.height <= 8192;
            options.sizeGiven = true;
        }
        if (!good) {
            std::fprintf(stderr, "%s can't be %s.\n", argv[i - 1], argv[i]);
            return false;
        }
    }
    return true;
}

static volatile std::sig_atomic_t ended = 0;

static const AtPhase saveSettings(Phase::End, 0, [] { Settings::FlushShared(); });

// Whatever is still unsaved is saved, and nothing runs on into the end of the program.
static void End() {
    World::Quit();
    Workers::Quit();
    World::Clear();
    Audio::Close();
    Settings::FlushShared(true);
}

// A scene that was asked for finds what the first one keeps for the whole run.
static void Begin(const std::string& firstScene) {
    World::LoadScene(firstScene, false);
    if (!options.scene.empty()) World::LoadScene(options.scene, false);
}

static bool PlayDriven(const std::string& firstScene) {
    ManualClock clock;
    Recording recording;
    const bool records = !options.record.empty();
    if (records && !Audio::OpenForListening()) return false;
    Time::UseClock(&clock);
    Begin(firstScene);
    bool held = Driver::Play(options.drive, [&](double seconds) {
        if (ended || GraphicsDevice::IsLost()) World::Quit();
        Workers::WaitForAll();  // so that it makes no difference how fast they are
        clock.Advance(seconds);
        World::RunFrame();
        if (records) recording.Listen(seconds);
    });
    if (records && !recording.Save(options.record)) {
        Log::Error(Str("the recording can't be written to ", options.record));
        held = false;
    }
    End();
    Time::UseClock(nullptr);
    return held;
}

int Program::Run(int argc, char** argv, const std::string& title, const std::string& firstScene) {
    int result = 0;
    if (!ReadOptions(argc, argv, result)) return result;
    std::unique_ptr<TemporaryData> own;  // a driven run never touches what the player has saved
    if (!options.dataFolder.empty())
        Files::SetDataFolder(options.dataFolder);
    else if (IsDriven())
        own = std::make_unique<TemporaryData>();
    if (!IsDriven()) DeviceProfile::Current().UseSystem();
    if (!options.language.empty()) DeviceProfile::Current().locale = options.language;
    std::signal(SIGTERM, [](int) { ended = 1; });
    std::signal(SIGINT, [](int) { ended = 1; });
    Random::Shared().Seed(options.seed ? options.seed : IsDriven() ? 1 : static_cast<uint64_t>(Time::UtcTicks()));

    std::unique_ptr<Window> window;
    if (options.headless) {
        Screen::SetSize(options.width, options.height);
        GraphicsDevice::OpenOffscreen();
    } else {
        window = std::make_unique<Window>();
        if (!window->Open(title, options.width, options.height, options.sizeGiven)) return 1;
    }
    if (IsDriven()) return PlayDriven(firstScene) ? 0 : 1;
    if (window) Audio::Open();

    Begin(firstScene);
    while (!World::IsQuitting()) {
        double start = Time::ExactSinceStartup();
        if (window) window->ReadEvents();
        if (ended || GraphicsDevice::IsLost()) World::Quit();
        World::RunFrame();
        constexpr double frame = 1.0 / 60;  // never faster: some behaviour counts frames
        double rest = start + frame - Time::ExactSinceStartup();
        if (rest > 0.0005) std::this_thread::sleep_for(std::chrono::duration<double>(rest));
    }
    End();
    return 0;
}

}  // namespace engine
