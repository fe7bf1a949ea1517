// What the match asks of people's motions: that they exist, and that feet and hands are at the ball when it counts.
#include <gtest/gtest.h>

#include "engine/animation/Animator.h"
#include "engine/scene/Type.h"
#include "engine/scene/World.h"
#include "match/Vazizo.h"
#include "tests/match/MotionChecks.h"

using engine::Animator;
using engine::Vector3;

namespace {

TEST(MotionsTest, MenuFiguresMoveSoundly) {
    engine::TestWorld world;
    ExpectSoundStates("Figure");
}

TEST(MotionsTest, StrikersMeetTheBall) {
    engine::TestWorld world;
    Mover striker("Striker");
    auto meets = [&](const Vazizo::ShotAnim& kick) {
        for (bool mirrored : {false, true}) {
            std::string state = std::string(kick.name) + (mirrored ? "_Reversed" : "");
            striker.Play(state, kick.impactTime);
            Vector3 ankle = striker.PlaceOf(mirrored ? "LeftFoot" : "RightFoot");
            EXPECT_LT((ankle - Vector3(0, 0.126f, 0)).Length(), 0.25f) << state;
        }
    };
    for (const Vazizo::ShotAnim& kick : Vazizo::shotAnimations) meets(kick);
    for (const Vazizo::ShotAnim& kick : Vazizo::shotAnimationsPenalty) meets(kick);
    for (const char* state : {"Idle", "Shot_Start", "Shot_Return", "Shot_GoOutRight"})
        for (const char* side : {"", "_Reversed"}) striker.Play(std::string(state) + side, 0);
}

TEST(MotionsTest, KeepersReachTheirPartOfTheGoal) {
    engine::TestWorld world;
    Mover keeper("Keeper");
    for (const char* state : {"Idle", "Idle_02", "Idle_Start", "Idle_Start_02", "Idle_Start_03", "Idle_Start_04"}) {
        keeper.Play(state, 0);
        EXPECT_TRUE(keeper.animator->Current().HasTag("Idle")) << state;
    }
    struct Dive {
        const char* name;
        float time, x, y;
    };
    for (const Dive& dive : {Dive{"SaveLow_Center", 0.4f, 0, 0.2f},
                             {"SaveMid_Center", 0.4f, 0, 1.2f},
                             {"SaveHigh_Center", 0.4f, 0, 2.3f},
                             {"SaveLow_Near", 0.4f, 1.35f, 0.3f},
                             {"SaveMid_Near", 0.4f, 1.4f, 1.2f},
                             {"SaveHigh_Near_02", 0.4f, 1, 2.2f},
                             {"SaveLow_Far", 0.5f, 2.65f, 0.3f},
                             {"SaveMid_Far", 0.5f, 2.65f, 1.2f},
                             {"SaveHigh_Far_03", 0.5f, 2.3f, 1.5f}})
        for (bool mirrored : {false, true}) {
            keeper.Play(std::string(dive.name) + (mirrored ? "_mirrored" : ""), dive.time);
            Vector3 hands = (keeper.PlaceOf("LeftFingers") + keeper.PlaceOf("RightFingers")) * 0.5f;
            EXPECT_NEAR(hands.x, mirrored ? -dive.x : dive.x, 0.2f) << dive.name;
            EXPECT_NEAR(hands.y, dive.y, 0.2f) << dive.name;
        }
}

}  // namespace
