#include "engine/program/SystemMouse.h"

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

bool IsLeftPress([[maybe_unused]] const SDL_SysWMEvent& message, [[maybe_unused]] Vector2& point) {
#ifdef SDL_VIDEO_DRIVER_X11
    if (message.msg->subsystem != SDL_SYSWM_X11) return false;
    const XEvent& event = message.msg->msg.x11.event;
    point = {static_cast<float>(event.xbutton.x), static_cast<float>(event.xbutton.y)};
    return event.type == ButtonPress && event.xbutton.button == Button1;
#else
    return false;
#endif
}

}  // namespace engine
