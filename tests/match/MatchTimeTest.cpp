#include <gtest/gtest.h>

#include "match/clock/TurnManager.h"
#include "match/GameplayManager.h"

namespace {

class MatchTimeTest : public testing::Test {
protected:
    engine::TestWorld world;
};

TEST_F(MatchTimeTest, AStopwatchStandsStillInPauses) {
    SStopwatch watch(SStopwatch::SType::ServerTime);
    world.Run(1);
    EXPECT_EQ(watch.ElapsedMilliseconds(), 0);
    watch.Start(500);
    EXPECT_NEAR(watch.ElapsedMilliseconds(), -500, 1);
    world.Run(1);
    watch.Stop();
    world.Run(3);
    EXPECT_NEAR(watch.ElapsedMilliseconds(), 500, 20);
    watch.Start();
    world.Run(1);
    EXPECT_NEAR(watch.ElapsedMilliseconds(), 1500, 40);
    watch.Reset();
    EXPECT_EQ(watch.ElapsedMilliseconds(), 0);
}

TEST_F(MatchTimeTest, StaysTheSameWithinAFrameUnlessItsOffsetMoves) {
    ASSERT_TRUE(engine::World::LoadSceneNow("main"));
    GameplayManager* manager = GameplayManager::Get();
    StateData& data = manager->GetStateData();
    data.matchTime.Reset();
    data.matchTime.Start();
    world.Run(1);
    float before = manager->GetMatchTime();
    EXPECT_NEAR(before, 1, 0.02);
    data.matchTime.Start(2000);
    EXPECT_EQ(manager->GetMatchTime(), before);
    data.matchTimeOffset = 0.5f;
    EXPECT_NEAR(manager->GetMatchTime(), -1.5f, 0.01);
}

TEST(TurnManager, CountsTheMatchOrTheTurnDown) {
    using Logic = TurnManager::TurnSwapLogic;
    engine::TestWorld world;
    TurnManager& clock = *engine::World::Create("Clock")->AddComponent<TurnManager>();
    clock.SetMatchDuration(5000);
    clock.StartTurn();
    world.Run(1.5);
    clock.ExtendTime(10);
    EXPECT_NEAR(clock.RemainingTime(), 13.5f, 0.04f);
    EXPECT_EQ(clock.MatchDuration(), clock.RemainingTime());
    world.Run(20);
    EXPECT_EQ(clock.RemainingTime(), 0);

    clock.SetSwapLogic(Logic::Alternate);
    clock.StartTurn();
    clock.ResetTurnTimer();
    while (clock.IsMyTurn(0)) world.Run(1.0 / 60);
    EXPECT_NEAR(clock.RemainingTime(), 0, 0.02f);
    EXPECT_TRUE(clock.IsMyTurn(1));
    clock.SetSwapLogic(Logic::OnlyPlayer);
    EXPECT_EQ(clock.RemainingTime(), -1);
}

}  // namespace
