#pragma once
// The match scene with a ball that is ready to be shot at the goal.
#include <gtest/gtest.h>

#include "engine/scene/World.h"
#include "match/GameplayManager.h"
#include "match/SceneNames.h"
#include "physics/ball/BallPhysics.h"

class PitchTest : public testing::Test {
protected:
    void SetUp() override {
        ASSERT_TRUE(engine::World::LoadSceneNow("main"));
        ball = engine::World::FindWithTag(tags::kBall)->Get<BallPhysics>();
        ball->goalPlane = {engine::Vector3::Forward(), {0, 0, -20}};
        ball->goalArea = {-3.534f, 0, 7.068f, 2.314f};
        ball->OnStartGame(GameplayManager::Get()->GetStateData());
        world.Run(0.1);
    }

    engine::TestWorld world;
    BallPhysics* ball = nullptr;
};
