// The match's scenes fit together.
#include <gtest/gtest.h>

#include "engine/scene/Content.h"
#include "match/GameplayManager.h"

namespace {

using engine::World;

TEST(SceneTest, EveryNameInTheMatchLeadsSomewhere) {
    engine::TestWorld world;
    engine::Content::TakeProblems();
    ASSERT_TRUE(World::LoadSceneNow("main"));
    ASSERT_TRUE(World::LoadSceneNow("Stage_02"));
    EXPECT_EQ(engine::Content::TakeProblems(), std::vector<std::string>());
    EXPECT_TRUE(GameplayManager::Get());
}

}  // namespace
