// What the match camera shows before a shot and during it, and how it shakes.
#include <gtest/gtest.h>

#include "app/GameManager.h"
#include "core/TimeManager.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Screen.h"
#include "match/GameplayManager.h"
#include "match/shooting/PlayerShots.h"
#include "match/Vazizo.h"
#include "match/wall/WallManager.h"
#include "physics/ball/BallPhysics.h"
#include "physics/keeper/GoalkeeperBehaviour.h"
#include "physics/targets/TargetsManager.h"
#include "stage/camera/CameraManager.h"
#include "stage/camera/CameraShake.h"
#include "stage/camera/CameraUtils.h"
#include "stage/camera/GoalkeeperCamera.h"

namespace {

using engine::Vector3;

class CameraTest : public testing::Test {
protected:
    void Start(int width = 540, int height = 960) {
        engine::Screen::SetSize(width, height);
        ASSERT_TRUE(engine::World::LoadSceneNow("main"));
        GameManager::Instance()->ResetGameplay();
        Data().wallManager->HideWall();  // nothing stands in the way
        Data().targetsManager->cleanAllTarget();
        world.Run(0.1);
        manager = CameraManager::Instance();
    }
    ~CameraTest() override { engine::Screen::SetSize(540, 960); }
    StateData& Data() { return GameplayManager::Get()->GetStateData(); }
    void PutKeeperInGoal() {
        engine::SceneObject* keeper = engine::World::Create("Keeper");
        keeper->SetPosition({0, 0, -19.6f});
        Data().goalkeeper = keeper->AddComponent<GoalkeeperBehaviour>();
        Data().goalkeeper->GKPlaneCenter = Data().goalkeeper->GKGraphics = keeper;
        Data().otherPlayerShots->startPosition = {0, 0, -3.5f};
    }
    BallPhysics& ShootAtKeeper(const Vector3& target, float seconds) {
        BallPhysics& ball = *Data().otherBallPhysics;
        ball.Owner().SetActive(true);
        ball.OnStartGame(Data());
        ShotData shot;
        shot.start = {0, Vazizo::kBallRadius, -3.5f};
        shot.target = shot.finalTarget = target;
        shot.flyingTime = seconds;
        ball.Shot(shot, false, false);
        return ball;
    }
    Vector3 Seen(const Vector3& place) { return manager->cam()->WorldToViewport(place); }

    engine::TestWorld world;
    CameraManager* manager = nullptr;
};

class Framing : public CameraTest, public testing::WithParamInterface<std::pair<int, int>> {};

TEST_P(Framing, ShowsBallAndWholeGoalFromEverySpot) {
    Start(GetParam().first, GetParam().second);
    for (int distance = 0; distance < 3; ++distance, GameplayManager::Get()->OnPracticeChangeDistance())
        for (int spot = 0; spot < 3; ++spot, GameplayManager::Get()->OnPracticeChangePosition()) {
            const Vector3 ball = Seen(Data().ballPhysics->Owner().Position());
            EXPECT_NEAR(ball.x, 0.5f, 0.01f);
            EXPECT_NEAR(ball.y, 0.2f, 0.03f);
            const Vector3 hair = Data().playerShots->striker->FindBelow("HeadJoint")->Position() + Vector3(0, 0.3f, 0);
            EXPECT_LT(Seen(hair).y, Seen({0, 0.25f, -20}).y) << "he hides low targets: " << distance << ", " << spot;
            for (float x : {-3.78f, 3.78f}) {
                const Vector3 corner = Seen({x, 2.5f, -20});
                EXPECT_TRUE(corner.x > 0 && corner.x < 1 && corner.y < 0.8f) << distance << ", " << spot;
            }
        }
}
INSTANTIATE_TEST_SUITE_P(Screens, Framing,
                         testing::Values(std::pair(540, 960), std::pair(443, 960), std::pair(411, 960),
                                         std::pair(720, 960)));

TEST_F(CameraTest, ShowsTheWholeGoalAlsoWhenTheWindowGetsNarrowInATurn) {
    Start(720, 960);
    engine::Screen::SetSize(411, 960);
    world.Run(0.1);
    for (float x : {-3.78f, 3.78f}) EXPECT_NEAR(Seen({x, 1, -20}).x, 0.5f, 0.5f);
}

TEST_F(CameraTest, FollowsTheBallSmoothlyAndKeepsItsSize) {
    Start();
    BallPhysics& ball = *Data().ballPhysics;
    ShotData shot;
    shot.start = ball.Owner().Position();
    shot.target = shot.finalTarget = {3, 1.5f, -20};
    shot.flyingTime = 0.8f;
    shot.exitAngle = -5;
    const float area = CameraUtils::ProjectSphere(shot.start, Vazizo::kBallRadius, *manager->cam());
    ball.PrepareShot(shot, 1, 0);
    ball.Shot(shot, 1, 0, true, false, true);
    manager->SetState(CamStates::StrikerBallFollow);
    Vector3 place = manager->Owner().Position();
    float slowest = 1;
    for (int frame = 0; frame < 90; ++frame) {
        world.Run(1.0 / 60);
        const Vector3 step = manager->Owner().Position() - place;
        place += step;
        ASSERT_LT(step.Length(), 0.2f) << frame;
        const Vector3 seen = Seen(ball.Owner().Position());
        ASSERT_TRUE(seen.x > 0.05f && seen.x < 0.95f && seen.y > 0.05f && seen.y < 0.95f) << frame;
        slowest =
            std::min(slowest, CameraUtils::ProjectSphere(ball.Owner().Position(), 0.126f, *manager->cam()) / area);
    }
    EXPECT_GT(slowest, 0.05f);  // without zooming it would be a fortieth
    EXPECT_LT(manager->cam()->fieldOfView, 40);

    // The field of view for an area is that with which the area was measured.
    EXPECT_NEAR(CameraUtils::GetFov(shot.target, 0.126f, *manager->cam(),
                                    CameraUtils::ProjectSphere(shot.target, 0.126f, *manager->cam())),
                manager->cam()->fieldOfView, 0.01f);
}

TEST_F(CameraTest, ShakesForAMomentAroundItsPlace) {
    Start();
    CameraShake& shake = *manager->shake();
    const Vector3 place = manager->Owner().Position();
    TimeManager::Instance()->MasterSource()->Pause();  // a frame that takes no time
    world.Run(0.1);
    shake.RandomShake(0.2f, 4, 0.35f);
    TimeManager::Instance()->MasterSource()->Resume();

    float farthest = 0;
    for (int frame = 0; frame < 20; ++frame) {
        world.Run(1.0 / 60);
        farthest = std::max(farthest, Distance(manager->Owner().Position(), place));
        if (frame == 0) shake.RandomShake(0.01f, 4, 5);  // weaker: ignored, or it would go on for five seconds
    }
    EXPECT_TRUE(farthest > 0.02f && farthest < 0.3f) << farthest;
    world.Run(1.5);
    EXPECT_LT(Distance(manager->Owner().Position(), place), 0.002f);

    shake.Shake(Vector3::Up(), 0.5f, 4, 1);
    world.Run(0.1);
    shake.ResetShake();
    shake.Shake(Vector3::Up(), 0.1f, 4, 1);  // what ran before the reset doesn't count
    world.Run(0.1);
    EXPECT_GT(shake.GetNoiseOffset().y, 0.01f);
    EXPECT_LT(std::abs(shake.GetNoiseOffset().x), 1e-4f);
}

TEST_F(CameraTest, KnowsPerfectSwipesOnAnyScreen) {
    CameraManager cameras;
    EXPECT_FLOAT_EQ(cameras.GetCurrentCamFovData().perfectTouchLengths.near, 1.47f);
    EXPECT_FLOAT_EQ(cameras.ChooseCamFovSet(0.5f).perfectTouchLengths.far, 1.633f);
    for (float start : {0.5f, 0.6f}) cameras.camFovByAspectRatios.emplace_back().startFromAspectRatio = start;
    const std::pair<float, float> cases[] = {{0.4f, 0.5f}, {0.5f, 0.5f}, {0.55f, 0.6f}, {0.9f, 0.6f}};
    for (const auto& [aspect, start] : cases)
        EXPECT_EQ(cameras.ChooseCamFovSet(aspect).startFromAspectRatio, start) << aspect;
}

TEST_F(CameraTest, StandsBehindTheKeeperAndAboveTheLastScene) {
    Start();
    PutKeeperInGoal();
    manager->SetState(CamStates::PrepareGoalkeeper);

    // Both posts show while he waits, in any window, and the run-up brings the camera to its place.
    for (int width : {411, 540}) {
        engine::Screen::SetSize(width, 960);
        world.Run(3);
        EXPECT_GT(Seen({-3.7f, 1, -20}).x, 0);
        EXPECT_LT(Seen({3.7f, 1, -20}).x, 1);
    }
    BallPhysics& ball = *Data().otherBallPhysics;
    ball.physicsEnabled = true;
    ball.startShotTime = TimeManager::time() + 0.7f;
    const Vector3 waiting = manager->Owner().Position();
    world.Run(0.3);
    EXPECT_GT(Distance(manager->Owner().Position(), waiting), 0.5f) << "he doesn't see the lesson's shot from near";
    manager->SetState(CamStates::GoalkeeperBallFollow);
    world.Run(0.35);
    EXPECT_NEAR(Distance(manager->Owner().Position(), {0.85f, 2, -3.5f}), 20.45f, 0.01f);
    EXPECT_NEAR(Seen({0, 0.5f, -3.5f}).x, 0.5f, 0.1f);

    const Vector3 place = manager->Owner().Position();
    ball.physicsEnabled = false;
    engine::Screen::SetSize(411, 960);
    world.Run(0.1);
    EXPECT_EQ(manager->Owner().Position(), place) << "it went back to where he waits";

    manager->SetState(CamStates::FinishGameCutscene);
    manager->shake()->RandomShake(0.3f, 4, 1);
    world.Run(0.2);
    EXPECT_EQ(manager->State(), CamStates::None);
    EXPECT_EQ(manager->Owner().Position(), Vector3(0, 8, 25));
}

TEST_F(CameraTest, TurnsSmoothlyToAShotThatIsHalfWayAlready) {  // as when the keeper dives in his lesson
    Start();
    PutKeeperInGoal();
    manager->SetState(CamStates::PrepareGoalkeeper);
    ShootAtKeeper({2, 1.9f, -19}, 1);
    world.Run(0.6);
    manager->SetState(CamStates::GoalkeeperBallFollow);
    const Vector3 before = manager->Owner().Forward();
    world.Run(1.0 / 60);
    EXPECT_LT(Distance(manager->Owner().Forward(), before), 0.02f);
    world.Run(0.3);
    EXPECT_GT(Distance(manager->Owner().Forward(), before), 0.1f);
}

TEST_F(CameraTest, TurnsToTheLessonsSaveAlsoOnASlowMachine) {
    Start();
    PutKeeperInGoal();
    manager->SetState(CamStates::PrepareGoalkeeper);
    const BallPhysics& ball = ShootAtKeeper({2, 1.9f, -19}, 1);
    world.Run(0.75);
    manager->SetState(CamStates::GoalkeeperBallFollow);
    TimeManager::Instance()->MasterSource()->SetTimeMultiplier(0.4f);
    world.Run(0.25, 1.0 / 12);
    EXPECT_NEAR(Seen(ball.Owner().Position()).x, 0.5f, 0.05f);
}

TEST_F(CameraTest, ComesToRestByAndByBehindTheKeeper) {
    for (float target : {3.0f, 3.6f}) {  // into the net, and back off the post
        Start();
        PutKeeperInGoal();
        manager->SetState(CamStates::PrepareGoalkeeper);
        const BallPhysics& ball = ShootAtKeeper({target, 1, -20}, 0.7f);
        manager->SetState(CamStates::GoalkeeperBallFollow);
        auto turn = [&] {
            const Vector3 before = manager->Owner().Forward();
            world.Run(1.0 / 60);
            return Cross(before, manager->Owner().Forward()).y * engine::kRadToDeg;
        };
        float last = 0;
        while (ball.normalizedShotTime() < 1) last = turn();
        EXPECT_GT(last, 0.5f);
        EXPECT_GT(turn(), 0.3f * last);
        for (int frame = 0; frame < 12; ++frame) EXPECT_GE(last = turn(), -0.01f) << "it turned back";
        EXPECT_LT(last, 0.2f);
    }
}

TEST_F(CameraTest, TheKeepersOwnCameraFollowsTheBallAndGlidesBack) {
    Start();
    PutKeeperInGoal();
    auto* camera = engine::World::Create("Camera")->AddComponent<GoalkeeperCamera>();
    camera->camConfigs = {{}, {{.camPosUp = 4}}};
    camera->PrepareNewShot(Data());
    EXPECT_FLOAT_EQ(camera->Owner().Position().y, 2);
    for (float height : {4.0f, 2.0f}) {
        camera->ChangeCamConfig();
        camera->PrepareNewShot(Data());
        EXPECT_FLOAT_EQ(camera->Owner().Position().y, height);
    }

    const Vector3 place = camera->Owner().Position();
    ShootAtKeeper({2, 1, -20}, 1);
    world.Run(0.3);
    camera->Get<CameraShake>()->RandomShake(0.2f, 4, 0.3f);
    for (int frame = 0; frame < 20; ++frame, world.Run(1.0 / 60)) camera->FollowBall(Data(), true);
    EXPECT_EQ(camera->Owner().Position(), place);
    camera->AnimateToPos();
    world.Run(6);
    EXPECT_NEAR(Distance(camera->Owner().Position(), place), camera->camConfigs[0].endAnimDisplace, 0.05f);
}

}  // namespace
