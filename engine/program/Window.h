#pragma once
// The window on the desktop that shows the phone's screen. The mouse acts as a finger.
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
    void ReadEvents();  // passes touches and keys to Input, and tells the program of pause and quit

    // The largest screen of a phone's shape, from 9:21 to 3:4, in a window of that size.
    static Vector2 ScreenWithin(Vector2 window);

private:
    void Resize(int width, int height);
    Vector2 OnScreen(float x, float y) const;  // from a point of the window, measured from its upper left corner
    void ReadFinger(const SDL_Event& event);
    static void ReadKey(int key, bool repeated);

    SDL_Window* window_ = nullptr;
    Vector2 size_;
    bool keepsShape_ = true;  // with bars beside the screen
    bool isPressed_ = false;  // the left mouse button, as SDL reports it
    // The button may have been released while the window was hidden or without the focus. SDL still believes that it is
    // held then, and doesn't report the next press.
    bool missesPress_ = false;
    static constexpr int64_t kNoTouch = -1;
    struct Finger {
        int64_t touch = kNoTouch;  // the system's number for it; some systems never reuse one
        Vector2 start;
        bool rests = true;  // it hasn't moved yet
    };
    std::vector<Finger> fingers_;  // the index is the finger's number for Input
    TouchClock touchClock_;
    double time_ = -1;  // of the mouse event that is being read, in seconds; -1: unknown
};

}  // namespace engine
