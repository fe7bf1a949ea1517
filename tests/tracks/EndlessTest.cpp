#include <gtest/gtest.h>

#include "tests/tracks/SampleRoad.h"

namespace Sample {

template <class Types>
class Endless : public testing::Test {
protected:
    static void AddAllShapes(Game<Types>& game) {
        for (Shape shape : {Shape::Straight, Shape::Left, Shape::Right}) game.AddKind(shape);
        for (Shape shape : {Shape::Fork, Shape::ForkAndJoin}) game.AddKind(shape, BlockFrequency::Lowest);
    }
    // The templates of the next blocks, by their names.
    static std::vector<std::string> Run(Game<Types>& game, size_t blocks) {
        std::vector<std::string> kinds;
        for (size_t steps = 0; kinds.size() < blocks && steps < blocks * 20; ++steps)
            for (auto* block : game.Step(3)) kinds.push_back(block->pool.Original()->Owner().Name());
        return kinds;
    }
};
using Versions = testing::Types<First, Second>;
TYPED_TEST_SUITE(Endless, Versions);

TYPED_TEST(Endless, TenThousandBlocksWithForksLeaveNoGapAndNothingPilesUp) {
    Game<TypeParam> game(1);
    this->AddAllShapes(game);
    game.road->Begin();
    size_t blocks = 0, mostBranches = 0;
    for (int steps = 0; blocks < 10'000; ++steps) {
        ASSERT_LT(steps, 100'000) << "the road has stopped growing";
        const float before = game.runner->GetTrackPosition();
        for (auto* block : game.Step(3)) {
            ++blocks;
            if (!block->isUsed) continue;  // its branch was dropped at once
            ASSERT_EQ(block->firstToken->prevLinks.size(), 1u);
            Vector3 end, start, out, in;
            block->firstToken->prevLinks[0]->TokenToWorld(1, 0, end, out);
            block->firstToken->TokenToWorld(0, 0, start, in);
            ASSERT_LT(Distance(end, start), 0.005f) << "block " << blocks;
            ASSERT_LT(Distance(out, in), 0.001f) << "block " << blocks;
        }
        ASSERT_TRUE(game.runner->GetActiveBlock() && game.runner->GetActiveBlock()->isUsed) << "block " << blocks;
        ASSERT_NEAR(game.runner->GetTrackPosition(), before + 3, 1.5f) << "block " << blocks;
        mostBranches = std::max(mostBranches, game.road->openBranches.size() + game.road->closedBranches.size());
    }
    EXPECT_LT(mostBranches, 40u);
    EXPECT_LT(World::FindAll<typename TypeParam::Block>(true).size(), 100u);
    EXPECT_EQ(game.TreesInUse(), std::ssize(game.BlocksInUse()));

    game.road->Finish();
    EXPECT_TRUE(game.BlocksInUse().empty());
    EXPECT_EQ(game.TreesInUse(), 0);
}

TYPED_TEST(Endless, OneSeedGivesOneTrack) {
    auto track = [&](uint64_t seed) {
        Game<TypeParam> game(seed);
        this->AddAllShapes(game);
        game.road->Begin();
        return this->Run(game, 200);
    };
    EXPECT_EQ(track(5), track(5));
    EXPECT_NE(track(5), track(6));
}

TYPED_TEST(Endless, FrequenciesShowInTheCounts) {
    Game<TypeParam> game(2);
    for (int frequency = 0; frequency < 5; ++frequency) game.AddKind(Shape::Straight, BlockFrequency(frequency));
    game.road->Begin();
    const std::vector<std::string> kinds = this->Run(game, 1000);
    for (int i = 0; i < 5; ++i) EXPECT_NEAR(std::ranges::count(kinds, engine::Str("Kind", i)), 40 * (2 * i + 1), 12);
}

TYPED_TEST(Endless, FlagsAndDifficultyAreObeyed) {
    Game<TypeParam> game(3);
    auto kind = [&]() -> NeverendingBlockConf& { return game.AddKind(Shape::Straight).data->configurations[0]; };
    NeverendingBlockConf &ramp = kind(), &landing = kind(), &hard = kind();
    ramp.flags = hard.flags = 0;
    ramp.flagsOn = landing.flags = 1;
    hard.minDifficulty = 5;
    game.road->Begin();
    EXPECT_EQ(std::ranges::count(this->Run(game, 100), "Kind2"), 0);

    game.runner->difficulty = 5;
    const std::vector<std::string> kinds = this->Run(game, 100);
    EXPECT_GT(std::ranges::count(kinds, "Kind2"), 10);
    for (size_t i = 1; i < kinds.size(); ++i) EXPECT_TRUE(kinds[i - 1] != "Kind0" || kinds[i] == "Kind1") << i;
}

TYPED_TEST(Endless, WithoutAFittingBlockNothingIsPushed) {
    Game<TypeParam> game(4);
    game.AddKind(Shape::Straight).data->configurations[0].flags = 1;
    game.road->Begin(2);
    EXPECT_TRUE(game.BlocksInUse().empty());
}

TYPED_TEST(Endless, APlaceholderFollowsItsLayer) {
    Game<TypeParam> game(5);
    game.AddKind(Shape::Straight).data->layers[0] = "Verge";
    game.road->Begin();
    auto* block = game.BlocksInUse().at(0);
    const int trees = game.TreesInUse();
    block->HideLayer("Verge");
    EXPECT_FALSE(block->IsLayerVisible("Verge"));
    EXPECT_EQ(game.TreesInUse(), trees - 1);
    block->ShowLayer("Verge");
    EXPECT_EQ(game.TreesInUse(), trees);
}

TYPED_TEST(Endless, ThePlayerFindsTheTrackOfASecondRun) {
    Game<TypeParam> game(6);
    game.AddKind(Shape::Straight);
    game.road->Begin();
    game.Step(3);
    game.road->Begin();
    game.runner->UpdateTrackData();
    EXPECT_EQ(game.runner->GetActiveBranch(), game.road->openBranches[0].get());
    EXPECT_EQ(game.TreesInUse(), std::ssize(game.BlocksInUse()));
}

TEST(FirstVersion, AnEnqueuedBlockEndsWhereTheTrackBegan) {
    Game<First> game(7);
    game.AddKind(Shape::Straight);
    const First::Block& bend = game.AddKind(Shape::Left, BlockFrequency::UsedByTimedEvent);
    game.road->Begin();
    const First::Block* block = game.road->Enqueue(bend);
    Vector3 end, direction;
    block->GetLastToken(0)->TokenToWorld(1, 0, end, direction);
    EXPECT_LT(end.Length(), 0.001f);
    EXPECT_LT(Distance(direction, Vector3::Forward()), 0.001f);
    EXPECT_FLOAT_EQ(block->GetBeginTrackPosition(), -block->firstToken->Length());

    game.road->Finish();
    EXPECT_TRUE(game.BlocksInUse().empty());
}

}  // namespace Sample
