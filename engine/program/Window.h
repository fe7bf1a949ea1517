#pragma once
// The window on the desktop that stands for the phone: the mouse is its finger.
#include <string>

struct SDL_Window;

namespace engine {

class Window {
public:
    ~Window();
    // False, and a line in the log that helps, when there is no display or it can't draw.
    bool Open(const std::string& title, int width, int height, bool sizeGiven);
    void ReadEvents();  // into Input; notices of pause and quit go to the World

private:
    void SetPaused(bool paused);  // in the background, as when the phone shows another app
    static void ReadKey(int key, bool repeated);

    SDL_Window* window_ = nullptr;
    bool paused_ = false;
};

}  // namespace engine
