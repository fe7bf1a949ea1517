#pragma once
// The graphics device: OpenGL ES 3 in a window, or without any display for tests and driven runs. While none is open,
// all other code works as usual, but nothing is drawn.
#include <memory>

#include "engine/draw/Image.h"

struct SDL_Window;

namespace engine {

class RenderTexture;

class GraphicsDevice {
public:
    // Opened only once while the program runs: textures and meshes made for one device don't work with another.
    static void PrepareWindow();  // before the window is made, which needs SDL_WINDOW_OPENGL
    static bool OpenWindow(SDL_Window* window, bool waitForScreen = true);
    static bool OpenOffscreen();  // does nothing if a device is already open
    static void Close();          // before the program ends
    static bool IsOpen();
    static bool IsSoftware();  // drawn by the processor: leave out expensive details
    static bool IsLost();      // the display has gone away; nothing is drawn any more, and the program should end

    // Cameras without a target draw here. Its size is the screen's size times the render scale.
    static const std::shared_ptr<RenderTexture>& ScreenTarget();
    // Whether anybody will see the frames. If not, live cameras do everything except drawing. Until it is set: true
    // with a window, false without.
    static void SetScreenWatched(bool watched) { screenWatched_ = watched; }
    static bool IsScreenWatched() { return screenWatched_; }
    static Image ReadScreen();  // at the screen's size; transparent when no device is open
    static void Present();      // shows the frame in the window

    // What was drawn in a frame, for tests and the developer's display.
    struct Counts {
        int drawCalls = 0, triangles = 0;
    };
    static const Counts& FrameCounts();  // of the frame that was presented last

private:
    static inline bool screenWatched_ = false;
};

}  // namespace engine
