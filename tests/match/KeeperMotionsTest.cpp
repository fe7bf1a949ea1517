// The keeper's motions: a hand must be at the ball at the right time, and the way there and back must look natural.
#include <gtest/gtest.h>

#include "engine/scene/Type.h"
#include "engine/scene/World.h"
#include "tests/match/MotionChecks.h"

using engine::Vector3;

namespace {

struct Dive {
    std::string name;
    float time, x, y;  // when and where the left hand, which is the upper one, meets the ball
    bool flies;
};

const Dive kDives[] = {
    {"SaveLow_Center", 0.4f, -0.1f, 0.2f, false}, {"SaveMid_Center", 0.4f, -0.1f, 1.3f, false},
    {"SaveHigh_Center", 0.4f, -0.1f, 2.3f, true}, {"SaveLow_Near", 0.4f, 1.3f, 0.4f, true},
    {"SaveMid_Near", 0.4f, 1.4f, 1.3f, true},     {"SaveHigh_Near_02", 0.4f, 1, 2.25f, true},
    {"SaveLow_Far", 0.5f, 2.6f, 0.4f, true},      {"SaveMid_Far", 0.5f, 2.6f, 1.35f, true},
    {"SaveHigh_Far_03", 0.5f, 2.4f, 2.1f, true},  {"SaveHalf_Center", 0.4f, -0.1f, 0.75f, false},
    {"SaveHalf_Near", 0.4f, 1.45f, 0.9f, true},   {"SaveHalf_Far", 0.5f, 2.65f, 0.9f, true},
};

TEST(KeeperMotionsTest, PalmsMeetTheBallInFrontOfHim) {
    engine::TestWorld world;
    Mover keeper("Keeper");
    for (const Dive& dive : kDives)
        for (bool mirrored : {false, true}) {
            float side = mirrored ? -1 : 1;
            const char* hand = mirrored ? "RightHand" : "LeftHand";
            keeper.Play(dive.name + (mirrored ? "_mirrored" : ""), dive.time);
            Vector3 palm = keeper.PlaceOf(hand, {0, -0.07f, 0});
            EXPECT_LT(Distance(palm, {side * dive.x, dive.y, 0.33f}), 0.12f) << dive.name;
            EXPECT_GT((keeper.PlaceOf(hand, {side, -0.07f, 0}) - palm).z, 0.8f) << dive.name << " faces elsewhere";
        }
}

TEST(KeeperMotionsTest, HeFallsLikeAStoneAndIsDownWhenTheDiveIsOver) {
    engine::TestWorld world;
    Mover keeper("Keeper");
    for (const Dive& dive : kDives) {
        auto height = [&](float time) {
            keeper.Play(dive.name, time);
            return keeper.PlaceOf("Hips").y;
        };
        constexpr float step = 0.05f;
        float pull = (2 * height(dive.time - step) - height(dive.time) - height(dive.time - 2 * step)) / (step * step);
        if (dive.flies) {
            EXPECT_NEAR(pull, 9.81f, 1.5f) << dive.name;
        }
        for (float time : {1.4f, 1.5f}) EXPECT_GT(height(time) - height(time - step), -0.02f) << dive.name;
    }
}

// The game cuts from the alert stance to a dive, and blends from any idle to another.
TEST(KeeperMotionsTest, AllStatesAreSoundAndFitTogether) {
    engine::TestWorld world;
    ExpectSoundStates("Keeper");
    for (const Dive& dive : kDives) ExpectSamePose("Keeper", dive.name, 0, "Idle_02");
    Mover keeper("Keeper");
    keeper.Play("Idle", 0);
    Vector3 toes = keeper.PlaceOf("RightToes");
    for (const char* state : {"Idle", "Idle_02", "Idle_Start", "Idle_Start_02", "Idle_Start_03", "Idle_Start_04"}) {
        keeper.Play(state, 0.3f);
        EXPECT_TRUE(keeper.animator->Current().HasTag("Idle")) << state;
        EXPECT_LT(Distance(keeper.PlaceOf("RightToes"), toes), 0.01f) << state;
    }
    keeper.animator->SetFloat("IdleSpeed", 0.5f);
    for (const char* state : {"Idle", "Idle_02"}) {
        keeper.Play(state, 0.4f);
        EXPECT_NEAR(keeper.animator->Current().time * keeper.animator->Current().length, 0.2f, 0.001f) << state;
    }
}

}  // namespace
