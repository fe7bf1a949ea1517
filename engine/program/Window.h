#pragma once
// The window on the desktop that stands for the phone: the mouse is its finger.
#include <cstdint>
#include <string>
#include <vector>

#include "engine/base/Math.h"
#include "engine/program/TouchClock.h"

struct SDL_Window;
union SDL_Event;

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
    void ReadFinger(const SDL_Event& event);
    static void ReadKey(int key, bool repeated);

    SDL_Window* window_ = nullptr;
    Vector2 size_;
    bool keepsShape_ = true;  // with bars beside the screen
    bool isPressed_ = false;  // the mouse's button, as far as the library has told
    // It may have gone up while the window was away or without the focus. The library believes that it is still held,
    // and keeps the next press.
    bool missesPress_ = false;
    static constexpr int64_t kNoTouch = -1;
    struct Finger {
        int64_t touch = kNoTouch;  // the system's number for it; some count on and on
        Vector2 start;
        bool rests = true;  // it hasn't moved yet
    };
    std::vector<Finger> fingers_;  // the first is 0, as the game expects
    TouchClock touchClock_;
    double time_ = -1;  // when the mouse did what is being read, in seconds; -1: the system doesn't say
};

}  // namespace engine
