// The motions of strikers and the wall: they must have no faults, and be at the ball at the right time.
#include <gtest/gtest.h>

#include "engine/animation/Animator.h"
#include "engine/scene/Type.h"
#include "engine/scene/World.h"
#include "match/Vazizo.h"
#include "match/wall/WallPlayer.h"
#include "tests/match/MotionChecks.h"

using engine::Vector3;

namespace {

TEST(MotionsTest, NobodySlidesSinksOrSnaps) {
    engine::TestWorld world;
    ExpectSoundStates("Striker");
    ExpectSoundStates("Defender", {"Sidestep"});  // the wall carries him
    ExpectSoundStates("Figure");
}

TEST(MotionsTest, StrikersHaveAllThatTheMatchAsksForByName) {
    engine::TestWorld world;
    Mover striker("Striker");
    for (std::string state : {"Idle", "Shot_Start", "Shot", "Shot_Weak", "Shot_Still", "FakeShot", "FakeShot_02",
                              "Shot_Rabona", "Shot_Return"})
        for (const char* side : {"", "_Reversed"}) {
            striker.Play(state + side, 0);
            EXPECT_GT(striker.animator->Current().length, 0.4f) << state << side;
            EXPECT_GT(striker.PlaceOf("HeadJoint").y, 1.3f) << state << side;
        }
}

TEST(MotionsTest, StrikersMeetTheBallInBothOfTheirSizes) {
    engine::TestWorld world;
    Mover striker("Striker");
    auto meets = [&](const Vazizo::ShotAnim& kick) {
        for (float size : {0.9f, 1.131f})
            for (bool mirrored : {false, true}) {
                std::string state = std::string(kick.name) + (mirrored ? "_Reversed" : "");
                striker.object->SetLocalScale(Vector3::One() * size);
                auto gap = [&](float time) {  // the boot is 0.045 thick around its middle
                    striker.Play(state, time);
                    Vector3 boot = striker.PlaceOf(mirrored ? "LeftFoot" : "RightFoot", {0, -0.04f, 0.08f});
                    return Distance(boot, Vector3::Up() * Vazizo::kBallRadius) - Vazizo::kBallRadius - 0.045f * size;
                };
                EXPECT_NEAR(gap(kick.impactTime), 0, 0.025f) << state << " " << size;
                EXPECT_GT(gap(kick.impactTime - 0.03f), 0.1f) << state << " " << size;
            }
    };
    for (const Vazizo::ShotAnim& kick : Vazizo::shotAnimations) meets(kick);
    for (const Vazizo::ShotAnim& kick : Vazizo::shotAnimationsPenalty) meets(kick);
}

TEST(MotionsTest, AStrikersStatesBeginWhereThoseBeforeThemEnd) {
    engine::TestWorld world;
    for (auto [side, otherSide] : {std::pair<std::string, std::string>("", "_Reversed"), {"_Reversed", ""}}) {
        for (const char* kick :
             {"Shot_Start", "Shot", "Shot_Weak", "Shot_Still", "FakeShot", "FakeShot_02", "Shot_Rabona"})
            ExpectSamePose("Striker", "Idle" + side, 0, kick + side);
        for (const char* kick : {"Shot", "Shot_Weak"})  // may be joined at any time of the run-up
            for (float time : {0.2f, 0.35f, 0.46f})
                ExpectSamePose("Striker", "Shot_Start" + side, time, kick + side, time);
        for (const char* kick : {"Shot", "Shot_Weak", "Shot_Still"})
            ExpectSamePose("Striker", kick + side, 3, "Shot_Return" + otherSide);
    }

    Mover striker("Striker");
    striker.Play("Idle", 2.4f);  // one heel up, eyes on the ball
    striker.animator->CrossFadeIn("Shot", 0.15f);
    ExpectSoundMotion(striker, 0.5f, "a kick out of waiting");

    striker.animator->SetBool("IsWeak", true);
    striker.Play("Shot_Start", 0);
    ExpectSoundMotion(striker, 2, "a weak kick out of the run-up");
    EXPECT_TRUE(striker.animator->Current().Is("Shot_Weak_On"));
}

TEST(MotionsTest, TheWallJumpsOutOfAnyFidgetAndIsStruckInTheAir) {
    engine::TestWorld world;
    for (float waited : {0.0f, 2.8f, 4.45f}) {
        Mover defender("Defender");
        auto* player = defender.object->AddComponent<WallPlayer>();
        player->figure = defender.animator;
        defender.animator->SetBool("GuardsChest", waited > 0);
        defender.Play("Idle", waited);
        player->Jump();
        ExpectSoundMotion(defender, 0.45f, "the jump");
        player->OnBallHit();
        ExpectSoundMotion(defender, 0.1f, "the blow");
        EXPECT_GT(defender.PlaceOf("LeftToes").y, 0.15f);
        ExpectSoundMotion(defender, 2, "the landing");
        EXPECT_TRUE(defender.animator->Current().Is("Idle"));
    }
}

}  // namespace
