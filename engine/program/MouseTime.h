#pragma once

struct SDL_SysWMEvent;

namespace engine {

// The library's mouse events carry the time at which they were read. The system's own message, which comes before each
// of them, tells when the mouse moved: in seconds, or `unknown` for messages that tell nothing of the mouse.
double MouseTime(const SDL_SysWMEvent& message, double unknown);

}  // namespace engine
