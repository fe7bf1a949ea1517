#include <gtest/gtest.h>

#include "engine/base/Text.h"
#include "engine/input/Input.h"
#include "engine/scene/World.h"

namespace engine {

TEST(Input, TheQuickestTapIsDownAndThenUp) {
    TestWorld world;
    Input::Clear();
    Input::Press(0, {10, 20});
    Input::Release(0, {12, 20});
    world.Run(0);
    EXPECT_TRUE(Input::PointerWentDown());
    EXPECT_EQ(Input::Touches()[0].phase, TouchPhase::Began);
    world.Run(0);
    EXPECT_TRUE(Input::PointerWentUp());
    EXPECT_FALSE(Input::PointerIsHeld());
    EXPECT_EQ(Input::PointerPosition(), Vector2(12, 20));
    world.Run(0);
    EXPECT_TRUE(Input::Touches().empty());
}

TEST(Input, TheQuickestSwipeIsSeenOnItsWay) {
    TestWorld world;
    Input::Clear();
    Input::Press(0, {10, 20});
    for (float y : {80.0f, 150.0f}) Input::Move(0, {10, y});
    Input::Release(0, {10, 200});
    Input::Press(0, {50, 50});  // and the next one, already
    Input::Press(0, {60, 60});  // and another, though the window missed a release
    std::string seen;
    for (int frame = 0; frame < 6; ++frame) {
        world.Run(0);
        const Touch& touch = Input::Touches().at(0);
        seen += Str("BMSEC"[static_cast<int>(touch.phase)], touch.position.y, " ");
    }
    EXPECT_EQ(seen, "B20 M150 E200 B50 C50 B60 ");
    Input::Clear();
}

TEST(Input, AFlickWithinALongFrameIsToldInTheShortOneAfterIt) {
    TestWorld world;
    Input::Clear();
    Input::Press(0, {10, 20}, 5);
    for (int i = 1; i <= 6; ++i) Input::Move(0, {10, 20 + 10.0f * static_cast<float>(i)}, 5 + i * 0.01);
    world.Run(0, 0.1);
    world.Run(0);
    const auto moves = Input::FindTouch(0)->Moves();
    ASSERT_EQ(moves.size(), 4);
    EXPECT_EQ(moves[1].position, Vector2(10, 50));
    Input::Clear();
}

TEST(Input, ARestingFingerIsReportedInEveryFrame) {
    TestWorld world;
    Input::Clear();
    Input::Press(1, {10, 20});
    world.Run(0);
    Input::Move(1, {11, 20});
    Input::Move(1, {15, 20});
    world.Run(0);
    EXPECT_EQ(Input::FindTouch(1)->phase, TouchPhase::Moved);
    EXPECT_EQ(Input::FindTouch(1)->delta, Vector2(5, 0));
    world.Run(0);
    EXPECT_EQ(Input::FindTouch(1)->phase, TouchPhase::Stationary);
    EXPECT_FALSE(Input::PointerIsHeld());
    Input::Clear();
}

}  // namespace engine
