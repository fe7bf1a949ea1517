#pragma once
// The program that runs the game: its options, its window, if any, and the main loop.
#include <cstdint>
#include <string>
#include <vector>

namespace engine {

class Window;

struct ProgramOptions {
    std::string drive;      // file of steps to play, see docs/driver.md
    std::string scene;      // shown in place of the game
    std::string record;     // .wav file for the sound of a driven run
    std::string link;       // URL that opened the program
    bool headless = false;  // no window and no sound; pictures still work
    int width = 540, height = 960;
    bool sizeGiven = false;
    uint64_t seed = 0;       // 0 takes one from the clock, but 1 in driven runs
    std::string dataFolder;  // for saved files; the user's own when empty
    std::string language;    // "en", "fa"; empty: the device's language
};

class Program {
public:
    // Runs the game from its first scene until it quits, and returns what main returns.
    static int Run(int argc, char** argv, const std::string& title, const std::string& firstScene,
                   const std::vector<std::string>& languages = {});  // allowed for --lang; empty: any
    static const ProgramOptions& Options();
    static bool IsDriven() { return !Options().drive.empty(); }

    // In the background, as when the phone shows another app: the game is told, and gets no frames until it is back.
    static void SetPaused(bool paused);
    static bool IsPaused();
    static bool WasInterrupted();  // by a signal that asks it to end; it quits at its next frame

private:
    friend class DrivenRun;
    static void Begin(const std::string& firstScene);
    static void RunFrame();
    static void End();
    static void Play(const std::string& firstScene, Window* window);
};

}  // namespace engine
