#include <gtest/gtest.h>

#include "engine/scene/Type.h"
#include "engine/scene/World.h"
#include "physics/ball/BallBonus.h"

namespace {

TEST(BallBonusTest, AFullBarMakesTheNextBallAThunderBall) {
    engine::TestWorld world;
    world.Run(1);
    auto* bonus = engine::World::Create("Ball")->AddComponent<BallBonus>();
    auto play = [&](int frames) {
        for (int i = 0; i < frames; ++i) {
            world.Run(1.0 / 60);
            bonus->UpdateBonusProgress(1);
        }
    };
    bonus->AddThunderProgress(60);
    play(90);  // the bar follows, then it drains by 3 a second
    float later = bonus->thunderNextProgress;
    play(60);
    EXPECT_NEAR(later - bonus->thunderNextProgress, 3, 0.1);
    EXPECT_FALSE(bonus->willHaveThunderBonus);

    bonus->AddThunderProgress(150);
    EXPECT_EQ(bonus->GetThunderProgress(), 100);
    EXPECT_TRUE(bonus->willHaveThunderBonus);
    bonus->UpdateParams();
    EXPECT_TRUE(bonus->thunderBonus);
    EXPECT_FALSE(bonus->willHaveThunderBonus);
    bonus->AddThunderProgress(20);
    EXPECT_EQ(bonus->GetThunderProgress(), 0);

    bonus->Disable();
    bonus->SetGoldBonus(true);
    bonus->SetThunderProgress(100);
    EXPECT_FALSE(bonus->goldBonus || bonus->willHaveThunderBonus);
}

}  // namespace
