#include <gtest/gtest.h>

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
    auto* manager = engine::World::Create("Match")->AddComponent<GameplayManager>();
    StateData& data = manager->GetStateData();
    data.matchTime.Start();
    world.Run(1);
    float before = manager->GetMatchTime();
    EXPECT_NEAR(before, 1, 0.02);
    data.matchTime.Start(2000);
    EXPECT_EQ(manager->GetMatchTime(), before);
    data.matchTimeOffset = 0.5f;
    EXPECT_NEAR(manager->GetMatchTime(), -1.5f, 0.01);
}

}  // namespace
