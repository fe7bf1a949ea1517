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

}  // namespace
