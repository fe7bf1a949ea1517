#include <gtest/gtest.h>
#include <SDL2/SDL.h>

#include "engine/input/Input.h"
#include "engine/program/Window.h"
#include "engine/scene/World.h"

namespace engine {

TEST(Window, LetsGoOfTheFingerWhenItLosesTheFocus) {
    TestWorld world;
    ASSERT_EQ(SDL_Init(SDL_INIT_EVENTS), 0);
    Window window;
    auto tell = [&](SDL_Event event) {
        SDL_PushEvent(&event);
        window.ReadEvents();
        world.Run(0);
    };
    SDL_Event press{.type = SDL_MOUSEBUTTONDOWN}, leave{.type = SDL_WINDOWEVENT};
    press.button.button = SDL_BUTTON_LEFT;
    leave.window.event = SDL_WINDOWEVENT_FOCUS_LOST;
    tell(press);
    EXPECT_TRUE(Input::PointerIsHeld());
    tell(leave);
    EXPECT_FALSE(Input::PointerIsHeld());
    EXPECT_FALSE(Input::PointerWentUp());  // or it would count as a tap
}

}  // namespace engine
