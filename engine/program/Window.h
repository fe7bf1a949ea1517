#pragma once
// The window on the desktop that stands for the phone: the mouse is its finger.
#include <cstdint>
#include <map>
#include <string>
#include <vector>

#include "engine/base/Math.h"

struct SDL_Window;

namespace engine {

struct ProgramOptions;

class Window {
public:
    ~Window();
    // False, and a line in the log that helps, when there is no display or it can't draw.
    bool Open(const std::string& title, const ProgramOptions& options);
    void ReadEvents();  // into Input; notices of pause and quit go to the World

    // The largest screen of a phone's shape, from 9:21 to 3:4, in a window of that size.
    static Vector2 ScreenWithin(Vector2 window);

private:
    void Resize(int width, int height);
    Vector2 OnScreen(float x, float y) const;  // of a point of the window, which counts from its upper left corner
    static void ReadKey(int key, bool repeated);

    SDL_Window* window_ = nullptr;
    Vector2 size_;
    bool keepsShape_ = true;  // with bars beside the screen
    bool isPressed_ = false;  // the mouse's button, as far as the library has told
    // It may have gone up while the window was away or without the focus. The library believes that it is still held,
    // and keeps the next press.
    bool missesPress_ = false;
    // The touch of each finger, which some systems count on and on. The first finger is 0, as the game expects.
    std::vector<int64_t> touches_;
    static constexpr int64_t kNoTouch = -1;
    std::map<int, Vector2> resting_;  // where fingers lie that haven't moved yet
    double touchTime_ = 0;            // up to when it is known what fingers did, in seconds
    double touchPause_ = 0;           // between their reports in the frame before
    double time_ = -1;                // when the mouse did what is being read, in seconds; -1: the system doesn't say
};

}  // namespace engine
