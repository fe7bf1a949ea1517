#pragma once
#include "engine/base/Math.h"

struct SDL_SysWMEvent;

namespace engine {

// SDL's mouse events have only the time at which they were read. The window system's message before each of them has
// the time of the event itself. Returns that in seconds, or `unknown` if the message isn't about the mouse.
double MouseTime(const SDL_SysWMEvent& message, double unknown);

// True if the message is a press of the left button, at `point`, measured from the window's upper left corner.
bool IsLeftPress(const SDL_SysWMEvent& message, Vector2& point);

}  // namespace engine
