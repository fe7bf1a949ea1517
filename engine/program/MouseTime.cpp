#include "engine/program/MouseTime.h"

#include <SDL.h>
#include <SDL_syswm.h>

namespace engine {

double MouseTime([[maybe_unused]] const SDL_SysWMEvent& message, double unknown) {
#ifdef SDL_VIDEO_DRIVER_X11
    if (message.msg->subsystem != SDL_SYSWM_X11) return unknown;
    const XEvent& event = message.msg->msg.x11.event;
    if (event.type == MotionNotify) return static_cast<double>(event.xmotion.time) / 1000;
    if (event.type == ButtonPress || event.type == ButtonRelease) return static_cast<double>(event.xbutton.time) / 1000;
#endif
    return unknown;
}

}  // namespace engine
