#pragma once
#include "engine/base/Math.h"

struct SDL_SysWMEvent;

namespace engine {

// The library's mouse events carry the time at which they were read. The system's own message, which comes before each
// of them, tells when the mouse moved: in seconds, or `unknown` for messages that tell nothing of the mouse.
double MouseTime(const SDL_SysWMEvent& message, double unknown);

// Whether it tells that the left button went down; `point` is then where, from the window's upper left corner.
bool IsLeftPress(const SDL_SysWMEvent& message, Vector2& point);

}  // namespace engine
