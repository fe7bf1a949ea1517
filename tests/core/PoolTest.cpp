#include <gtest/gtest.h>

#include "core/pool/PoolCollection.h"
#include "core/pool/QueuePool.h"
#include "engine/scene/Type.h"

namespace {

using engine::World;
using Vosk::Pool::Pool;
using Vosk::Pool::PoolCollection;

class Coin : public Vosk::Core::IntrusiveListNode<Coin>, public Vosk::Pool::IPoolCollectionObject<Coin> {
public:
    std::string story;
    void OnInstantiation() override { story += "made "; }
    void OnRequested() override { story += Owner().IsActive() ? "shown " : "?"; }
    void OnFreed() override { story += Owner().IsActive() ? "back " : "?"; }
    void OnEnd() override { pool.OnDestroyed(*this); }
};
DESCRIBE(Coin) {}

class PoolTest : public testing::Test {
protected:
    static Coin& Make(const char* name) { return *World::Create(name)->AddComponent<Coin>(); }
    static size_t CoinsInScene() { return World::FindAll<Coin>(true).size(); }
    engine::TestWorld world;
};

TEST_F(PoolTest, GrowsByAFactorAndHandsOutTheLatest) {
    Pool<Coin> pool(Make("Coin"), true);
    EXPECT_EQ(pool.Capacity(), 0);
    std::vector<Coin*> taken;
    std::vector<int> capacities;
    for (int i = 0; i < 57; ++i) {
        taken.push_back(pool.Get());
        if (capacities.empty() || capacities.back() != pool.Capacity()) capacities.push_back(pool.Capacity());
    }
    EXPECT_EQ(capacities, (std::vector<int>{8, 24, 56, 120}));
    EXPECT_EQ(taken[0]->instanceID, 7u);
    EXPECT_EQ(taken[1]->instanceID, 6u);
    Coin* coin = taken[3];
    pool.Free(*coin);
    pool.Free(*coin);  // once is enough
    EXPECT_EQ(pool.UsedList()->Count(), 56);
    EXPECT_FALSE(coin->Owner().IsActive());
    EXPECT_EQ(pool.Get(), coin);
    EXPECT_EQ(coin->story, "made shown back shown ");
    taken[5]->Owner().DestroyNow();
    EXPECT_EQ(pool.UsedList()->Count(), 56);
    EXPECT_EQ(pool.Capacity(), 119);

    coin->pool.Destroy();
    pool.Destroy();
    world.Run(0);
    EXPECT_EQ(CoinsInScene(), 57u);  // the template and those in use
    EXPECT_TRUE(taken[1]->pool.IsNull());
}

TEST_F(PoolTest, GrowthIsRoundedToTheEvenNeighbourAndMayBeNone) {
    auto grown = [](int from, float factor) {
        Pool<Coin>::SetGrowFactor(factor);
        Pool<Coin> pool(Make("Coin"), true, from);
        for (int i = 0; i <= from; ++i) pool.Get();
        return pool.Capacity();
    };
    Pool<Coin>::SetMinimumGrowth(0);
    EXPECT_EQ(grown(5, 1.5f), 8);  // 7.5
    EXPECT_EQ(grown(3, 1.5f), 4);  // 4.5
    engine::LogCapture log;
    EXPECT_EQ(grown(0, 0.5f), 0);
    EXPECT_TRUE(log.Has("Pool Tail Is Null"));
    Pool<Coin>::SetMinimumGrowth(0);
    EXPECT_EQ(Pool<Coin>::MinimumGrowth(), 1);  // at a factor of 1 it has to grow by something
    Pool<Coin>::SetGrowFactor(2);
    Pool<Coin>::SetMinimumGrowth(8);
}

TEST_F(PoolTest, ACollectionKnowsItsTemplatesByNumberAndName) {
    PoolCollection<Coin> coins;
    EXPECT_EQ(coins.Instantiate("Gold"), nullptr);
    Coin &gold = Make("Gold"), &silver = Make("Silver"), &other = Make("Gold");
    other.originalID = 77;
    EXPECT_EQ(coins.RegisterInstance(gold, 3), 0u);
    EXPECT_EQ(coins.RegisterPrefab(silver), 1u);
    engine::LogCapture log;
    EXPECT_EQ(coins.RegisterPrefab(other), coins.kNoID);
    EXPECT_TRUE(log.Has("Gold"));
    EXPECT_EQ(other.originalID, 77u);
    EXPECT_EQ(coins.GetInactiveList(gold)->Head(), &gold);

    Coin* first = coins.Instantiate("Silver");
    Coin* second = coins.Instantiate(gold);
    Coin* third = coins.Instantiate(1u);
    EXPECT_EQ(third->originalID, 1u);
    std::vector<Coin*> inUse;
    coins.ForEach([&](Coin* coin) {
        inUse.push_back(coin);
        EXPECT_TRUE(coin->poolCollection.Free(*coin));
    });
    EXPECT_EQ(inUse, (std::vector<Coin*>{second, first, third}));

    coins.Unregister(0);
    EXPECT_EQ(coins.GetActiveList(0u), nullptr);
    EXPECT_EQ(coins.GetOriginalID("Gold"), coins.kNoID);
    EXPECT_EQ(coins.RegisterPrefab(other), 0u);
    coins.Destroy();
    EXPECT_FALSE(coins.Free(*first));
    EXPECT_TRUE(coins.IsNull());
}

TEST_F(PoolTest, AQueuePoolReusesTheOldest) {
    engine::SceneObject* parent = World::Create("Bar");
    parent->SetPosition({5, 0, 0});
    QueuePool<Coin> queue(Make("Coin"), parent, 2);
    Coin *first = queue.GetItemFromPool(), *second = queue.GetItemFromPool(), *third = queue.GetItemFromPool();
    EXPECT_EQ(third->Owner().LocalPosition(), engine::Vector3());
    EXPECT_TRUE(third->Owner().IsActive());
    queue.ReleaseItem(second);
    queue.ReleaseItem(first);
    EXPECT_EQ(queue.GetItemFromPool(), second);
    queue.Clear();
    world.Run(0);
    EXPECT_EQ(queue.PoolList().size(), 2u);
    EXPECT_EQ(parent->ChildCount(), 2);
    queue.ReleaseAllItems();
    second->Owner().DestroyNow();
    EXPECT_EQ(queue.GetItemFromPool(), third);
}

}  // namespace
