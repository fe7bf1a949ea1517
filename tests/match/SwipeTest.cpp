// From fingers to a finished swipe, and from there to the numbers of a shot.
#include <gtest/gtest.h>

#include "engine/draw/Screen.h"
#include "engine/input/Input.h"
#include "engine/scene/Type.h"
#include "engine/scene/World.h"
#include "match/shooting/InputUtils.h"
#include "match/shooting/PlayerInputs.h"
#include "match/shooting/ShotsUtils.h"

namespace {

using engine::Input;
using engine::Vector2;

class SwipeTest : public testing::Test {
protected:
    SwipeTest() : inputs(*engine::World::Create("Rig")->AddComponent<PlayerInputs>()) {
        InputUtils::SetBaseScreenInches(5);
        inputs.EnableInputs();
        inputs.touchEvent.Add([this](PlayerInputs::TouchState state, bool good) {
            if (state == PlayerInputs::TouchState::End) ends.push_back(good);
        });
    }
    ~SwipeTest() override { engine::Screen::SetSize(540, 960); }

    void Frame() { world.Run(1.0 / 60); }
    // Points are fractions of the screen.
    void Move(Vector2 from, Vector2 to, int frames, int finger = 0) {
        for (int i = 1; i <= frames; ++i) {
            Input::Move(finger,
                        Lerp(from, to, static_cast<float>(i) / static_cast<float>(frames)) * engine::Screen::Size());
            Frame();
        }
    }
    void Press(Vector2 at, int finger = 0) {
        Input::Press(finger, at * engine::Screen::Size());
        Frame();
    }
    void Release(Vector2 at, int finger = 0) {
        Input::Release(finger, at * engine::Screen::Size());
        Frame();
    }

    engine::TestWorld world;
    PlayerInputs& inputs;
    std::vector<bool> ends;  // whether each finished one was good
};

TEST_F(SwipeTest, OnlyTheFirstFingerSwipesAndNotFromTheTop) {
    Press({0.5f, 0.7f});
    EXPECT_FALSE(inputs.isTouching);
    Release({0.5f, 0.7f});
    Press({0.3f, 0.2f}, 1);
    EXPECT_FALSE(inputs.isTouching);
    Press({0.5f, 0.2f});
    Move({0.3f, 0.2f}, {0.9f, 0.2f}, 5, 1);
    Release({0.9f, 0.2f}, 1);
    EXPECT_TRUE(inputs.isTouching);
    EXPECT_TRUE(ends.empty());
    Release({0.5f, 0.2f});  // a tap
    EXPECT_EQ(ends, std::vector<bool>{false});
}

TEST_F(SwipeTest, EndsByItselfAndIsForgottenWhenItWasInterrupted) {
    Press({0.5f, 0.2f});
    Move({0.5f, 0.2f}, {0.5f, 0.3f}, 3);
    world.Run(0.6);
    EXPECT_TRUE(inputs.isTouching);
    world.Run(0.2);
    EXPECT_FALSE(inputs.isTouching);
    EXPECT_EQ(ends, std::vector<bool>{true});
    Release({0.5f, 0.3f});

    Press({0.5f, 0.2f});
    Move({0.5f, 0.2f}, {0.5f, 0.3f}, 3);
    inputs.isTouchingUI = true;
    Frame();
    inputs.isTouchingUI = false;
    Move({0.5f, 0.3f}, {0.5f, 0.5f}, 3);
    Release({0.5f, 0.5f});
    EXPECT_EQ(ends.size(), 1u);
}

TEST_F(SwipeTest, TellsHowLongHowFastAndHowBent) {
    struct Case {
        int frames;
        float bow;  // to the right, as a share of the width
    } cases[] = {{10, 0}, {10, 0.2f}, {10, -0.2f}, {40, 0.2f}};
    for (const Case& c : cases) {
        for (Vector2 screen : {Vector2(540, 960), Vector2(1080, 1920)}) {
            engine::Screen::SetSize(static_cast<int>(screen.x), static_cast<int>(screen.y));
            Vector2 from = {0.5f, 0.2f}, to = {0.5f, 0.5f}, middle = {0.5f + c.bow, 0.35f};
            Press(from);
            Move(from, middle, c.frames / 2);
            Move(middle, to, c.frames / 2);
            Release(to);
            const PlayerInputs::TouchData& touch = inputs.lastTouch;
            EXPECT_TRUE(ends.back());
            // The screen is 5 units from corner to corner.
            EXPECT_NEAR(touch.length, 0.3f * screen.y / screen.Length() * 5, 0.01f);
            EXPECT_NEAR(touch.duration, static_cast<float>(c.frames) / 60, 0.02f);
            EXPECT_EQ(touch.lateralInput > 10, c.bow < 0) << touch.lateralInput;
            EXPECT_EQ(touch.lateralInput < -10, c.bow > 0) << touch.lateralInput;
        }
    }
}

TEST_F(SwipeTest, IsTheSameHoweverFewFramesSeeIt) {
    const auto swipe = [&](int movesInAFrame) {
        const Vector2 screen = engine::Screen::Size();
        Input::Press(0, Vector2(0.5f, 0.2f) * screen, 7);
        world.Run(movesInAFrame / 120.0);
        for (int i = 1; i <= 24; ++i) {  // from a mouse that reports 120 times a second
            const float share = static_cast<float>(i) / 24;
            const Vector2 point(0.5f + share * (1 - share), 0.2f + 0.3f * share);
            Input::Move(0, point * screen, 7 + i / 120.0);
            if (i % movesInAFrame == 0) world.Run(movesInAFrame / 120.0);
        }
        Input::Release(0, Vector2(0.5f, 0.5f) * screen, 7.2);
        world.Run(0);
        world.Run(0);
        return inputs.lastTouch;
    };
    const PlayerInputs::TouchData fluent = swipe(2);
    EXPECT_NEAR(fluent.duration, 0.19f, 0.01f);
    for (int movesInAFrame : {6, 12, 24}) {
        const PlayerInputs::TouchData touch = swipe(movesInAFrame);
        EXPECT_NEAR(touch.duration, fluent.duration, 0.01f) << movesInAFrame;
        EXPECT_NEAR(touch.length, fluent.length, 0.01f) << movesInAFrame;
        EXPECT_NEAR(touch.lateralInput, fluent.lateralInput, 3) << movesInAFrame;
    }
}

// A slow swipe isn't curved, and a short slow one aims farther than the finger went.
TEST_F(SwipeTest, SlowOnesAreStraight) {
    for (Vector2 screen : {Vector2(540, 960), Vector2(1080, 1920)}) {
        engine::Screen::SetSize(static_cast<int>(screen.x), static_cast<int>(screen.y));
        Press({0.5f, 0.2f});
        Move({0.5f, 0.2f}, {0.55f, 0.24f}, 20);
        Move({0.55f, 0.24f}, {0.5f, 0.28f}, 20);
        Release({0.5f, 0.28f});
        EXPECT_EQ(inputs.lastTouch.lateralInput, 0);
        EXPECT_NEAR(inputs.lastTouch.endPosition.y / screen.y, 0.28f + 0.08f * 0.88f, 0.003f);
    }
}

// Two points at the same time must not give infinite speed.
TEST_F(SwipeTest, NeedsTimeToPass) {
    inputs.startTouch({270, 200});
    inputs.updateTouch({270, 250}, 0);
    inputs.updateTouch({270, 300}, 0.02f);
    inputs.updateTouch({270, 350}, 0);
    inputs.updateTouch({270, 400}, 0.02f);
    EXPECT_NEAR(inputs.GetCurrentTouchSpeed(), 100 * InputUtils::screenToUnits() / 0.02f, 0.1f);
}

TEST(ShotsUtilsTest, DistanceBallAndKickShapeTheShot) {
    engine::TestWorld world;
    InputUtils::SetBaseScreenInches(5);
    const Vazizo::ShotAnim &kick = Vazizo::shotAnimations[0], &feint = Vazizo::shotAnimationsPenalty[2];
    constexpr auto Race = GameType::Targets, FreeKicks = GameType::PenaltyKicks;
    constexpr auto Near = ShotDistance::Near, Mid = ShotDistance::Mid, Far = ShotDistance::Far;

    struct Time {
        GameType type;
        ShotDistance distance;
        const Vazizo::ShotAnim& kick;
        float ratio, bend;
        int power, curve;
        float min, max;
    } times[] = {
        {Race, Near, kick, 0, 0, 1, 1, 0.441f, 0.855f},
        {Race, Near, kick, 1, 9, 11, 5, 0.491f, 0.905f},
        {Race, Far, kick, 0, 64.5f, 1, 10, 0.59f + 0.127f, 1.15f + 0.08f},
        {Race, Mid, kick, 0, 0, 10, 1, 0.48f * 0.804f, 0.945f * 0.87f},
        {FreeKicks, Mid, feint, 0, 0, 2, 1, (0.654f - 0.056f + 0.09f) * 0.976f, 1.24f + 0.02f - 0.0123f},
    };
    for (const Time& t : times) {
        auto window =
            ShotsUtils::GetPerfectTouchSpeed(t.type, t.distance, t.kick, 0, t.ratio, t.power, t.curve, 1, t.bend);
        EXPECT_NEAR(window.min, t.min, 1e-4f) << &t - times;
        EXPECT_NEAR(window.max, t.max, 1e-4f) << &t - times;
    }

    // By how much a swipe is longer than the perfect one.
    for (auto [longer, height] : {std::pair(0.0f, 0.825f),
                                  {0.29f, 0.825f},
                                  {0.31f, 1.42f},
                                  {5.0f, 3.8f},
                                  {-0.12f, 0.999f},
                                  {-0.6f, 0.59f},
                                  {-1.4f, 0.0f}})
        EXPECT_NEAR(ShotsUtils::GetShotHeight(Near, (1.47f + longer) * InputUtils::unitsToScreen()), height, 0.005f)
            << longer;

    EXPECT_NEAR(ShotsUtils::GetLateralForce(1, Race, kick, -100, Near), -3.9f, 1e-4f);
    EXPECT_NEAR(ShotsUtils::GetLateralForce(10, Race, kick, 30, Far), 0.284f * 30, 1e-4f);
    EXPECT_NEAR(ShotsUtils::GetLateralForce(10, FreeKicks, feint, 100, Mid), 16 * 0.72f, 1e-4f);
    EXPECT_NEAR(ShotsUtils::GetLateralForce(0, Race, kick, 1000, Far), 30, 1e-4f);
}

}  // namespace
