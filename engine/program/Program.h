#pragma once
// The program around the game: options, the window or none, and the loop of frames.
#include <cstdint>
#include <string>

namespace engine {

struct ProgramOptions {
    std::string drive;      // file of steps to play, see Driver.h
    std::string scene;      // shown in place of the game
    std::string record;     // file for what a driven run sounds like
    bool headless = false;  // no window and no sound; pictures still work
    int width = 540, height = 960;
    bool sizeGiven = false;
    uint64_t seed = 0;       // of chance; 0 takes one from the clock, but 1 in driven runs
    std::string dataFolder;  // for saved files; the user's own when empty
    std::string language;    // "en", "fa"; that of the device when empty
};

class Program {
public:
    // Runs the game from its first scene until it quits, and returns what main returns.
    static int Run(int argc, char** argv, const std::string& title, const std::string& firstScene);
    static const ProgramOptions& Options();
    static bool IsDriven() { return !Options().drive.empty(); }
};

}  // namespace engine
