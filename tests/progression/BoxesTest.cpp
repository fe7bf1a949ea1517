// What happens on no stage of the career, or what no script can aim at. tests/whole/career/boxes.drive plays the rest.
#include <algorithm>

#include "match/GameplayManager.h"
#include "physics/ball/BallPhysics.h"
#include "progression/minigames/BoxTakedownChallengeManager.h"
#include "progression/minigames/MinigameBox.h"
#include "screens/match/ingame/UIIngamePage.h"
#include "stage/camera/CameraManager.h"
#include "tests/support/GameTest.h"

namespace {

using Boxes = GameTest;

TEST_F(Boxes, UnderTheRuleOfPointsARedOneCostsSomeButNeverMoreThanThereAre) {
    StartPractice();
    MiniGameData game;
    BoxTakedownChallengeConfig& rules = game.boxTakedownConfig;
    rules.boxTakedownSets = {"Unknown", "fortress"};
    rules.RuleType = BoxTakedownRuleType::Points;
    rules.boxPoint = 3;
    rules.redBoxPoints = -2;
    BoxTakedownChallengeManager& challenge = *BoxTakedownChallengeManager::Get();
    challenge.Configure(game);
    challenge.StartChallenge();
    world.Run(1);

    for (auto [isRed, points] : {std::pair{false, 3}, {true, 1}, {true, 0}, {false, 3}}) {
        const auto& standing = challenge.ActiveBoxes();
        const auto box = std::ranges::find(standing, isRed, [](const MinigameBox* one) { return one->ShouldntFall(); });
        ASSERT_NE(box, standing.end());
        challenge.OnBoxOnGround(**box);
        world.Run(0.5);
        EXPECT_EQ(challenge.Points, points);
    }
    EXPECT_FALSE(challenge.LastLost());
}

TEST_F(Boxes, AMissThatFellsTheLastOneTakesNoTryFromThoseThatBroughtTheMedals) {
    StartPractice();
    StateData& match = GameplayManager::Get()->GetStateData();
    match.miniGameData = {.useLifesLimit = true, .lifesLimit = 3};
    match.miniGameData.boxTakedownConfig.boxTakedownSets = {"tower"};
    GameplayManager::Page()->SetupUiForTargetShootingMiniGame(match);
    BoxTakedownChallengeManager& challenge = *BoxTakedownChallengeManager::Get();
    challenge.Configure(match.miniGameData);
    challenge.StartChallenge();
    world.Run(1);

    CameraManager& camera = *GameplayManager::Get()->mainCamera;
    camera.SetState(CamStates::StrikerBallFollow);
    challenge.OnShotStart();
    while (!challenge.ActiveBoxes().empty()) challenge.OnBoxOnGround(*challenge.ActiveBoxes().front());
    challenge.OnShotMiss();
    EXPECT_EQ(match.miniGameData.lifesRemaining, 3);
    world.Run(0.1);
    EXPECT_EQ(camera.State(), CamStates::StrikerBallFollow) << "there is no next shot to show";
}

TEST_F(Boxes, TheBallPassesThroughNoneWhereFramesAreSlow) {
    StartPractice();
    MiniGameData game;
    game.boxTakedownConfig.boxTakedownSets = {"fortress"};
    BoxTakedownChallengeManager& challenge = *BoxTakedownChallengeManager::Get();
    BallPhysics& ball = *GameplayManager::Get()->GetStateData().ballPhysics;
    for (float seconds : {0.5f, 0.55f, 0.6f, 0.65f, 0.7f}) {
        challenge.Configure(game);
        challenge.StartChallenge();
        world.Run(0.5);
        ball.PlaceForShot();
        ShotData shot{.start = ball.GetPosition(), .flyingTime = seconds};
        shot.target = shot.finalTarget = challenge.ActiveBoxes().front()->Owner().Position();
        ball.Shot(shot, 1, 0, true, false, false);
        world.Run(seconds + 0.1, 1.0 / 12);
        EXPECT_TRUE(ball.hasHitMinigameBox) << seconds;
        challenge.EndChallenge();
    }
}

}  // namespace
