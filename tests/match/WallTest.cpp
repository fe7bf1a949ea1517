// The defensive wall: who stands in it, where, and when.
#include <gtest/gtest.h>

#include "app/GameManager.h"
#include "career/tiers/TierData.h"
#include "engine/animation/Animator.h"
#include "match/GameplayManager.h"
#include "match/shooting/PlayerShots.h"
#include "match/wall/Wall.h"
#include "match/wall/WallManager.h"
#include "physics/ball/BallPhysics.h"

namespace {

using engine::SceneObject;
using engine::Vector3;
using engine::World;

class WallTest : public testing::Test {
protected:
    void SetUp() override {
        ASSERT_TRUE(World::LoadSceneNow("main"));
        match = GameplayManager::Get();
        walls = WallManager::Get();
        Start(GameStartFlags::Practice, TierData());
    }
    StateData& Data() { return match->GetStateData(); }
    void Start(GameStartFlags flags, const TierData& tier) {
        GameManager::Instance()->CurrentTierData = std::make_shared<TierData>(tier);
        match->StartGame(GameType::Targets, flags, tier);
        world.Run(0.1);
    }
    std::string Players() {
        std::string players;
        for (SceneObject* player : walls->wallTransform->Children()) players += player->IsActive() ? '1' : '0';
        return players;
    }
    Vector3 Place() { return walls->wallTransform->Position(); }

    engine::TestWorld world;
    GameplayManager* match = nullptr;
    WallManager* walls = nullptr;
};

TEST_F(WallTest, StandsBeforeTheBallInAnotherPlaceEachTime) {
    EXPECT_TRUE(walls->showWall);
    Vector3 ball = Data().playerShots->SpotPosition(Data());
    for (int i = 0; i < 30; ++i) {
        int before = walls->lastWallPosition;
        walls->ShowWall();
        EXPECT_NE(walls->lastWallPosition, before);
        Vector3 way = Place() - ball;
        EXPECT_NEAR(Dot(way, Data().playerShots->direction), 5.8f, 0.01f);
        EXPECT_NEAR(Dot(way, walls->wallTransform->Right()), 0.8f * static_cast<float>(1 - walls->lastWallPosition),
                    0.01f);
        EXPECT_NE(Players(), "00000");
    }
    walls->HideWall();
    EXPECT_EQ(Players(), "00000");
    walls->PlaceWall(ball, WallPosition::Left);
    EXPECT_EQ(Players(), "00000");
}

TEST_F(WallTest, TakesItsPlayersFromPatterns) {
    walls->SetWallConfigTargetRace({1, 0, 1});  // players that aren't listed are absent
    walls->ShowWall();
    EXPECT_EQ(Players(), "10100");
    walls->ShowWall({.configuration = {0, 0, 0, 1, 1}});
    EXPECT_EQ(Players(), "00011");
    walls->ShowWall({.configuration = {1, 1, 1, 1}});  // too short to count
    EXPECT_EQ(Players(), "10100");
    walls->ResetWallConfigTargetRace();
    walls->ShowWall();
    EXPECT_EQ(Players(), "01110");
}

TEST_F(WallTest, SlidesAndGlidesToANewTime) {
    walls->ShowWall({.position = WallPosition::Center, .speed = 2, .displacement = 4});
    Wall& wall = *walls->wall;
    Vector3 right = wall.Owner().Right();
    for (auto [time, place] : {std::pair(0.0f, 2.0f), {1, 0}, {2, -2}, {3, 0}, {4, 2}, {-1, 0}})
        EXPECT_NEAR(Dot(wall.GetFutureWallWorldPosition(time) - wall.anchorPos, right), place, 0.001f) << time;

    SceneObject* figure = wall.Owner().Child(2)->Child(0);
    Vector3 before = figure->Position();
    wall.SmothOffsetToTime(match->GetMatchTime() + 1, 4);
    Data().matchTimeOffset = 1;
    world.Run(0.01);
    EXPECT_LT(Distance(figure->Position(), before), 0.1f);
    world.Run(4.1);
    EXPECT_LT(Distance(figure->Position(), wall.Owner().Child(2)->Position()), 0.001f);
}

TEST_F(WallTest, ItsPlayersStandAsTheyWillFromTheFirstPictureOn) {
    walls->ShowWall({.configuration = {0, 1, 0, 0, 0}});
    const SceneObject& player = *walls->wall->Owner().Child(1);
    player.GetBelow<engine::Animator>()->Advance(0);
    const SceneObject& hand = *player.FindBelow("RightHand");
    const Vector3 before = hand.Position();
    world.Run(1 / 60.0);
    EXPECT_LT(Distance(hand.Position(), before), 0.05f);
}

TEST_F(WallTest, ItsPlayersStepAlongWithoutSliding) {
    walls->ShowWall({.position = WallPosition::Center, .speed = 0.9f, .displacement = 2});
    world.Run(0.3);
    SceneObject* toes = walls->wall->Owner().Child(static_cast<int>(Players().find('1')))->FindBelow("LeftToes");
    float slid = 0, stood = 0;
    for (int frame = 0; frame < 270; ++frame) {  // there and back
        Vector3 before = toes->Position();
        world.Run(1 / 60.0);
        if (std::max(before.y, toes->Position().y) > 0.026f) continue;
        stood += 1 / 60.0f;
        slid += Distance(before, toes->Position());
    }
    EXPECT_GT(stood, 1.5f);
    EXPECT_LT(slid / stood, 0.2f);
}

TEST_F(WallTest, BehindItAStrikerStepsBackAfterThreeSpotsAndThenStaysFar) {
    TierData tier;
    tier.wallsRate = Rate::Always;
    Start(GameStartFlags::AgainstBot, tier);
    PlayerShots& striker = *Data().playerShots;
    std::string distances;
    for (striker.NeedToMove = 12; striker.NeedToMove > 0;) {
        striker.MoveToNextPosition(Data(), true);
        distances += engine::NameOf(striker.currDistance)[0];
    }
    EXPECT_EQ(distances, "NNMMMFFFFFFF");
}

// wallPattern: two positions with a wall, then one without. It may begin with either.
TEST_F(WallTest, FollowsTheTiersRhythm) {
    TierData tier;
    tier.wallsRate = Rate::Always;
    tier.wallPattern = {2, 1};
    Start(GameStartFlags::AgainstBot, tier);
    std::string turns;
    for (int i = 0; i < 9; ++i) {
        turns += walls->showWall ? 'x' : '-';
        walls->ShowWallForBotMpMatch();
    }
    EXPECT_TRUE(turns == "xx-xx-xx-" || turns == "-xx-xx-xx") << turns;

    // At free kicks both sides shoot at the same wall.
    walls->ResetWallCountInGK(5);
    turns.clear();
    for (int i = 0; i < 12; ++i) {
        walls->ShowWallInGoalKeeper();
        turns += walls->showWall ? 'x' : '-';
    }
    EXPECT_EQ(turns, "xxxx--xxxx--");
}

TEST_F(WallTest, StopsLowBallsAndLetsHighOnesPass) {
    walls->ShowWall({.configuration = {0, 1, 1, 1, 0}, .position = WallPosition::Center});
    BallPhysics& ball = *Data().ballPhysics;
    for (float height : {0.6f, 2.2f}) {
        ShotData shot;
        shot.start = Data().playerShots->startPosition + Vector3(0, 0.126f);
        shot.target = shot.finalTarget = {0, height, -20};
        shot.flyingTime = 0.8f;
        shot.exitAngle = height > 1 ? -20.0f : 0.0f;
        ball.Shot(shot, 1, 0, true, false, false);
        world.Run(1.2);
        EXPECT_EQ(ball.wallCollided, height < 1);
        EXPECT_EQ(ball.isGoal, height > 1);
        ball.UndoShot();
    }
}

}  // namespace
