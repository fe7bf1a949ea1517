#include "engine/draw/gpu/GraphicsDevice.h"

#include <dlfcn.h>
#include <epoxy/egl.h>
#include <epoxy/gl.h>
#include <SDL.h>
#include <SDL_syswm.h>

#include <cstring>

#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "engine/draw/gpu/Blit.h"
#include "engine/draw/gpu/Pipeline.h"
#include "engine/draw/RenderTexture.h"
#include "engine/draw/Screen.h"

#ifdef __SANITIZE_ADDRESS__
// The software driver doesn't free all of its memory.
extern "C" const char* __lsan_default_suppressions() {
    return "leak:swrast_dri.so";
}
#endif

namespace engine {

namespace {

struct Device {
    bool open = false, software = false;
    bool lost = false;
    SDL_Window* window = nullptr;
    EGLDisplay display = EGL_NO_DISPLAY;
    EGLContext context = EGL_NO_CONTEXT;
    GraphicsDevice::Counts lastCounts;
};
Device device;

void Lose() {
    if (!device.lost) Log::Error("the display has gone away");
    device.lost = true;
}

// When the X display goes away, the X library ends the program at once, unless these handlers are set.
void WatchDisplay(SDL_Window* window) {
#ifdef SDL_VIDEO_DRIVER_X11
    SDL_SysWMinfo info;
    SDL_VERSION(&info.version);
    if (!SDL_GetWindowWMInfo(window, &info) || info.subsystem != SDL_SYSWM_X11) return;
    void* library = dlopen("libX11.so.6", RTLD_LAZY | RTLD_NOLOAD);
    if (!library) return;
    using OnError = int (*)(Display*);
    using OnExit = void (*)(Display*, void*);
    auto setOnError = reinterpret_cast<OnError (*)(OnError)>(dlsym(library, "XSetIOErrorHandler"));
    auto setOnExit = reinterpret_cast<void (*)(Display*, OnExit, void*)>(dlsym(library, "XSetIOErrorExitHandler"));
    if (setOnError) setOnError([](Display*) { return Lose(), 0; });
    if (setOnExit) setOnExit(info.info.x11.display, [](Display*, void*) {}, nullptr);
#else
    (void)window;
#endif
}

bool Start() {
    const char* renderer = reinterpret_cast<const char*>(glGetString(GL_RENDERER));
    if (!renderer || epoxy_gl_version() < 30) {
        Log::Error("the graphics device doesn't speak OpenGL ES 3");
        return false;
    }
    device.open = true;
    device.software = std::strstr(renderer, "llvmpipe") || std::strstr(renderer, "softpipe");
    Log::Info(Str("drawing with ", renderer));
    pipeline::Open();
    return true;
}

}  // namespace

void GraphicsDevice::PrepareWindow() {
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 3);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 0);
    SDL_GL_SetAttribute(SDL_GL_DEPTH_SIZE, 0);
    SDL_GL_SetAttribute(SDL_GL_DOUBLEBUFFER, 1);
}

bool GraphicsDevice::OpenWindow(SDL_Window* window, bool waitForScreen) {
    screenWatched_ = true;
    if (!SDL_GL_CreateContext(window)) {
        Log::Error(Str("the window cannot be drawn into: ", SDL_GetError()));
        return false;
    }
    device.window = window;
    SDL_GL_SetSwapInterval(waitForScreen ? 1 : 0);
    WatchDisplay(window);
    if (Start()) return true;
    Close();
    return false;
}

bool GraphicsDevice::OpenOffscreen() {
    if (device.open) return true;
    auto fail = [](const char* what) {
        Log::Warning(Str("nothing is drawn: ", what));
        Close();
        return false;
    };
    // Needs no display where the driver supports that; otherwise uses the default one.
    if (epoxy_has_egl_extension(EGL_NO_DISPLAY, "EGL_MESA_platform_surfaceless"))
        device.display = eglGetPlatformDisplayEXT(EGL_PLATFORM_SURFACELESS_MESA, EGL_DEFAULT_DISPLAY, nullptr);
    else
        device.display = eglGetDisplay(EGL_DEFAULT_DISPLAY);
    if (device.display == EGL_NO_DISPLAY || !eglInitialize(device.display, nullptr, nullptr))
        return fail("there is no graphics driver");
    const EGLint wanted[] = {EGL_RENDERABLE_TYPE, EGL_OPENGL_ES3_BIT, EGL_SURFACE_TYPE, EGL_PBUFFER_BIT, EGL_NONE};
    const EGLint version[] = {EGL_CONTEXT_MAJOR_VERSION, 3, EGL_NONE};
    EGLConfig config;
    EGLint found = 0;
    if (!eglBindAPI(EGL_OPENGL_ES_API) || !eglChooseConfig(device.display, wanted, &config, 1, &found) || !found)
        return fail("the driver has no OpenGL ES 3");
    device.context = eglCreateContext(device.display, config, EGL_NO_CONTEXT, version);
    if (device.context == EGL_NO_CONTEXT ||
        !eglMakeCurrent(device.display, EGL_NO_SURFACE, EGL_NO_SURFACE, device.context))
        return fail("the driver cannot draw without a display");
    if (Start()) return true;
    Close();
    return false;
}

void GraphicsDevice::Close() {
    if (device.open) pipeline::Close();
    if (device.display != EGL_NO_DISPLAY) {
        eglMakeCurrent(device.display, EGL_NO_SURFACE, EGL_NO_SURFACE, EGL_NO_CONTEXT);
        if (device.context != EGL_NO_CONTEXT) eglDestroyContext(device.display, device.context);
        eglTerminate(device.display);
    }
    device = {};
}

bool GraphicsDevice::IsOpen() {
    return device.open && !device.lost;
}
bool GraphicsDevice::IsSoftware() {
    return device.software;
}
bool GraphicsDevice::IsLost() {
    return device.lost;
}

const std::shared_ptr<RenderTexture>& GraphicsDevice::ScreenTarget() {
    static const auto target = std::make_shared<RenderTexture>(1, 1, true);
    if (IsOpen() && !RenderTexture::Current())
        target->Resize(RoundToInt(Screen::Width() * Screen::RenderScale()),
                       RoundToInt(Screen::Height() * Screen::RenderScale()));
    return target;
}

Image GraphicsDevice::ReadScreen() {
    if (!IsOpen()) return Image(Screen::Width(), Screen::Height());
    const std::shared_ptr<RenderTexture>& target = ScreenTarget();
    if (target->Width() == Screen::Width() && target->Height() == Screen::Height()) return target->Read();
    RenderTexture stretched(Screen::Width(), Screen::Height());
    Blit(stretched, target);
    return stretched.Read();
}

void GraphicsDevice::Present() {
    device.lastCounts = pipeline::TakeCounts();
    if (!IsOpen()) return;
    if (GLenum problem = glGetError()) Log::Error(Str("the graphics device refused something: error ", problem));
    if (!device.window) return;
    int width, height;
    SDL_GL_GetDrawableSize(device.window, &width, &height);
    ScreenTarget()->CopyToWindow(width, height);
    SDL_GL_SwapWindow(device.window);
}

const GraphicsDevice::Counts& GraphicsDevice::FrameCounts() {
    return device.lastCounts;
}

}  // namespace engine
