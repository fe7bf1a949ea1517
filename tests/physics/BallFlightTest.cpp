// Balls fly as they were shot, meet goal and ground, and can always be shot again.
#include <gtest/gtest.h>

#include <algorithm>
#include <cmath>
#include <set>
#include <utility>

#include "core/TimeManager.h"
#include "engine/audio/AudioSource.h"
#include "engine/base/Log.h"
#include "engine/base/Random.h"
#include "match/Vazizo.h"
#include "tests/physics/PitchTest.h"

namespace {

using engine::Vector3;

class BallFlightTest : public PitchTest {
protected:
    static ShotData MakeShot(const Vector3& target, float seconds, float exitAngle, float curve = 0) {
        ShotData shot;
        shot.start = {0, 0.126f, -8};
        shot.target = shot.finalTarget = target;
        shot.flyingTime = seconds;
        shot.exitAngle = exitAngle;
        shot.lateralForce = {curve, 0, 0};
        return shot;
    }
    void Shoot(const ShotData& shot) { ball->Shot(shot, 1, 0, true, false, false); }
    std::vector<Vector3> Fly(const ShotData& shot) {
        std::vector<Vector3> path;
        world.Run(2);  // what was heard before has died away
        heard.clear();
        for (Shoot(shot); ball->physicsEnabled; path.push_back(ball->GetPosition())) {
            world.Run(1.0 / 60);
            for (auto* source : ball->Owner().GetAll<engine::AudioSource>())
                if (source->IsPlaying()) heard.insert(source->Clip()->Name());
        }
        return path;
    }

    std::set<std::string> heard;  // in the last flight
};

TEST_F(BallFlightTest, FollowsItsShotToTheMillimetre) {
    ShotData low = MakeShot({-2, 0.4f, -20}, 0.62f, 0);
    low.directShot = true;
    low.strength = 0.8f;
    ShotData far = MakeShot({3, 2, -20}, 1.1f, -14, -9);
    far.start = {6.49f, 0.126f, -0.03f};
    ShotData level = MakeShot({1, 0.126f, -20}, 0.9f, -12);
    for (const ShotData& shot :
         {MakeShot({2, 1, -20}, 0.7f, -10, 5), MakeShot({-3, 2.2f, -20}, 0.5f, 6), low, far, level}) {
        // Position after n steps: each moves by the speed before it.
        double t = shot.flyingTime, h = 0.0166666, vx = (shot.target.x - shot.start.x) / t,
               vz = (shot.target.z - shot.start.z) / t,
               end = std::hypot(vx, vz) * std::sin(shot.exitAngle * M_PI / 180),
               vy = 2 * (shot.target.y - shot.start.y) / t - end, g = (end - vy) / t;
        if (shot.directShot) vy = 0.8 * 0.75 * 9.81 * t / 1.11, g = -4 * 9.81;
        auto after = [&](double n, double from, double speed, double pull) {
            return from + n * h * speed + n * (n - 1) / 2 * h * h * pull;
        };
        auto at = [&](double n) {
            return Vector3(static_cast<float>(after(n, shot.start.x, vx, shot.lateralForce.x)),
                           static_cast<float>(after(n, shot.start.y, vy, g)),
                           static_cast<float>(after(n, shot.start.z, vz, 0)));
        };
        Shoot(shot);
        for (int frame = 1; frame / 60.0 < t - h; ++frame) {
            world.Run(1.0 / 60);
            double steps = frame / 60.0 / h, whole = std::floor(steps);
            Vector3 expected = Lerp(at(whole), at(whole + 1), static_cast<float>(steps - whole));
            if (shot.directShot && expected.y < 0.13f) break;  // it rolls from here on
            ASSERT_LT(Distance(ball->Owner().Position(), expected), 0.001f) << shot.target.x << ", frame " << frame;
        }
    }
}

TEST_F(BallFlightTest, MeetsPostsBarAndGround) {
    struct {
        const char* what;
        ShotData shot;
        bool pole, topPost, goal;
    } cases[] = {
        {"in the middle", MakeShot({0, 1, -20}, 0.6f, -5), false, false, true},
        {"inside of the post and in", MakeShot({3.58f, 1, -20}, 0.6f, -5), true, false, true},
        {"post and out", MakeShot({-3.72f, 1, -20}, 0.6f, -5), true, false, false},
        {"bar and down", MakeShot({1, 2.25f, -20}, 0.6f, -5), false, true, true},
        {"bar and over", MakeShot({1, 2.52f, -20}, 0.6f, -5), false, true, false},
        {"over", MakeShot({1, 3, -20}, 0.6f, 0), false, false, false},
    };
    for (const auto& c : cases) {
        const std::vector<Vector3> path = Fly(c.shot);
        EXPECT_EQ(ball->pole, c.pole) << c.what;
        EXPECT_EQ(ball->topPost, c.topPost) << c.what;
        EXPECT_EQ(ball->isGoal, c.goal) << c.what;
        EXPECT_EQ(heard.contains("ball_pole"), c.pole) << c.what;
        EXPECT_EQ(heard.contains("ball_bar"), c.topPost) << c.what;
        EXPECT_TRUE(std::ranges::any_of(heard, [](auto& name) { return name.starts_with("ball_kick"); })) << c.what;
        for (const Vector3& p : path) ASSERT_GT(p.y, 0.1133f) << c.what;
    }
    EXPECT_EQ(ball->playerStats.shootCount, 6);
}

TEST_F(BallFlightTest, TheSameShotFliesTheSame) {
    ShotData shot = MakeShot({2.86f, 1, -20}, 0.6f, -5, 4);
    std::vector<Vector3> first = Fly(shot);
    EXPECT_TRUE(ball->pole);
    world.Run(7.3);
    EXPECT_EQ(Fly(shot), first);
}

TEST_F(BallFlightTest, AKickInAPauseFliesAfterIt) {
    TimeSource* clock = TimeManager::Instance()->MasterSource();
    clock->Pause();
    ball->Shot(MakeShot({0, 1, -20}, 0.6f, -5), 1, 0.1f, true, false, false);
    world.Run(1);
    EXPECT_EQ(ball->GetPosition(), Vector3(0, 0.126f, -8));
    clock->Resume();
    world.Run(0.1);
    EXPECT_NEAR(ball->Owner().Position().z, -8 - 12 * 0.2 / 0.6, 0.4);
}

TEST_F(BallFlightTest, MovesInEveryFrameAfterMonths) {
    TimeSource* clock = TimeManager::Instance()->MasterSource();
    const float longest = std::exchange(clock->maxDeltaTime, 1e7f);
    world.Run(1e7, 1e7);
    clock->maxDeltaTime = longest;
    Shoot(MakeShot({0, 1, -20}, 0.6f, -5));
    world.Run(0.05);
    for (int frame = 0; frame < 30; ++frame) {
        const float z = ball->Owner().Position().z;
        world.Run(1.0 / 60);
        EXPECT_NEAR(ball->Owner().Position().z, z - 20 / 60.0, 0.05) << frame;
    }
}

TEST_F(BallFlightTest, WhatTheKeeperTouchesStaysOut) {
    for (float side : {-1.0f, 1.0f}) {
        Shoot(MakeShot({side * 2, 1, -20}, 0.6f, -5));
        while (ball->GetPosition().z > -19.2f) world.Run(1.0 / 60);
        ball->OnGKImpact(ball->GetPosition(), Vector3::Forward(), Vazizo::kTimestep, {0, 0.5f, -25}, {});
        world.Run(2);
        EXPECT_TRUE(ball->gkCollided);
        EXPECT_FALSE(ball->isGoal);
        EXPECT_TRUE(ball->isOut);
    }
}

TEST_F(BallFlightTest, IsThrownBackByTheBoxesBaseAtEveryStep) {
    Shoot(MakeShot({0, 0.126f, -10.4f}, 0.3f, -12));  // and rolls on: each touch of the ground ends a step early
    for (int frame = 1; frame < 70; ++frame) {
        world.Run(1.0 / 60);
        ball->OnBoxHit(Vector3::Forward(), true, true);
        EXPECT_GT(ball->GetEntityVelocity().z, 5) << frame;
        ball->SetPellaroPhysics(false);
    }
}

TEST_F(BallFlightTest, RollsBackAsFarAsItRemembers) {
    Shoot(MakeShot({0, 1, -20}, 0.6f, -5));
    world.Run(0.4);
    float z = ball->GetPosition().z, error;
    EXPECT_FALSE(ball->Rollback(2, error));
    EXPECT_EQ(ball->GetPosition().z, z);
    ASSERT_TRUE(ball->Rollback(0.2f, error));
    EXPECT_LT(error, 0.0167f);
    EXPECT_NEAR(ball->GetPosition().z, z + (0.2f + error) * 20, 0.01f);
    EXPECT_NEAR(ball->shotTime(), 0.2f - error, 0.001f);
}

TEST_F(BallFlightTest, AnyShotEndsAndTheNextCanFollow) {
    engine::LogCapture log;  // catches the errors about invalid shots
    engine::Random random(7);
    auto number = [&](float most) { return random.Range(-most, most); };
    for (int i = 0; i < 1000; ++i) {
        float wild = i % 4 ? 1 : std::pow(10.0f, random.Range(0.0f, 12.0f));
        ShotData shot = MakeShot({number(6 * wild), number(4 * wild), -20 + number(2 * wild)}, random.Range(0.0f, 1.5f),
                                 number(40 * wild), number(20 * wild));
        if (i % 50 == 0) shot.target.y = shot.flyingTime = i % 100 ? NAN : 0;
        shot.directShot = i % 5 == 0;
        shot.strength = random.Value();
        int frames = 0;
        for (ball->Shot(shot, i % 7 ? 1 : number(2), i % 3 ? 0 : number(0.3f), true, false, false);
             ball->physicsEnabled; ++frames) {
            world.Run(1.0 / 60);
            Vector3 p = ball->Owner().Position();
            ASSERT_TRUE(std::abs(p.x) <= 100 && std::abs(p.z) <= 100 && p.y > 0.1133f && p.y <= 100) << i;
            ASSERT_LT(frames, 60 * 20) << i;
        }
    }
    EXPECT_EQ(ball->playerStats.goalCount + ball->playerStats.goalMissCount, 1000);
}

}  // namespace
