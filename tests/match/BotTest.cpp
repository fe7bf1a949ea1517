// The bot as a striker, and the replays that it asks for as a keeper.
#include <algorithm>

#include "engine/draw/effects/TrailRenderer.h"
#include "tests/match/MatchTest.h"

namespace {

class BotTest : public MatchTest {
protected:
    static PlayerAI& Bot() { return *Data().otherPlayerAI; }

    // The bot's points against an idle player who doesn't seem to be behind.
    int RacePoints(AISkillLevel level, const TierData& tier = {}) {
        Bot().skillLevel = level;
        Start(GameType::Targets, GameStartFlags::AgainstBot, tier);
        world.Run(110);
        return OtherBall().playerStats.score;
    }

    void AwaitKick() {
        ASSERT_TRUE(RunUntil([] { return Match().GetOtherPlayerState() == OtherState::WaitEndTurnStriker; }));
    }
};

TEST_F(BotTest, BetterBotsScoreMoreInARace) {
    const int worst = RacePoints(AISkillLevel::very_easy), middling = RacePoints(AISkillLevel::medium);
    EXPECT_GT(worst, 5);
    EXPECT_GT(middling, worst);
    EXPECT_GT(RacePoints(AISkillLevel::ultra_hard), middling);
}

TEST_F(BotTest, ItHitsMovingTargetsAndPastTheWall) {
    TierData tier;
    tier.movingTargetsRate = Rate::Always;
    RacePoints(AISkillLevel::ultra_hard, tier);
    EXPECT_GT(OtherBall().playerStats.targetHitCount, OtherBall().playerStats.targetMissCount);
    tier.wallsRate = Rate::Always;
    RacePoints(AISkillLevel::ultra_hard, tier);
    EXPECT_GT(OtherBall().playerStats.targetHitCount, OtherBall().playerStats.targetMissCount);
}

TEST_F(BotTest, ItHurriesWhenItIsBehindAndStandsStillWhileFrozen) {
    Start(GameType::Targets, GameStartFlags::AgainstBot);
    auto waitAt = [&](int lead) {
        Data().score.hitShotOpp = lead;
        engine::Random::Shared().Seed(1);
        Bot().OnBeginThink(Data());
        return Bot().nextShotTimer;
    };
    const float level = waitAt(0);
    EXPECT_FLOAT_EQ(waitAt(-6), level);
    EXPECT_FLOAT_EQ(waitAt(-7), level * 0.8f);
    EXPECT_FLOAT_EQ(waitAt(3), level * 1.22f);

    Bot().FreezeBot();
    world.Run(10);
    EXPECT_EQ(OtherBall().playerStats.shootCount, 0);
    Bot().ForceShoot(Data());  // before it has aimed
    Frame();
    EXPECT_NEAR(Data().otherPlayerShots->lastShot.finalTarget.z, -20, 0.01f);
    EXPECT_EQ(OtherBall().playerStats.shootCount, 1);
}

TEST_F(BotTest, InARaceItMovesOnWithACutAndItsNextBallComesFromOutsideThePicture) {
    Start(GameType::Targets, GameStartFlags::AgainstBot);
    const engine::SceneObject &hips = *Data().otherPlayerShots->striker->FindBelow("Hips"), &ball = OtherBall().Owner();
    const auto* trail = ball.GetBelow<engine::TrailRenderer>();
    for (int frame = 1; frame < 60 * 50; ++frame) {
        const bool isCut = frame % 220 == 0;
        Bot().nextShotTimer = std::min(Bot().nextShotTimer, 0.1f);  // it runs up while the ball still rolls to it
        if (isCut) Match().OnPracticeChangePosition();
        const Vector3 stood = hips.Position(), lay = ball.Position();
        Frame();
        if (isCut) continue;
        ASSERT_LT(Distance(stood, hips.Position()), 0.15f) << frame;
        ASSERT_TRUE(OtherBall().shotTime() >= 0 || trail->PlaceCount() <= 1) << frame;
        if (Distance(lay, ball.Position()) < 1) continue;
        ASSERT_LT(Data().cameraManager->cam()->WorldToViewport(ball.Position()).y, 0) << frame;
    }
}

TEST_F(BotTest, ItsFreeKicksGoInWhenItMeansThemTo) {
    TierData tier;
    tier.tricks = true;
    for (Rate walls : {Rate::None, Rate::Always})
        for (AISkillLevel level : {AISkillLevel::very_easy, AISkillLevel::hard, AISkillLevel::ultra_hard}) {
            tier.wallsRate = walls;
            Bot().skillLevel = level;
            Start(GameType::PenaltyKicks, GameStartFlags::AgainstBot | GameStartFlags::StartAsGoalkeeper, tier);
            int asMeant = 0, tricks = 0;
            for (int kick = 0; kick < 20; ++kick) {
                AwaitKick();
                asMeant += Bot().willGoal == (OtherBall().isGoal || OtherBall().gkCollided);
                tricks += Data().otherPlayerShots->lastShot.isSpecial;
                Frame();
                EXPECT_NEAR(OtherBall().Owner().LocalScale().x, 1.1f, 0.01f);  // its size when it reaches the goal
                Match().SwitchToGoalkeeper(true);
            }
            EXPECT_GE(asMeant, walls == Rate::None ? 17 : 14) << engine::NameOf(level);
            EXPECT_EQ(tricks, 1);
        }
}

TEST_F(BotTest, ItRunsUpOutOfThePoseInWhichItWaits) {
    Start(GameType::PenaltyKicks, GameStartFlags::AgainstBot | GameStartFlags::StartAsGoalkeeper);
    const engine::SceneObject& head = *Data().otherPlayerShots->striker->FindBelow("HeadEnd");
    Bot().nextShotTimer = 2.5f;
    Vector3 before;
    ASSERT_TRUE(RunUntil([&] {
        if (Match().GetOtherPlayerState() == OtherState::Shoot) return true;
        before = head.Position();
        return false;
    }));
    EXPECT_LT(Distance(before, head.Position()), 0.02f);
}

TEST_F(BotTest, ItWaitsLongerBeforeAMovingWallButNotInTheNextMatch) {
    auto wait = [&](float wallSpeed) {
        TierData tier;
        tier.wallsRate = Rate::Always;
        tier.movingWallSpeed = tier.movingWallDisplacement = wallSpeed;
        Start(GameType::PenaltyKicks, GameStartFlags::AgainstBot | GameStartFlags::StartAsGoalkeeper, tier);
        engine::Random::Shared().Seed(1);
        Bot().OnBeginThink(Data());
        return Bot().nextShotTimer;
    };
    const float still = wait(0);
    EXPECT_GT(wait(0.6f), still);
    EXPECT_EQ(wait(0), still);
}

TEST_F(BotTest, AKickIsShownAgainAsOftenAsItAsksAndThenSaved) {
    Data().otherGoalkeeperAI->skillLevel = AISkillLevel::ultra_hard;
    Start(GameType::PenaltyKicks, GameStartFlags::AgainstBot);
    SwipeAt({1.5f, 1, -20}, 14);
    ASSERT_TRUE(RunUntil([] { return Ball().physicsEnabled; }));
    ASSERT_TRUE(Data().otherGoalkeeperAI->shouldCatch);
    Data().otherGoalkeeperAI->replaysToShow = 2;
    ASSERT_TRUE(RunUntil([] { return Match().GetPlayerState() == State::WaitEndTurnStriker; }));
    EXPECT_EQ(Ball().playerStats.shootCount, 3);
    EXPECT_TRUE(Match().IsReplay && Ball().gkCollided && !Ball().isGoal);
}

TEST_F(BotTest, ItsBestKeeperHoldsAnEasyOneAndItsWorstHasNoChanceInTheCorner) {
    for (bool best : {true, false}) {
        Data().otherGoalkeeperAI->skillLevel = best ? AISkillLevel::ultra_hard : AISkillLevel::very_easy;
        Start(GameType::PenaltyKicks, GameStartFlags::AgainstBot);
        best ? SwipeAt({1, 1, -20}, 15) : SwipeAt({3.6f, 2, -20}, 6);
        ASSERT_TRUE(RunUntil([] { return Match().GetPlayerState() == State::WaitEndTurnStriker; }));
        ASSERT_TRUE(best || std::abs(Data().playerShots->lastShot.finalTarget.x) > 2.7f) << "not the corner";
        EXPECT_EQ(Ball().gkCollided, best);
        EXPECT_EQ(Ball().isGoal, !best);
    }
    Start(GameType::Targets, GameStartFlags::Practice);
    EXPECT_FALSE(Data().otherGoalkeeper->GKGraphics->IsActive());
}

TEST_F(BotTest, InPracticeTheRolesChangeByThemselvesUnlessLocked) {
    Start(GameType::PenaltyKicks, GameStartFlags::AgainstBot | GameStartFlags::Practice);
    SwipeAt({2, 1, -20});
    EXPECT_TRUE(RunUntil([] { return Match().GetActiveGoalkeeper() == Data().goalkeeper; }));
    EXPECT_TRUE(RunUntil([] { return Match().GetPlayerState() == State::PrepareShot; }));
    Match().cheatMode = 2;
    SwipeAt({2, 1, -20});
    EXPECT_TRUE(RunUntil([] { return Match().GetPlayerState() == State::PrepareShot; }));
    EXPECT_EQ(OtherBall().playerStats.shootCount, 1);
    EXPECT_TRUE(Data().playerShots->striker->IsActive());
}

}  // namespace
