// What is seen of a keeper: saves that touch the ball, and misses that don't.
#include <algorithm>

#include "engine/base/Log.h"
#include "engine/input/Input.h"
#include "match/shooting/PlayerInputs.h"
#include "stage/animation/AnimDef.h"
#include "tests/physics/KeeperTest.h"

namespace {

using engine::Str;
using engine::Vector3;

class KeeperSaves : public KeeperTest, public testing::WithParamInterface<bool> {};

TEST_P(KeeperSaves, WithHisGlovesAllOverTheGoal) {
    Face(GetParam());
    struct Pace {
        float flight, curve;
        float swipeLead, botLead;  // seconds before the ball
    };
    constexpr Pace paces[] = {{0.62f, 0, 0.37f, 0.24f}, {0.85f, 1.5f, 0.3f, 0.45f}, {1.2f, -1, 0.46f, 0.74f}};
    int turn = 0;
    for (float x : {-3.5f, -2.6f, -1.7f, -0.8f, -0.2f, 0.0f, 0.4f, 1.3f, 2.2f, 3.0f, 3.5f})
        for (float y : {0.0f, 0.55f, 1.0f, 1.4f, 1.8f, 2.25f})
            for (int spot : {0, 1, 2}) {
                ++turn;
                const Pace& pace = paces[(turn + turn / 4) % 3];
                SCOPED_TRACE(Str(x, " ", y, " from spot ", spot, " in ", pace.flight, " s"));
                Shoot({{x, y}, pace.flight, spot, y > 0 ? pace.curve : 0});
                WaitUntilBeforeBall(keeper->isPlayerGK() ? pace.swipeLead + keeper->extraTime : pace.botLead);
                if (keeper->isPlayerGK()) {
                    SwipeTo(keeper->perfectPlungeTarget);
                } else {
                    keeper->computePlungeTargetAi(true, keeper->perfectPlungeTarget);
                    keeper->PlungeAi(Data());
                }
                ExpectSave(Watch());
            }
}
INSTANTIATE_TEST_SUITE_P(BothKeepers, KeeperSaves, testing::Bool());

// Good gloves allow swipes for which no dive is fast or slow enough.
TEST_F(KeeperTest, MeetsTheBallAtBothEndsOfHisTime) {
    Face(true);
    keeper->glovesSkill = 6;
    for (Vector2 point : {Vector2(0.3f, 1.3f), Vector2(-1.5f, 1.2f), Vector2(2.8f, 0.5f), Vector2(-2.6f, 1.8f)})
        for (float lead : {0.14f, 0.95f}) {
            SCOPED_TRACE(Str(point.x, " ", point.y, ", ", lead, " s before"));
            Shoot({point, 0.62f});
            WaitUntilBeforeBall(lead);
            SwipeTo(keeper->perfectPlungeTarget);
            ExpectSave(Watch());
        }
}

TEST_F(KeeperTest, BeginsALateDiveWhereHeStands) {
    Face(true);
    keeper->glovesSkill = 6;
    const engine::SceneObject& hand = *keeper->GKGraphics->FindBelow("LeftFingers");
    Shoot({{2.8f, 1.2f}, 1.2f});
    WaitUntilBeforeBall(0.2f);
    const Vector3 before = hand.Position();
    SwipeTo(keeper->perfectPlungeTarget);
    EXPECT_LT(Distance(before, hand.Position()), 0.2f);
}

TEST_F(KeeperTest, ComesDownFromAJumpWhateverHappens) {
    auto hips = [&] { return keeper->GKGraphics->FindBelow("Hips")->Position().y; };
    do Prepare(0);
    while (keeper->randomIdleId != 3);  // to the bar
    world.Run(0.2);
    ShotData shot = {};
    shot.start = ball->GetPosition();
    shot.target = shot.finalTarget = {0, 1, -20};
    shot.flyingTime = 1;
    ball->Shot(shot, 1, -0.7f, true, false, false);
    keeper->OnShot(Data(), shot, *ball, 0.7f);
    world.Run(0.5);
    EXPECT_GT(hips(), 1.25f);
    world.Run(1);
    EXPECT_TRUE(keeper->GKGraphics->Get<engine::Animator>()->Current().Is("Idle_02"));

    // A second dive begins at the height that the first has reached.
    Shoot({{0, 3.5f}});
    WaitUntilBeforeBall(0.4f);
    for (int dive : {3, 6}) {
        keeper->PlungeMP(Data(), dive, 0, {0, 0.4f}, 1, false, false, {});
        world.Run(0.4);
    }
    world.Run(0.5);
    EXPECT_EQ(keeper->GKGraphics->Position().y, 0);
}

TEST_F(KeeperTest, EveryDiveHasItsFramesAndEndsOnHisFeet) {
    const engine::Animator& animator = *keeper->GKGraphics->Get<engine::Animator>();
    ASSERT_EQ(keeper->newAnimations.size(), keeper->animations.size());
    for (const char* named : {"SaveHigh_Near_02", "SaveHigh_Far_03"})  // code that chooses a dive uses these names
        EXPECT_EQ(std::ranges::count(keeper->animations, named, &GoalkeeperAnimation::clipName), 1) << named;
    for (size_t i = 0; i < keeper->animations.size(); ++i) {
        const GoalkeeperAnimation& dive = keeper->animations[i];
        SCOPED_TRACE(dive.clipName);
        EXPECT_EQ(keeper->newAnimations[i].clipName, dive.clipName);
        EXPECT_TRUE(animator.HasState(dive.nameHash) && animator.HasState(dive.nameHashMirrored));
        for (const Hitbox& box : dive.hitboxes) {
            EXPECT_LT(box.Time(), dive.duration);
            EXPECT_TRUE(keeper->newAnimations[i].GetFrame(box.frame, false)) << box.frame;
        }
        Shoot({{0, 3.5f}});
        WaitUntilBeforeBall(0.4f);
        keeper->PlungeMP(Data(), static_cast<int>(i), 0, {0.3f, 0.2f}, 1.3f, i % 2, false, {});
        world.Run(dive.duration + 0.3f);
        EXPECT_TRUE(animator.Current().HasTag("Idle"));
        EXPECT_EQ(animator.Speed(), 1);
        EXPECT_NEAR(Distance(keeper->GKGraphics->Position(), keeper->GKCenter() + Vector3(0.3f, 0, 0)), 0, 1e-4f);
        for (const char* foot : {"LeftFoot", "RightFoot"})
            EXPECT_LT(keeper->GKGraphics->FindBelow(foot)->Position().y, 0.2f);
    }
}

TEST_F(KeeperTest, HangsHisHeadAsHeComesUp) {
    for (size_t i = 0; i < keeper->animations.size(); ++i) {
        SCOPED_TRACE(keeper->animations[i].clipName);
        Shoot({{-3, 0.3f}});
        WaitUntilBeforeBall(0.3f);
        keeper->PlungeMP(Data(), static_cast<int>(i), 0, {}, 1, false, false, {});
        constexpr int frames = 132;  // the next turn comes soon after
        for (int frame = 0; frame < frames; ++frame, Frame()) keeper->CheckPlunge(*ball);
        EXPECT_TRUE(keeper->GKGraphics->Get<engine::Animator>()->GetBool("IsBeaten"));
    }
}

TEST_F(KeeperTest, TheBotsMissesAreSeenToMiss) {
    GoalkeeperAI& bot = *Data().otherGoalkeeperAI;
    bot.skill.maxEffortHeCanSave = -1;
    for (int i = 0; i < 200; ++i) {
        const float widest = i % 2 ? 3.3f : 1;  // every other one comes at him
        const Vector2 point = {chance.Range(-widest, widest), i % 5 ? chance.Range(0.4f, 2.1f) : 0};
        Shoot({point, chance.Range(0.6f, 1.24f), i % 3});
        bot.PreparePlunge(Data());
        Seen waiting;
        for (; !bot.ShouldPlunge(Data()); Look(waiting)) Frame();
        keeper->PlungeAi(Data());
        const float gap = std::min(waiting.before, Watch().before);
        EXPECT_GT(gap, 0.02f) << point.x << " " << point.y << ": " << Dive();
        EXPECT_FALSE(ball->gkCollided);
    }
}

TEST_F(KeeperTest, FreeKicksGoOnWhateverIsSwiped) {
    using State = GameplayManager::State;
    GoalkeeperAI& bot = *Data().otherGoalkeeperAI;
    bot.skillLevel = AISkillLevel::hard;
    TierData tier;
    tier.wallsRate = Rate::Always;
    Match().SetEnabled(true);
    Match().StartGame(GameType::PenaltyKicks, GameStartFlags::AgainstBot, tier);
    bot.baseSaveChance = 70;
    int saves = 0, goals = 0, walls = 0;
    for (int kick = 0; kick < 200; ++kick, Match().SwitchToStriker(true)) {
        SCOPED_TRACE(kick);
        constexpr std::pair<double, float> phones[] = {{60, 1}, {60, 1}, {20, 1}, {15, 1}, {60, 0.5f}};
        frameRate = phones[kick % 5].first;
        TimeManager::Instance()->MasterSource()->SetTimeMultiplier(phones[kick % 5].second);
        const Vector2 end = {chance.Range(100.0f, 440.0f), chance.Range(350.0f, 780.0f)};
        Data().playerInputs->lastTouch = {{270, 170}, end, chance.Range(0.05f, 0.4f),
                                          1.4f,       0,   chance.Range(-40.0f, 40.0f)};
        Match().OnEndTouch(true);
        Seen seen;
        for (int frame = 0; frame < 800 && Match().GetPlayerState() == State::Shoot; ++frame) {
            Frame();
            Look(seen);
        }
        ASSERT_EQ(Match().GetPlayerState(), State::WaitEndTurnStriker);
        if (bot.shouldCatch && !ball->wallCollided) ExpectSave(seen);
        ExpectFooting(seen);
        saves += ball->gkCollided;
        goals += ball->isGoal;
        walls += ball->wallCollided;
    }
    EXPECT_TRUE(saves > 5 && goals > 5 && walls > 0) << saves << " " << goals << " " << walls;
}

TEST_F(KeeperTest, AMatchMayEndInTheMiddleOfADive) {
    Match().SetEnabled(true);
    Data().otherGoalkeeperAI->skillLevel = AISkillLevel::ultra_hard;
    for (int match = 0; match < 2; ++match) {
        Match().StartGame(GameType::PenaltyKicks, GameStartFlags::AgainstBot, TierData());
        Data().playerInputs->lastTouch = {{270, 170}, {320, 560}, 0.25f, 1.4f, 0, 0};
        Match().OnEndTouch(true);
        Frame();
        Seen seen;
        for (int frame = 0; frame < 200 && !ball->gkCollided; ++frame, Look(seen)) Frame();
        ASSERT_TRUE(ball->gkCollided);
        EXPECT_NEAR(seen.atTurn, 0, 0.1f);
        Match().QuitGame(true);
    }
    Match().StartGame(GameType::Targets, GameStartFlags::Practice, TierData());
    world.Run(0.5);
    EXPECT_FALSE(keeper->GKGraphics->IsActive());
}

TEST_F(KeeperTest, StandsSoThatBothPostsAreBehindHim) {
    Prepare(0);
    EXPECT_NEAR(Distance(keeper->GKCenter(), {0, 0, -18.75f}), 0, 1e-4f);
    EXPECT_NEAR(keeper->GKArea.width, 7.32f * 15.25f / 16.5f, 0.01f);
    for (int spot : {1, 2}) {
        Prepare(spot);
        const float nearPost = spot == 1 ? 3.66f : -3.66f;
        EXPECT_NEAR(keeper->GKPlane.Side({nearPost, 0, -20}), -0.105f, 0.005f);
        EXPECT_NEAR(Angle(keeper->GKGraphics->Forward(), -shooter->direction), 0, 0.1f);
    }
}

TEST_F(KeeperTest, SurvivesBallsThatNeverComeAndDivesThatDoNotExist) {
    GoalkeeperAI& bot = *Data().otherGoalkeeperAI;
    Shoot({{1, 1}});
    ShotData back = shooter->lastShot;
    back.target.z = 10;
    ball->Shot(back, 1, 0, true, false, false);
    keeper->OnShot(Data(), back, *ball, 0);
    bot.PreparePlunge(Data());
    EXPECT_FALSE(keeper->willBeGoal || bot.prepared);

    Shoot({{2, 1}});
    keeper->computePlungeTargetAi(true, keeper->perfectPlungeTarget);
    WaitUntilBeforeBall(0.7f);
    keeper->PlungeAi(Data());
    ball->wallCollided = true;
    Watch();
    EXPECT_FALSE(ball->gkCollided);

    engine::LogCapture log;
    for (auto [animation, speed] : {std::pair(-1, 1.0f), std::pair(99, 1.0f), std::pair(2, NAN)}) {
        Shoot({{2, 1}});
        keeper->PlungeMP(Data(), animation, 99, {}, speed, false, true, {});
        Watch();
        EXPECT_EQ(keeper->plungeAnimationId, -1);
        EXPECT_TRUE(ball->gkCollided && !ball->isGoal);
    }
    EXPECT_EQ(keeper->CalculateNewDisplacement(2, 99), Vector2());
}

TEST(KeeperBench, AClickIntoTheGoalIsSaved) {
    engine::TestWorld world;
    ASSERT_TRUE(engine::World::LoadSceneNow("gallery/Saves"));
    world.Run(0.1);
    const BallPhysics& ball = *GameplayManager::Get()->GetStateData().otherBallPhysics;
    for (Vector3 point : {Vector3(-4.2f, 1, -20), Vector3(-2.5f, 2, -20)}) {
        const auto click =
            static_cast<engine::Vector2>(engine::World::FindFirst<AnimDef>()->cameras->WorldToScreen(point));
        engine::Input::Press(0, click);
        world.Run(0.1);
        engine::Input::Release(0, click);
        world.Run(1.6);
        EXPECT_EQ(ball.gkCollided, point.x > -3.66f);
    }
    EXPECT_NEAR(ball.lastHit.lastShotData.finalTarget.x, -2.5f, 0.01f);
}

}  // namespace
