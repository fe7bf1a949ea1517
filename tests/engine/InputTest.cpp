#include <gtest/gtest.h>

#include "engine/input/Input.h"
#include "engine/scene/World.h"

namespace engine {

TEST(Input, TheQuickestTapIsDownAndThenUp) {
    TestWorld world;
    Input::Clear();
    Input::Press(0, {10, 20});
    Input::Move(0, {12, 20});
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
