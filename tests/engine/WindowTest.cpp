#include <gtest/gtest.h>
#include <SDL2/SDL.h>

#include "engine/draw/Screen.h"
#include "engine/input/Input.h"
#include "engine/program/Window.h"
#include "engine/scene/World.h"

namespace engine {

class WindowTest : public ::testing::Test {
protected:
    void SetUp() override { ASSERT_EQ(SDL_Init(SDL_INIT_EVENTS), 0); }
    void Tell(SDL_Event event) {
        SDL_PushEvent(&event);
        window.ReadEvents();
        world.Run(0);
    }

    TestWorld world;
    Window window;
};

TEST_F(WindowTest, LetsGoOfTheFingerWhenItLosesTheFocus) {
    SDL_Event press{.type = SDL_MOUSEBUTTONDOWN}, leave{.type = SDL_WINDOWEVENT};
    press.button.button = SDL_BUTTON_LEFT;
    leave.window.event = SDL_WINDOWEVENT_FOCUS_LOST;
    Tell(press);
    EXPECT_TRUE(Input::PointerIsHeld());
    Tell(leave);
    EXPECT_FALSE(Input::PointerIsHeld());
    EXPECT_FALSE(Input::PointerWentUp());  // or it would count as a tap
}

TEST_F(WindowTest, TheFirstFingerOnTheScreenIsThePointerWhateverTheSystemCallsIt) {
    SDL_Event wide{.type = SDL_WINDOWEVENT};
    wide.window = {.type = SDL_WINDOWEVENT, .event = SDL_WINDOWEVENT_SIZE_CHANGED, .data1 = 1280, .data2 = 960};
    Tell(wide);
    auto touch = [&](Uint32 type, SDL_FingerID number, float x = 0.5f) {
        SDL_Event event{.type = type};
        event.tfinger.fingerId = number;
        event.tfinger.x = x;
        Tell(event);
    };
    touch(SDL_FINGERDOWN, 70, 0.1f);  // a thumb that holds a tablet beside the screen
    touch(SDL_FINGERDOWN, 71);
    EXPECT_TRUE(Input::PointerIsHeld());
    touch(SDL_FINGERDOWN, 72);
    touch(SDL_FINGERUP, 72);
    EXPECT_TRUE(Input::PointerIsHeld());
    touch(SDL_FINGERUP, 71);
    EXPECT_TRUE(Input::PointerWentUp());
    touch(SDL_FINGERDOWN, 73);
    EXPECT_TRUE(Input::PointerWentDown());
    Screen::SetSize(540, 960);
}

}  // namespace engine
