#include "engine/program/Window.h"

#include <SDL.h>

#include <algorithm>
#include <cmath>

#include "engine/base/Installation.h"
#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "engine/device/DeviceProfile.h"
#include "engine/draw/gpu/GraphicsDevice.h"
#include "engine/draw/Image.h"
#include "engine/draw/Screen.h"
#include "engine/input/Input.h"
#include "engine/program/Program.h"
#include "engine/program/SystemMouse.h"
#include "engine/scene/World.h"

namespace engine {

Window::~Window() {
    // The window isn't destroyed here: the display server does that when the program ends. Destroying it would hang if
    // the server ends at the same moment, as at a logout.
    if (!GraphicsDevice::IsLost()) GraphicsDevice::Close();
}

// The size that was asked for, or a phone's; smaller where the display has no room for that and a title bar.
static Vector2 FirstWindowSize(const ProgramOptions& options) {
    const Vector2 asked{static_cast<float>(options.width), static_cast<float>(options.height)};
    SDL_Rect desktop;
    if (SDL_GetDisplayUsableBounds(0, &desktop) != 0) return asked;
    const Vector2 size = options.sizeGiven ? asked : Vector2{720, 1280};
    const Vector2 room{static_cast<float>(desktop.w), static_cast<float>(desktop.h - 60)};
    return size * std::min({1.0f, room.x / size.x, room.y / size.y});
}

static void GiveIcon(SDL_Window* window) {
    Image icon = Image::Load(Installation::MadeContent() + "/pictures/ui.WindowIcon.png");
    if (icon.IsEmpty()) return;
    SDL_Surface* surface = SDL_CreateRGBSurfaceWithFormatFrom(icon.Pixels(), icon.Width(), icon.Height(), 32,
                                                              icon.Width() * 4, SDL_PIXELFORMAT_RGBA32);
    SDL_SetWindowIcon(window, surface);
    SDL_FreeSurface(surface);
}

// With an old graphics card, opening the window or its OpenGL context fails, and the driver's message helps no player.
static bool TellOfOldCard() {
    Log::Error(
        "the graphics card may be too old: the game needs OpenGL ES 3. To play without the card, put "
        "LIBGL_ALWAYS_SOFTWARE=1 before the command.");
    return false;
}

bool Window::Open(const std::string& title, const ProgramOptions& options) {
    SDL_SetHint(SDL_HINT_NO_SIGNAL_HANDLERS, "1");
    SDL_SetHint(SDL_HINT_MOUSE_TOUCH_EVENTS, "0");
    SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0");
    SDL_SetHint(SDL_HINT_MOUSE_FOCUS_CLICKTHROUGH, "1");
    // Without a display, SDL may choose a driver that shows nothing.
    bool good = SDL_Init(SDL_INIT_VIDEO) == 0;
    std::string_view driver = good ? SDL_GetCurrentVideoDriver() : "";
    if (!good || driver == "dummy" || driver == "offscreen") {
        Log::Error(Str("there is no display to open a window on", good ? "" : Str(" (", SDL_GetError(), ")"),
                       ". Start the game from a desktop session, or with --headless."));
        return false;
    }
    const Vector2 size = FirstWindowSize(options);
    const int width = RoundToInt(size.x), height = RoundToInt(size.y);
    GraphicsDevice::PrepareWindow();
    window_ = SDL_CreateWindow(title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, width, height,
                               SDL_WINDOW_OPENGL | SDL_WINDOW_RESIZABLE);
    if (!window_) {
        Log::Error(Str("no window can be opened: ", SDL_GetError()));
        return TellOfOldCard();
    }
    GiveIcon(window_);
    SDL_EventState(SDL_SYSWMEVENT, SDL_ENABLE);  // only these have the time at which the mouse moved
    SDL_SetWindowMinimumSize(window_, std::min(width, 240), std::min(height, 320));
    keepsShape_ = options.scene.empty();  // a gallery scene may want another shape
    Resize(width, height);
    return GraphicsDevice::OpenWindow(window_) || TellOfOldCard();
}

Vector2 Window::ScreenWithin(Vector2 window) {
    return {std::min(window.x, std::floor(window.y * 3 / 4)), std::min(window.y, std::floor(window.x * 21 / 9))};
}

void Window::Resize(int width, int height) {
    size_ = {static_cast<float>(width), static_cast<float>(height)};
    const Vector2 screen = keepsShape_ ? ScreenWithin(size_) : size_;
    Screen::SetSize(RoundToInt(screen.x), RoundToInt(screen.y));
}

Vector2 Window::OnScreen(float x, float y) const {
    return Vector2{x, size_.y - y} - (size_ - Screen::Size()) * 0.5f;
}

// False on the bars beside the screen, where presses are ignored. A swipe that has begun may go on over them.
static bool PressFinger(int finger, Vector2 point, float pace, double time) {
    if (!Rect{0, 0, Screen::Size().x, Screen::Size().y + 1}.Contains(point)) return false;
    DeviceProfile::Current().swipePace = pace;
    Input::Press(finger, point, time);
    return true;
}

// A resting finger trembles. Phones filter that out, but other touch screens report the smallest moves.
static bool OnlyTrembles(Vector2 pressed, Vector2 point) {
    constexpr float kTrembleInches = 0.012f;  // less than any swipe
    return Distance(pressed, point) < DeviceProfile::Current().Dpi() * kTrembleInches;
}

void Window::ReadEvents() {
    touchClock_.BeginFrame();
    SDL_Event event;
    while (SDL_PollEvent(&event)) {
        switch (event.type) {
            case SDL_QUIT:
                World::Quit();
                break;
            case SDL_APP_LOWMEMORY:
                for (SceneObject* root : World::Roots()) root->Broadcast("ApplicationOnLowMemory");
                break;
            case SDL_WINDOWEVENT:
                if (event.window.event == SDL_WINDOWEVENT_SIZE_CHANGED) Resize(event.window.data1, event.window.data2);
                Program::SetPaused(SDL_GetWindowFlags(window_) & (SDL_WINDOW_MINIMIZED | SDL_WINDOW_HIDDEN));
                if (Program::IsPaused()) fingers_.clear();
                if (isPressed_ && (event.window.event == SDL_WINDOWEVENT_FOCUS_LOST || Program::IsPaused())) {
                    Input::Cancel(0);  // we won't hear of a release over another window
                    missesPress_ = true;
                }
                break;
            case SDL_MOUSEBUTTONDOWN:
            case SDL_MOUSEBUTTONUP: {
                if (event.button.button != SDL_BUTTON_LEFT) break;
                isPressed_ = event.type == SDL_MOUSEBUTTONDOWN;
                missesPress_ = false;
                Vector2 point = OnScreen(static_cast<float>(event.button.x), static_cast<float>(event.button.y));
                if (isPressed_)
                    PressFinger(0, point, DeviceProfile::kMousePace, time_);
                else
                    Input::Release(0, point, time_);
                break;
            }
            case SDL_MOUSEMOTION: {
                Vector2 point = OnScreen(static_cast<float>(event.motion.x), static_cast<float>(event.motion.y));
                Input::MovePointer(point);
                if (isPressed_) Input::Move(0, point, time_);  // fingers move the mouse, too, on another clock
                break;
            }
            case SDL_MOUSEWHEEL:
                Input::TurnWheel(event.wheel.preciseY);
                break;
            case SDL_FINGERDOWN:
            case SDL_FINGERMOTION:
            case SDL_FINGERUP:
                ReadFinger(event);
                break;
            case SDL_SYSWMEVENT:
                time_ = MouseTime(event.syswm, time_);
                if (Vector2 point; missesPress_ && IsLeftPress(event.syswm, point)) {
                    missesPress_ = false;
                    PressFinger(0, OnScreen(point.x, point.y), DeviceProfile::kMousePace, time_);
                }
                break;
            case SDL_TEXTINPUT:
                Input::TypeText(event.text.text);
                break;
            case SDL_KEYDOWN:
                ReadKey(event.key.keysym.sym, event.key.repeat != 0);
                break;
            default:
                break;
        }
    }
}

void Window::ReadFinger(const SDL_Event& event) {
    const SDL_TouchFingerEvent& report = event.tfinger;
    const Vector2 point = OnScreen(report.x * size_.x, report.y * size_.y);
    const double time = touchClock_.Next();
    const bool isNew = event.type == SDL_FINGERDOWN;
    auto finger = std::ranges::find(fingers_, isNew ? kNoTouch : report.fingerId, &Finger::touch);
    const int number = static_cast<int>(finger - fingers_.begin());
    if (isNew) {
        if (!PressFinger(number, point, 1, time)) return;  // a thumb that holds the tablet must not become finger 0
        if (finger == fingers_.end()) finger = fingers_.insert(finger, Finger{});
        *finger = {report.fingerId, point};
    } else if (finger == fingers_.end()) {
        return;
    } else if (event.type == SDL_FINGERUP) {
        finger->touch = kNoTouch;
        Input::Release(number, point, time);
    } else if (!finger->rests || !OnlyTrembles(finger->start, point)) {
        finger->rests = false;
        Input::Move(number, point, time);
    }
}

void Window::ReadKey(int key, bool repeated) {
    switch (key) {
        case SDLK_ESCAPE:
        case SDLK_AC_BACK:
            if (!repeated) Input::PressKey(Key::Back);
            break;
        case SDLK_RETURN:
        case SDLK_KP_ENTER:
            Input::PressKey(Key::Enter);
            break;
        case SDLK_DELETE:
            Input::PressKey(Key::Delete);
            break;
        case SDLK_BACKSPACE:
            Input::PressKey(Key::Backspace);
            break;
        case SDLK_LEFT:
            Input::PressKey(Key::Left);
            break;
        case SDLK_RIGHT:
            Input::PressKey(Key::Right);
            break;
        case SDLK_HOME:
            Input::PressKey(Key::Home);
            break;
        case SDLK_END:
            Input::PressKey(Key::End);
            break;
        default:
            if (key >= 'a' && key <= 'z' && !repeated) Input::PressDeveloperKey(static_cast<char>(key));
    }
}

}  // namespace engine
