#include <gtest/gtest.h>

#include "career/lives/CareerChapterLockPanel.h"
#include "engine/scene/World.h"
#include "engine/ui/Text.h"

TEST(ChapterLock, TellsOnceThatItHasOpened) {
    engine::TestWorld world;
    auto* lock = engine::World::Clone("career/ChapterLock")->Get<CareerChapterLockPanel>();
    int told = 0;
    lock->OnUnlockAnimationCompleted.Add([&](CareerChapterLockPanel*) { ++told; });
    lock->Setup(22);
    lock->StartUnlockAnimation();
    world.Run(0.5);
    EXPECT_TRUE(lock->isAnimating);
    world.Run(2);
    EXPECT_FALSE(lock->isAnimating);
    EXPECT_EQ(told, 1);
}
