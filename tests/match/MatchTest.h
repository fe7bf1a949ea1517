#pragma once
// A match that is started by hand: nobody is logged in, so no server hands out turns or ends it.
#include <gtest/gtest.h>

#include <functional>

#include "app/GameManager.h"
#include "career/tiers/TierData.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Screen.h"
#include "engine/input/Input.h"
#include "match/bot/PlayerAI.h"
#include "match/clock/TurnManager.h"
#include "match/GameplayManager.h"
#include "match/shooting/PlayerShots.h"
#include "physics/ball/BallPhysics.h"
#include "physics/keeper/GoalkeeperAI.h"
#include "physics/keeper/GoalkeeperBehaviour.h"
#include "stage/camera/CameraManager.h"
#include "tests/economy/ConfiguredTest.h"

class MatchTest : public ConfiguredTest {
protected:
    using State = GameplayManager::State;
    using OtherState = GameplayManager::OtherState;
    using Vector2 = engine::Vector2;
    using Vector3 = engine::Vector3;

    void SetUp() override {
        ConfiguredTest::SetUp();
        ASSERT_TRUE(engine::World::LoadSceneNow("main"));
    }
    void TearDown() override { EXPECT_EQ(log.Lines(engine::LogLevel::Error), std::vector<std::string>()); }

    static GameplayManager& Match() { return *GameplayManager::Get(); }
    static StateData& Data() { return Match().GetStateData(); }
    static BallPhysics& Ball() { return *Data().ballPhysics; }
    static BallPhysics& OtherBall() { return *Data().otherBallPhysics; }

    void Start(GameType type, GameStartFlags flags, const TierData& tier = {}) {
        Match().QuitGame(true);
        GameManager::Instance()->CurrentTierData = std::make_shared<TierData>(tier);
        TurnManager::Instance()->StartTurn();
        Match().StartGame(type, flags, tier);
        Frame();
    }

    void Frame() { world.Run(1.0 / 60); }
    bool RunUntil(const std::function<bool()>& holds, int seconds = 15) {
        for (int frame = 0; frame < 60 * seconds && !holds(); ++frame) Frame();
        return holds();
    }

    // Swipes from the ball to where the player sees this point.
    void SwipeAt(const Vector3& point, int frames = 9) {
        const Vector2 from = Vector2(0.5f, 0.18f) * engine::Screen::Size();
        const auto to = static_cast<Vector2>(Data().cameraManager->cam()->WorldToScreen(point));
        engine::Input::Press(0, from);
        for (int i = 1; i <= frames; ++i) {
            Frame();
            engine::Input::Move(0, Lerp(from, to, static_cast<float>(i) / static_cast<float>(frames)));
        }
        Frame();
        engine::Input::Release(0, to);
        Frame();
    }
};
