#pragma once
// The connection to what draws: OpenGL ES 3 in a window, or without any display for tests and driven runs. When none is
// open everything above goes on working, it just draws nothing.
#include <memory>

#include "engine/draw/Image.h"

struct SDL_Window;

namespace engine {

class RenderTexture;

class GraphicsDevice {
public:
    // Opened once in a program's life: what was made for one device is of no use to another.
    static void PrepareWindow();  // before the window is made, which needs SDL_WINDOW_OPENGL
    static bool OpenWindow(SDL_Window* window, bool waitForScreen = true);
    static bool OpenOffscreen();  // also when it is open already
    static void Close();          // before the program ends
    static bool IsOpen();
    static bool IsSoftware();  // drawn by the processor: leave out what costs much and shows little
    static bool IsLost();      // the display has gone away; nothing is drawn any more, and the program should end

    // Cameras without a target draw here. Its size is that of the screen times the render scale.
    static const std::shared_ptr<RenderTexture>& ScreenTarget();
    // Frames that nobody will see need not be drawn: the live cameras then only do everything else. Only a window is
    // watched unless it is said here.
    static void SetScreenWatched(bool watched) { screenWatched_ = watched; }
    static bool IsScreenWatched() { return screenWatched_; }
    static Image ReadScreen();  // at the screen's size; clear when no device is open
    static void Present();      // shows the frame in the window

    // Counted since the last call of Present, for tests and the developer's display.
    struct Counts {
        int drawCalls = 0, triangles = 0;
    };
    static const Counts& FrameCounts();  // of the frame that was presented last

private:
    static inline bool screenWatched_ = false;
};

}  // namespace engine
