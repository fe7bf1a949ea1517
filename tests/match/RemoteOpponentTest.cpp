// Shots and dives of a remote opponent, early, in time and late; and how the referee judges them.
#include "match/shooting/PlayerInputs.h"
#include "match/shooting/Referee.h"
#include "protocol/goalkeeper_outcome.h"
#include "protocol/shot_taken.h"
#include "protocol/vector.h"
#include "tests/match/MatchTest.h"

namespace {

class RemoteOpponentTest : public MatchTest {
protected:
    static vazizo::vector Wire(const Vector3& point) {
        vazizo::vector wire;
        wire.x = point.x;
        wire.y = point.y;
        wire.z = point.z;
        return wire;
    }

    // From the middle of the middle distance; it flies for 0.8 s.
    static vazizo::shot_taken ShotAt(float matchTime) {
        vazizo::shot_taken shot;
        shot.start = Wire({0, Vazizo::kBallRadius, -3.5f});
        shot.target = shot.final_target = Wire({2.5f, 1.2f, -20});
        shot.distance = vazizo::shot_taken::distance_enum::mid;
        shot.flyingTime = 0.8;
        shot.time_multiplier = 1;
        shot.timestamp = matchTime;
        return shot;
    }

    // A kick of the player, and the save that the bot would make of it.
    vazizo::goalkeeper_outcome KickAndFindSave() {
        Start(GameType::PenaltyKicks, GameStartFlags::None);
        Data().playerShots->ballAccuracy = 10;
        SwipeAt({2, 1, -20}, 13);
        RunUntil([] { return Ball().physicsEnabled; });
        GoalkeeperBehaviour& keeper = *Data().otherGoalkeeper;
        vazizo::goalkeeper_outcome dive;
        for (size_t id = 0; id < keeper.animations.size(); ++id) {
            const auto place = GoalkeeperUtils::WorldToGrid(*keeper.GKGraphics, keeper.perfectPlungeTarget);
            const auto reach = keeper.animations[id].CheckCollision(place, true, 0.45f, false, 0);
            if (!reach || !reach->willBlock) continue;
            dive.animation_id = static_cast<int>(id);
            dive.hitbox_id = reach->hitboxId;
            dive.mirrored = reach->mirrored;
            dive.speed = reach->speed;
        }
        dive.ball_saved = true;
        dive.target = Wire(keeper.perfectPlungeTarget);
        dive.timestamp = Ball().startShotMatchTime + keeper.gkPlaneBallIntersectTime - 0.45f;
        return dive;
    }
};

TEST_F(RemoteOpponentTest, HisShotInARaceWaitsHurriesOrIsDropped) {
    struct Case {
        float sentIn, startsIn, multiplier, skipped;
    };
    for (const Case& c : {Case{0.5f, 0.5f, 1, 0},
                          {-0.1f, 0, 0.8f / 0.7f, 0},
                          {-0.4f, 0, 1.25f, 0.3f},
                          {-1.1f, 0, 1.25f, 0.8f},
                          {-1.3f, 3, 1.25f, 0.8f}}) {
        Start(GameType::Targets, GameStartFlags::None);
        const float now = Match().GetMatchTime();
        Match().OnOpponentShot(ShotAt(now + c.sentIn));
        RunUntil([] { return Match().GetOtherPlayerState() == OtherState::Shoot; }, 3);
        EXPECT_NEAR(Match().GetMatchTime() - now, c.startsIn, 0.04f) << c.sentIn;
        EXPECT_NEAR(Data().opponentShotTimeMultiplier, c.multiplier, 0.001f) << c.sentIn;
        EXPECT_NEAR(Data().opponentShotTimeOffset, c.skipped, 0.001f) << c.sentIn;
    }
}

TEST_F(RemoteOpponentTest, HisFreeKickIsHeldUntilHisTurn) {
    Start(GameType::PenaltyKicks, GameStartFlags::None);
    vazizo::shot_taken shot = ShotAt(7);
    shot.animation_id = 99;
    Match().OnOpponentShot(shot);
    world.Run(1);
    EXPECT_FALSE(OtherBall().physicsEnabled);
    Match().SwitchToGoalkeeper(false);
    Frame();
    EXPECT_NEAR(Match().GetMatchTime(), 7, 0.02f);
    // He has gone to the spot that he shoots from, and the keeper faces him.
    EXPECT_EQ(Data().otherPlayerShots->shotStartPosition->index, 0);
    EXPECT_NEAR(Dot(Data().goalkeeper->GKPlane.normal, Data().otherPlayerShots->direction), -1, 0.001f);
    ASSERT_TRUE(RunUntil([] { return Match().GetPlayerState() == State::WaitEndTurnGoalkeeper; }));
    EXPECT_TRUE(OtherBall().isGoal);
}

TEST_F(RemoteOpponentTest, HisSaveIsShownLiveOrInAReplay) {
    for (float delay : {0.1f, 2.0f}) {
        const vazizo::goalkeeper_outcome dive = KickAndFindSave();
        world.Run(delay);
        Match().StartRoutine(Match().OnOpponentPlunge(dive));
        ASSERT_TRUE(RunUntil([] { return Match().GetPlayerState() == State::WaitEndTurnStriker; })) << delay;
        EXPECT_TRUE(Ball().gkCollided && !Ball().isGoal) << delay;
        EXPECT_EQ(Match().IsReplay, delay > 1);
    }
}

TEST_F(RemoteOpponentTest, DivesBeyondTheQueueAndWithoutSenseAreDropped) {
    vazizo::goalkeeper_outcome dive = KickAndFindSave();
    dive.animation_id = dive.hitbox_id = 999;
    for (double speed : {0.0, 1.0, 1.0, 1.0, 1.0, 1.0}) {
        dive.speed = speed;
        Match().StartRoutine(Match().OnOpponentPlunge(dive));
    }
    EXPECT_EQ(Data().plungeQueueSize, 4);
    EXPECT_TRUE(RunUntil([] { return Match().GetPlayerState() == State::WaitEndTurnStriker; }));
}

TEST_F(RemoteOpponentTest, WhenHeLeavesThePlayerPlaysOnAlone) {
    Start(GameType::Targets, GameStartFlags::None);
    Match().OnOpponentShot(ShotAt(Match().GetMatchTime() + 1));
    Match().OnOpponentLeaveReceived();
    SwipeAt({0, 1, -20});
    world.Run(4);
    EXPECT_EQ(Ball().playerStats.shootCount, 1);
    EXPECT_EQ(Match().GetOtherPlayerState(), OtherState::Disabled);
    EXPECT_FALSE(OtherBall().Owner().IsActive() || Data().otherPlayerShots->striker->IsActive());
}

TEST_F(RemoteOpponentTest, TheRefereeFindsTheAimThatTheStrikerFound) {
    for (Vector3 point : {Vector3(2, 1.8f, -20), Vector3(-7, 1, -20), Vector3(0, 0, -19)}) {
        Start(GameType::Targets, GameStartFlags::None);
        SwipeAt(point);
        const ShotData& shot = Data().playerShots->lastShot;
        RefereeMessage message;
        static_cast<RefereeAdditionalData&>(message) = *RefereeAdditionalData::LastRefereeAdditionalData;
        message.shootStartPos = message.ballStartPosition = shot.start;
        message.startPostion = Data().playerInputs->lastTouch.startPostion;
        message.endPosition = Data().playerInputs->lastTouch.endPosition;
        EXPECT_NEAR(Distance(Referee::SimulateComputeShotData(message, Data()).value(), shot.finalTarget), 0, 0.01f);
        message.screenSize = {};
        EXPECT_FALSE(Referee::SimulateComputeShotData(message, Data()));
    }
}

TEST_F(RemoteOpponentTest, TheRefereeJudgesSideHeightAndTimeOfADive) {
    Start(GameType::PenaltyKicks, GameStartFlags::StartAsGoalkeeper);
    const engine::SceneObject& keeper = *Data().goalkeeper->GKGraphics;
    struct Case {
        Vector2 ball, swipe;
        float before;
        int gloves;
        bool saves;
    };
    const Case cases[] = {{{2, 1.2f}, {1, 0}, 0.4f, 1, true},     {{2, 1.2f}, {-1, 0}, 0.4f, 1, false},
                          {{2, 1.2f}, {1, 0}, 0.2f, 1, false},    {{2, 1.2f}, {1, 0}, 0.8f, 6, true},
                          {{2, 1.2f}, {1, 0}, 0.81f, 6, false},   {{0.4f, 1.2f}, {-1, 0}, 0.72f, 1, true},
                          {{2, 1.8f}, {1, 0.2f}, 0.4f, 1, false}, {{2, 1.8f}, {1, 1}, 0.4f, 1, true},
                          {{2, 2.35f}, {1, 1}, 0.4f, 1, false},   {{2, 0.2f}, {1, -0.2f}, 0.9f, 1, true}};
    for (const Case& c : cases) {
        RefereeMessageGoalkeeper dive;
        dive.goalKeeperPosition = keeper.Position();
        dive.perfectPlungeTarget = keeper.ToWorld({c.ball.x, c.ball.y, 0});
        dive.lastShotFinalTarget = {c.ball.x, c.ball.y, -20};
        dive.ptEnd = keeper.Rotation() * Vector3(c.swipe.x, c.swipe.y, 0);
        dive.endPosition = c.swipe * 100;
        dive.length = 0.5f;
        dive.ballETA = c.before;
        dive.glovesSkill = c.gloves;
        EXPECT_EQ(Referee::simulategoalkeeper(dive, Data()), c.saves) << &c - cases;
    }
}

}  // namespace
