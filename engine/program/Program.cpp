#include "engine/program/Program.h"

#include <algorithm>
#include <csignal>
#include <cstdio>
#include <map>
#include <memory>
#include <string_view>
#include <thread>

#include "engine/audio/Audio.h"
#include "engine/base/Heap.h"
#include "engine/base/Log.h"
#include "engine/base/Random.h"
#include "engine/base/Text.h"
#include "engine/base/Workers.h"
#include "engine/device/DeviceProfile.h"
#include "engine/draw/gpu/GraphicsDevice.h"
#include "engine/draw/Screen.h"
#include "engine/input/Input.h"
#include "engine/program/DrivenRun.h"
#include "engine/program/Window.h"
#include "engine/scene/Content.h"
#include "engine/scene/Time.h"
#include "engine/scene/World.h"
#include "engine/storage/DataLock.h"
#include "engine/storage/Files.h"
#include "engine/storage/Settings.h"
#include "engine/storage/TemporaryData.h"

namespace engine {

static ProgramOptions options;
static bool draws = true;
const ProgramOptions& Program::Options() {
    return options;
}

static constexpr const char* kHelp =
    "Options:\n"
    "  --headless       run without a window\n"
    "  --no-graphics    the same, and draw nothing at all; quicker, but there are no pictures\n"
    "  --size 540x960   size of the screen\n"
    "  --lang en        language, for example en or fa\n"
    "  --data DIR       folder for saved files\n"
    "  --seed N         random seed\n"
    "  --link ADDRESS   as if that link had opened the program\n"
    "  --scene NAME     open that scene alone, for example gallery/Stadium\n"
    "  --drive FILE     play the steps of a file and quit; fails when a step does\n"
    "  --record FILE    with --drive: write what is heard into a .wav\n";

// Where the value of an option is stored, if that may be any text; nullptr for all others.
static std::string* TextOf(std::string_view option) {
    if (option == "--drive") return &options.drive;
    if (option == "--scene") return &options.scene;
    if (option == "--link") return &options.link;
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
        if (option == "--headless" || option == "--no-graphics") {
            options.headless = true;
            draws &= option == "--headless";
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
        const std::string_view value = ++i < argc ? argv[i] : "";
        if (value.empty() || value.starts_with("--")) {
            std::fprintf(stderr, "%s needs a value.\n", argv[i - 1]);
            return false;
        }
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

// What is wrong with options that could be read; empty if nothing is.
static std::string Objection(const std::vector<std::string>& languages) {
    if (!options.record.empty() && options.drive.empty()) return "--record needs --drive.";
    if (!options.scene.empty() && !Files::IsFile(Content::FileOf("scenes/" + options.scene)))
        return Str("There is no scene ", options.scene, "; the scenes are in ", Content::Folder(), "/scenes.");
    if (options.language.empty() || languages.empty() || std::ranges::count(languages, options.language)) return {};
    std::string known;
    for (const std::string& language : languages) known += (known.empty() ? "" : ", ") + language;
    return Str("The game doesn't speak ", options.language, "; it has ", known, ".");
}

static volatile std::sig_atomic_t ended = 0;
static bool inBackground = false;

static const AtPhase saveSettings(Phase::End, 0, [] { Settings::FlushShared(); });

bool Program::WasInterrupted() {
    return ended;
}

bool Program::IsPaused() {
    return inBackground;
}

void Program::SetPaused(bool paused) {
    if (inBackground == paused) return;
    inBackground = paused;
    World::NotifyPause(paused);
    Audio::SetPaused(paused);
    if (!paused) return;
    for (const Touch& touch : Input::Touches()) Input::Cancel(touch.finger);  // we won't hear of their release
    Settings::FlushShared(true);
}

// The scene of --scene is loaded after the first one, as it needs objects that the first one keeps for the whole run.
void Program::Begin(const std::string& firstScene) {
    World::LoadScene(firstScene, false);
    if (!options.scene.empty()) World::LoadScene(options.scene, false);
}

void Program::RunFrame() {
    if (ended || GraphicsDevice::IsLost()) World::Quit();
    if (!inBackground && !World::IsQuitting()) World::RunFrame();  // after quitting, late replies must have no effect
}

// Saves what is still unsaved, and stops all threads and sounds, so that the program can end.
void Program::End() {
    World::Quit();
    Workers::Quit();
    World::Clear();
    Audio::Close();
    Settings::FlushShared(true);
}

void Program::Play(const std::string& firstScene, Window* window) {
    if (window) Audio::Open();
    Begin(firstScene);
    while (!World::IsQuitting()) {
        const double start = Time::SinceStartup();
        if (window) window->ReadEvents();
        RunFrame();
        const double frame = inBackground ? 0.1 : 1.0 / 60;  // never faster: some behaviour counts frames
        const double rest = start + frame - Time::SinceStartup();
        if (rest > 0.0005) std::this_thread::sleep_for(std::chrono::duration<double>(rest));
    }
    End();
}

static int Refuse(const std::string& sentence, int result) {
    std::fprintf(stderr, "%s\n", sentence.c_str());
    return result;
}

// Where nothing can be saved, the game plays on with temporary copies of the saved files.
static std::unique_ptr<TemporaryData> PlayOnCopies() {
    std::map<std::string, std::string> files;  // all are read first, as TemporaryData changes the data folder
    for (const std::string& name : Files::ListFiles(Files::DataFolder()))
        Files::ReadSaved(Files::DataPath(name), files[name]);
    auto copies = std::make_unique<TemporaryData>();
    for (const auto& [name, bytes] : files) Files::Write(Files::DataPath(name), bytes);
    return copies;
}

int Program::Run(int argc, char** argv, const std::string& title, const std::string& firstScene,
                 const std::vector<std::string>& languages) {
    Heap::KeepFreedMemory();
    int result = 0;
    if (!ReadOptions(argc, argv, result)) return result;
    if (const std::string objection = Objection(languages); !objection.empty()) return Refuse(objection, 2);
    for (int signal : {SIGTERM, SIGINT, SIGHUP})
        std::signal(signal, [](int) {
            ended = 1;
            Workers::Hurry();  // a driven run waits for each job
        });

    if (!options.dataFolder.empty()) Files::SetDataFolder(options.dataFolder);
    const auto driven = IsDriven() ? std::make_unique<DrivenRun>(std::vector<std::string>(argv, argv + argc)) : nullptr;
    const DataLock lock;
    if (lock.IsRefused())
        return Refuse(Str(title, " is already running with the saved files in ", Files::DataFolder(), "."), 1);

    Settings::Shared();  // if they can't be read, this ends the program before there is a window
    std::unique_ptr<TemporaryData> forgotten;
    if (std::string problem; !driven && !Files::MakeWritableFolder(Files::DataFolder(), &problem)) {
        Log::Warning(Str("nothing will be saved: ", problem, ". Another folder can be chosen with --data."));
        forgotten = PlayOnCopies();
    }

    if (!driven) DeviceProfile::Current().UseSystem();
    if (!options.language.empty()) DeviceProfile::Current().locale = options.language;
    const uint64_t seed = options.seed ? options.seed : driven ? 1 : static_cast<uint64_t>(Time::UtcTicks());
    Random::Shared().Seed(seed + (driven ? static_cast<uint64_t>(driven->Restarts()) << 32 : 0));

    std::unique_ptr<Window> window;
    if (options.headless) {
        Screen::SetSize(options.width, options.height);
        if (draws) GraphicsDevice::OpenOffscreen();
    } else {
        window = std::make_unique<Window>();
        if (!window->Open(title, options)) return 1;
    }
    if (driven) return driven->Play(firstScene, window.get()) ? 0 : 1;
    Play(firstScene, window.get());
    return 0;
}

}  // namespace engine
