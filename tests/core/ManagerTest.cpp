#include <gtest/gtest.h>

#include "core/Manager.h"

namespace {

using engine::World;

class Bank : public Manager<Bank> {
public:
    void OnCreate() override { found = Get() == this; }  // registered before its own step, without a call from here
    bool found = false;
};
DESCRIBE(Bank) {}

TEST(ManagerTest, IsMadeOnceAndNeverAgainAfterItsEnd) {
    engine::TestWorld world;
    EXPECT_EQ(Bank::Get(), nullptr);
    Bank* made = Bank::GetOrCreate(true);
    EXPECT_TRUE(made->found);
    EXPECT_EQ(made->Owner().Name(), "Bank");
    EXPECT_EQ(Bank::GetOrCreate(), made);
    EXPECT_EQ(Bank::Get(), made);
    made->Owner().DestroyNow();
    EXPECT_EQ(Bank::GetOrCreate(), nullptr);
    EXPECT_EQ(World::Find("Bank"), nullptr);
    Bank* placed = World::Create("Scene's")->AddComponent<Bank>();
    EXPECT_EQ(Bank::GetOrCreate(), placed);
}

TEST(ManagerTest, TheSurvivorOfTwoIsFound) {
    engine::TestWorld world;  // a new run: what another test destroyed doesn't count
    Bank* first = World::Create("First")->AddComponent<Bank>();
    Bank* second = World::Create("Second")->AddComponent<Bank>();
    EXPECT_EQ(Bank::Get(), second);
    first->Owner().DestroyNow();
    EXPECT_EQ(Bank::Get(), second);
    second->Owner().SetActive(false);
    EXPECT_EQ(Bank::Get(), second);
}

}  // namespace
