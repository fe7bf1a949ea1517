// Practice with real swipes on the screen, and where the ball goes.
#include <gtest/gtest.h>

#include <cmath>

#include "app/GameManager.h"
#include "engine/device/DeviceProfile.h"
#include "engine/draw/Camera.h"
#include "engine/draw/effects/LineRenderer.h"
#include "engine/draw/Screen.h"
#include "engine/input/Input.h"
#include "engine/storage/Settings.h"
#include "match/GameplayManager.h"
#include "match/shooting/PlayerInputs.h"
#include "match/shooting/PlayerShots.h"
#include "match/shooting/SwipeTrail.h"
#include "match/Vazizo.h"
#include "match/wall/WallManager.h"
#include "physics/ball/BallPhysics.h"
#include "physics/targets/TargetsManager.h"
#include "stage/camera/CameraManager.h"
#include "stage/crowd/CrowdManager.h"
#include "stage/crowd/CrowdUVTileAnimationController.h"
#include "stage/lighting/StageGraphicManager.h"
#include "ui/UIManager.h"

namespace {

using engine::Vector2;
using engine::Vector3;
using State = GameplayManager::State;

// The path of a swipe, in fractions of the screen. It is bent to the right by `bow`.
struct Swipe {
    Vector2 to;
    float seconds = 0.15f;
    float bow = 0;
    Vector2 from = {0.5f, 0.18f};
};

// The result of a swipe.
struct Outcome {
    ShotData shot;
    Vector3 atGoal;      // where the ball passed the goal's plane
    float farthest = 0;  // greatest distance from the straight line to that point; positive to the right
    bool isGoal = false;
    float seconds = 0;  // until the next shot could be taken
};

class Game {
public:
    // With an empty goal and nobody in front of it; else everything is as in the real game.
    explicit Game(Vector2 screen = {540, 960}, bool isEmpty = true) {
        engine::Screen::SetSize(static_cast<int>(screen.x), static_cast<int>(screen.y));
        engine::World::LoadSceneNow("main");
        GameManager::Instance()->ResetGameplay();
        if (isEmpty) {
            Data().wallManager->HideWall();
            Data().targetsManager->cleanAllTarget();
        }
        world_.Run(0.2);
    }
    ~Game() { engine::Screen::SetSize(540, 960); }

    GameplayManager& Match() { return *GameplayManager::Get(); }
    StateData& Data() { return Match().GetStateData(); }
    PlayerShots& Striker() { return *Data().playerShots; }
    void Run(double seconds) { world_.Run(seconds); }
    void GoTo(int spot) {
        while (Striker().shotStartPosition->index != spot) Match().OnPracticeChangePosition();
    }

    // The point's position on the screen, in fractions of it.
    Vector2 Seen(const Vector3& point) {
        const engine::Camera& camera = *Data().cameraManager->cam();
        return static_cast<Vector2>(camera.WorldToViewport(point));
    }

    Outcome Play(const Swipe& swipe) {
        Vector2 screen = engine::Screen::Size();
        engine::Input::Press(0, swipe.from * screen);
        Frame();
        int frames = engine::RoundToInt(swipe.seconds * 60);
        for (int i = 1; i <= frames; ++i) {
            float share = static_cast<float>(i) / static_cast<float>(frames);
            Vector2 bow = {4 * share * (1 - share) * swipe.bow, 0};
            engine::Input::Move(0, (Lerp(swipe.from, swipe.to, share) + bow) * screen);
            Frame();
        }
        engine::Input::Release(0, swipe.to * screen);
        Frame();
        return Watch();
    }

private:
    void Frame() { world_.Run(1.0 / 60); }

    Outcome Watch() {
        const BallPhysics& ball = *Data().ballPhysics;
        Outcome outcome = {Striker().lastShot};
        std::vector<Vector3> way;
        while (Match().GetPlayerState() == State::Shoot && outcome.seconds < 20) {
            Vector3 place = ball.GetPosition();
            bool flies = outcome.atGoal == Vector3();
            EXPECT_LT(place.Length(), 200) << "the ball has left the world";
            if (flies && place.z > -20) way.push_back(place);
            if (flies && place.z <= -20) outcome.atGoal = place;
            outcome.isGoal = ball.isGoal;
            Frame();
            outcome.seconds += 1.0f / 60;
        }
        EXPECT_EQ(Match().GetPlayerState(), State::PrepareShot);
        world_.Run(0.2);  // new targets come up
        for (const Vector3& place : way) {
            Vector3 straight = (outcome.atGoal - way[0]).Normalized();
            float aside = Cross(Vector3(straight.x, 0, straight.z), place - way[0]).y;
            if (std::abs(aside) > std::abs(outcome.farthest)) outcome.farthest = aside;
        }
        return outcome;
    }

    engine::TestWorld world_;
};

TEST(PracticeTest, AMouseMayTakeTwiceAsLongAsAThumb) {
    Game game;
    game.GoTo(0);
    auto strength = [&](float seconds) { return game.Play({{0.5f, 0.6f}, seconds}).shot.strength; };
    const float slowThumb = strength(0.4f), quickThumb = strength(0.2f);
    engine::DeviceProfile::Current().swipePace = engine::DeviceProfile::kMousePace;
    const float mouse = strength(0.4f);
    engine::DeviceProfile::Current().swipePace = 1;
    EXPECT_GT(mouse, slowThumb + 0.3f);
    EXPECT_NEAR(mouse, quickThumb, 0.05f);
}

TEST(PracticeTest, TheSwipeAimsAndGivesTheBallItsStrength) {
    Game game;
    game.GoTo(0);
    Outcome hard = game.Play({{0.5f, 0.6f}, 0.08f});
    Outcome soft = game.Play({{0.5f, 0.72f}, 0.28f});
    Outcome left = game.Play({{0.25f, 0.6f}}), right = game.Play({{0.75f, 0.6f}});
    Outcome over = game.Play({{0.5f, 0.98f}});
    for (const Outcome* goal : {&hard, &soft, &left, &right}) EXPECT_TRUE(goal->isGoal);
    EXPECT_FALSE(over.isGoal);
    EXPECT_GT(hard.shot.speed, soft.shot.speed + 25);
    EXPECT_LT(hard.atGoal.y, soft.atGoal.y - 0.5f);
    EXPECT_NEAR(hard.atGoal.x, 0, 0.1f);
    EXPECT_NEAR(left.atGoal.x, -right.atGoal.x, 0.1f);
    EXPECT_GT(left.atGoal.x, 1.5f);  // his left
}

TEST(PracticeTest, ABowedSwipeBendsTheFlightAndStillArrives) {
    Game game;
    game.GoTo(0);
    Outcome right = game.Play({{0.5f, 0.6f}, 0.15f, 0.2f}), left = game.Play({{0.5f, 0.6f}, 0.15f, -0.2f});
    EXPECT_NEAR(right.atGoal.x, 0, 0.25f);
    EXPECT_NEAR(left.atGoal.x, 0, 0.25f);
    EXPECT_GT(right.farthest, 0.3f);
    EXPECT_LT(left.farthest, -0.3f);
}

TEST(PracticeTest, TheLineOfASwipeFadesAlsoWhenTheMenuCutsItShort) {
    Game game;
    const engine::LineRenderer& line = *game.Data().playerInputs->trail->touchLine;
    engine::Input::Press(0, {270, 170});
    game.Run(0.05);
    engine::Input::Move(0, {290, 320});
    game.Run(0.05);
    EXPECT_FALSE(line.points.empty());
    UIManager::Get()->PushPopup("PausePopup");
    game.Run(0.1);
    engine::Input::Release(0, {290, 320});
    UIManager::Get()->PopPopup();
    game.Run(1);
    EXPECT_TRUE(line.points.empty());
}

TEST(PracticeTest, TheBallGoesWhereTheSwipeEnds) {
    for (Vector2 screen : {Vector2(540, 960), Vector2(450, 1000), Vector2(750, 1000)}) {
        Game game(screen);
        for (int spot = 0; spot < 9; ++spot) {
            for (Vector3 point : {Vector3(-2.6f, 0.8f, -20), Vector3(1.8f, 1.9f, -20)}) {
                Outcome shot = game.Play({game.Seen(point)});
                EXPECT_NEAR(shot.shot.finalTarget.x, point.x, 0.35f) << screen.x << " spot " << spot;
                EXPECT_NEAR(shot.shot.finalTarget.y, point.y, 0.45f) << screen.x << " spot " << spot;
            }
            if (spot % 3 < 2)
                game.Match().OnPracticeChangePosition();
            else
                game.Match().OnPracticeChangeDistance();
        }
    }
}

TEST(PracticeTest, TheWaitingStrikerIsInThePictureBesideTheBall) {
    Game game({443, 960});
    for (int side : {1, 0}) {
        engine::Settings::Shared().SetInt(Vazizo::shotPos, side);
        game.Match().OnPracticeChangePosition();
        for (const char* joint : {"LeftArm", "RightArm", "LeftShin", "RightShin"}) {
            float aside = game.Seen(game.Striker().striker->FindBelow(joint)->Position()).x - 0.5f;
            EXPECT_NEAR(side == 1 ? aside : -aside, 0.3f, 0.18f) << joint;
        }
    }
}

TEST(PracticeTest, EachHitLeadsToTheNextSpotAndSixFartherOut) {
    Game game({540, 960}, false);
    game.Data().wallManager->HideWall();
    std::vector<std::pair<ShotDistance, int>> spots;
    for (int shots = 0; shots < 60 && spots.size() < 14; ++shots) {
        std::pair spot(game.Striker().currDistance, game.Striker().shotStartPosition->index);
        auto targets = game.Data().targetsManager->GetActiveTargets();
        ASSERT_FALSE(targets.empty());
        game.Play({game.Seen(targets[static_cast<size_t>(shots) % targets.size()]->Owner().Position())});
        if (game.Data().ballPhysics->hasHitTarget) spots.push_back(spot);
    }
    using enum ShotDistance;
    std::vector<std::pair<ShotDistance, int>> round = {{Near, 1}, {Near, 0}, {Near, 2}, {Near, 1}, {Near, 0},
                                                       {Near, 2}, {Mid, 1},  {Mid, 0},  {Mid, 2},  {Mid, 1},
                                                       {Mid, 0},  {Mid, 2},  {Far, 1},  {Far, 0}};
    EXPECT_EQ(spots, round);
}

TEST(PracticeTest, TheStandsCheerAtAHitAndAtNothingElse) {
    Game game({540, 960}, false);
    StageGraphicManager::Instance()->LoadStage("Stage_02", true, false, false);
    game.Play({{0.5f, 0.98f}});  // the stadium has come by then
    CrowdManager& crowd = *CrowdManager::Get();
    crowd.minTimeBetweenExultations = crowd.blueTargetExultationTime = 0;
    crowd.exultationBaseDuration = 60;
    const auto& group = *engine::World::FindFirst<CrowdUVTileAnimationController>();
    for (size_t shots = 0; shots < 20 && !group.IsExulting(); ++shots) {
        auto targets = game.Data().targetsManager->GetActiveTargets();
        game.Play({game.Seen(targets[shots % targets.size()]->Owner().Position())});
        EXPECT_EQ(group.IsExulting(), game.Data().ballPhysics->hasHitTarget);
    }
    EXPECT_TRUE(group.IsExulting());
}

TEST(PracticeTest, TheSizeOfTheScreenMakesNoDifference) {
    for (const Swipe& swipe :
         {Swipe{{0.3f, 0.6f}, 0.1f, 0.15f}, Swipe{{0.6f, 0.4f}, 0.5f}, Swipe{{0.52f, 0.24f}, 0.6f}}) {
        ShotData small = Game({540, 960}).Play(swipe).shot, large = Game({1440, 2560}).Play(swipe).shot;
        EXPECT_NEAR(Distance(small.finalTarget, large.finalTarget), 0, 0.01f);
        EXPECT_NEAR(Distance(small.target, large.target), 0, 0.01f);
        EXPECT_NEAR(small.flyingTime, large.flyingTime, 0.002f);
    }
}

// Also plays the same shots twice, and expects exactly the same flights.
TEST(PracticeTest, SurvivesWhateverFingersDo) {
    auto play = [](int swipes) {
        Game game({540, 960}, false);
        engine::Random chance(7);
        auto point = [&] { return Vector2(chance.Value(), chance.Value()); };
        std::vector<Outcome> outcomes;
        for (int i = 0; i < swipes; ++i) {
            Swipe swipe = {point(), chance.Range(0.0f, 0.9f), chance.Range(-1.0f, 1.0f), point()};
            outcomes.push_back(game.Play(swipe));
            const Outcome& last = outcomes.back();
            EXPECT_LT(last.seconds, 8);
            EXPECT_TRUE(std::isfinite(last.shot.target.SqrLength() + last.shot.lateralForce.SqrLength()));
        }
        return outcomes;
    };
    std::vector<Outcome> first = play(400), second = play(50);
    for (size_t i = 0; i < second.size(); ++i) {
        EXPECT_EQ(first[i].shot, second[i].shot);
        EXPECT_EQ(first[i].atGoal, second[i].atGoal);
    }
}

}  // namespace
