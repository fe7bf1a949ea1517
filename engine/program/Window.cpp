#include "engine/program/Window.h"

#include <SDL.h>

#include <algorithm>

#include "engine/audio/Audio.h"
#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "engine/draw/GraphicsDevice.h"
#include "engine/draw/Screen.h"
#include "engine/input/Input.h"
#include "engine/scene/World.h"
#include "engine/storage/Settings.h"

namespace engine {

Window::~Window() {
    if (GraphicsDevice::IsLost()) return;  // nobody answers there any more
    GraphicsDevice::Close();
    if (window_) SDL_DestroyWindow(window_);
    SDL_Quit();
}

bool Window::Open(const std::string& title, int width, int height, bool sizeGiven) {
    SDL_SetHint(SDL_HINT_NO_SIGNAL_HANDLERS, "1");
    SDL_SetHint(SDL_HINT_MOUSE_TOUCH_EVENTS, "0");
    SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0");
    // Without a display the library may settle for one that nobody can see.
    bool good = SDL_Init(SDL_INIT_VIDEO) == 0;
    std::string_view driver = good ? SDL_GetCurrentVideoDriver() : "";
    if (!good || driver == "dummy" || driver == "offscreen") {
        Log::Error(Str("there is no display to open a window on", good ? "" : Str(" (", SDL_GetError(), ")"),
                       ". Start the game from a desktop session, or with --headless."));
        return false;
    }
    SDL_Rect desktop;
    if (!sizeGiven && SDL_GetDisplayUsableBounds(0, &desktop) == 0) {  // as high as fits, in the shape of a phone
        height = std::clamp(desktop.h - 60, 480, 1280);
        width = height * 9 / 16;
    }
    GraphicsDevice::PrepareWindow();
    window_ = SDL_CreateWindow(title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, width, height,
                               SDL_WINDOW_OPENGL | SDL_WINDOW_RESIZABLE);
    if (!window_) {
        Log::Error(Str("no window can be opened: ", SDL_GetError()));
        return false;
    }
    Screen::SetSize(width, height);
    return GraphicsDevice::OpenWindow(window_);
}

static Vector2 FromTop(float x, float y) {
    return {x, Screen::Size().y - y};
}

void Window::SetPaused(bool paused) {
    if (paused_ == paused) return;
    paused_ = paused;
    World::NotifyPause(paused);
    Audio::SetPaused(paused);
    if (paused) Settings::FlushShared(true);
}

void Window::ReadEvents() {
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
                if (event.window.event == SDL_WINDOWEVENT_SIZE_CHANGED)
                    Screen::SetSize(event.window.data1, event.window.data2);
                if (event.window.event == SDL_WINDOWEVENT_MINIMIZED) SetPaused(true);
                if (event.window.event == SDL_WINDOWEVENT_RESTORED) SetPaused(false);
                break;
            case SDL_MOUSEBUTTONDOWN:
            case SDL_MOUSEBUTTONUP: {
                if (event.button.button != SDL_BUTTON_LEFT) break;
                Vector2 point = FromTop(static_cast<float>(event.button.x), static_cast<float>(event.button.y));
                if (event.type == SDL_MOUSEBUTTONDOWN)
                    Input::Press(0, point);
                else
                    Input::Release(0, point);
                break;
            }
            case SDL_MOUSEMOTION: {
                Vector2 point = FromTop(static_cast<float>(event.motion.x), static_cast<float>(event.motion.y));
                Input::MovePointer(point);
                Input::Move(0, point);
                break;
            }
            case SDL_MOUSEWHEEL:
                Input::TurnWheel(event.wheel.preciseY);
                break;
            case SDL_FINGERDOWN:
            case SDL_FINGERMOTION:
            case SDL_FINGERUP: {
                Vector2 point = Vector2{event.tfinger.x, 1 - event.tfinger.y} * Screen::Size();
                int finger = static_cast<int>(event.tfinger.fingerId % 1000);
                if (event.type == SDL_FINGERDOWN)
                    Input::Press(finger, point);
                else if (event.type == SDL_FINGERMOTION)
                    Input::Move(finger, point);
                else
                    Input::Release(finger, point);
                break;
            }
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
