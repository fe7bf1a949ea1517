#include <gtest/gtest.h>
#include <SDL2/SDL.h>

#include "engine/draw/Screen.h"
#include "engine/input/Input.h"
#include "engine/program/Window.h"
#include "engine/scene/Time.h"
#include "engine/scene/World.h"

namespace engine {

class WindowTest : public ::testing::Test {
protected:
    void SetUp() override {
        ASSERT_EQ(SDL_Init(SDL_INIT_EVENTS), 0);
        Input::Clear();
    }
    static SDL_Event Finger(Uint32 type, float x, float y, SDL_FingerID number = 0) {
        SDL_Event event{.type = type};
        event.tfinger.x = x;
        event.tfinger.y = y;
        event.tfinger.fingerId = number;
        return event;
    }
    void Tell(SDL_Event event) {
        SDL_PushEvent(&event);
        window.ReadEvents();
        world.Run(0);
    }
    void Resize(int width, int height) {
        SDL_Event event{.type = SDL_WINDOWEVENT};
        event.window.event = SDL_WINDOWEVENT_SIZE_CHANGED;
        event.window.data1 = width;
        event.window.data2 = height;
        Tell(event);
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
    Resize(1280, 960);
    auto touch = [&](Uint32 type, SDL_FingerID number, float x = 0.5f) { Tell(Finger(type, x, 0, number)); };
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

TEST_F(WindowTest, AFlickIsSeenAsItWentWhenALongFrameHoldsAllOfIt) {
    Resize(540, 960);
    auto touch = [](Uint32 type, float y) {
        SDL_Event event = Finger(type, 0, y);
        SDL_PushEvent(&event);
    };
    auto frame = [&] {
        window.ReadEvents();
        world.Run(0.1, 0.1);
    };
    touch(SDL_FINGERDOWN, 0.7f);
    for (float y : {0.75f, 0.8f}) {
        touch(SDL_FINGERMOTION, y);
        frame();
    }
    touch(SDL_FINGERUP, 0.8f);  // after a rest, which isn't the pace of the screen's reports
    frame();
    touch(SDL_FINGERDOWN, 0.8f);
    frame();  // the finger rests
    for (float y : {0.7f, 0.6f, 0.5f, 0.4f}) touch(SDL_FINGERMOTION, y);
    frame();
    const std::vector<Touch::Step> way = Input::Touches().at(0).Moves();
    ASSERT_GT(way.size(), 3);
    EXPECT_NEAR(way[way.size() / 2].position.y, 960 * 0.2f, 1);  // still rests
    EXPECT_NEAR(way[way.size() - 2].position.y, 960 * 0.4f, 1);  // halfway

    touch(SDL_FINGERMOTION, 0.3f);
    touch(SDL_FINGERUP, 0.3f);  // early in its frame, according to the earlier reports
    frame();
    float seconds = 0;
    for (const Touch::Step& step : Input::Touches().at(0).steps) seconds += step.seconds;
    EXPECT_NEAR(seconds, 2.0f / 120, 0.005f);
}

TEST_F(WindowTest, AFingerThatPressesAsTheFramesEventsAreReadPressesNow) {
    TouchClock clock;
    SDL_Event press = Finger(SDL_FINGERDOWN, 0, 0);
    SDL_PushEvent(&press);
    clock.BeginFrame();
    clock.Next();
    SDL_FlushEvent(SDL_FINGERDOWN);
    world.Run(10);
    clock.BeginFrame();  // sees no finger yet
    EXPECT_DOUBLE_EQ(clock.Next(), Time::SinceStartup());
}

TEST_F(WindowTest, AFingerThatOnlyTremblesRests) {
    Resize(540, 960);
    auto touch = [&](Uint32 type, float y) {
        Tell(Finger(type, 0, y));
        return Input::Touches().at(0).phase;
    };
    touch(SDL_FINGERDOWN, 0.8f);
    EXPECT_EQ(touch(SDL_FINGERMOTION, 0.801f), TouchPhase::Stationary);
    EXPECT_EQ(touch(SDL_FINGERMOTION, 0.7f), TouchPhase::Moved);
}

}  // namespace engine
