// The net catches what flies into it, and hangs as before afterwards.
#include <gtest/gtest.h>

#include <algorithm>
#include <cmath>

#include "engine/base/Random.h"
#include "engine/draw/Mesh.h"
#include "engine/draw/MeshRenderer.h"
#include "physics/net/GoalNetPhysics.h"
#include "tests/physics/PitchTest.h"

namespace {

using engine::Vector3;
using engine::World;
using Shape = std::vector<Vector3>;

class GoalNetTest : public PitchTest {
protected:
    const Shape& Net() { return World::FindFirst<GoalNetPhysics>()->Get<engine::MeshRenderer>()->mesh->positions; }
    void Shoot(const Vector3& from, const Vector3& target, float speed, float exitAngle = -6) {
        ShotData shot;
        shot.start = from;
        shot.target = shot.finalTarget = target;
        shot.flyingTime = Distance(from, target) / speed;
        shot.exitAngle = exitAngle;
        ball->Shot(shot, 1, 0, true, false, false);
    }
};

float FarthestApart(const Shape& a, const Shape& b) {
    float farthest = 0;
    for (size_t i = 0; i < a.size(); ++i) farthest = std::max(farthest, Distance(a[i], b[i]));
    return farthest;
}

TEST_F(GoalNetTest, FetchesBackABallThatHasEscapedAtEveryStep) {
    auto* net = World::FindFirst<GoalNetPhysics>();
    const Shape before = Net();
    for (float step : net->timesteps) {
        net->SetTimestep(step);
        const Vector3 inside{0, 1, -21};
        GoalNetPhysics::Hit hit;
        ASSERT_TRUE(net->SphereCast(inside, 0.166f, {0, 0, -25}, 0.04f, hit));
        EXPECT_FALSE(net->IsOnPositiveSide(hit.triangleIndex, inside));
        EXPECT_EQ(net->FixPenetrationError(hit.triangleIndex, false, inside), inside);
        for (const Vector3& escaped : {Vector3(0, 1, -26), Vector3(6, 1, -21)})
            EXPECT_LT(Distance(net->FixPenetrationError(hit.triangleIndex, false, escaped), hit.point), 0.8f);
        world.Run(1.9);
        EXPECT_LT(FarthestApart(Net(), before), 0.3f) << step;  // it calms down
        world.Run(2);
    }
}

TEST_F(GoalNetTest, BulgesAndComesToHangAsBefore) {
    const Shape before = Net();
    struct {
        const char* what;
        Vector3 from, target;
        float exitAngle, least;
        bool isGoal;
    } cases[] = {
        {"into the middle", {0, 0.126f, -8}, {0.5f, 1.2f, -20}, -6, 0.4f, true},
        {"from inside against the side", {-4, 0.126f, -14}, {2.9f, 1, -20}, -6, 0.3f, true},
        {"from outside against the side", {9, 0.126f, -16}, {5, 0.7f, -20}, -6, 0.1f, false},
        {"on the roof", {0, 0.126f, -8}, {0, 2.9f, -20}, -45, 0.1f, false},
    };
    for (const auto& c : cases) {
        std::vector<Shape> shapes[2];
        for (std::vector<Shape>& all : shapes) {
            Shoot(c.from, c.target, 20, c.exitAngle);
            float bulge = 0;
            for (int frame = 0; frame < 60 * 7; ++frame) {
                world.Run(1.0 / 60);
                all.push_back(Net());
                bulge = std::max(bulge, FarthestApart(all.back(), before));
            }
            EXPECT_GT(bulge, c.least) << c.what;
            EXPECT_LT(bulge, 1) << c.what;
            EXPECT_EQ(ball->isGoal, c.isGoal) << c.what;
            ball->SetPosition({0, 0.126f, -8});
            world.Run(0.1);
            EXPECT_TRUE(Net() == before) << c.what;
        }
        EXPECT_TRUE(shapes[0] == shapes[1]) << c.what;  // to the last bit
    }
}

TEST_F(GoalNetTest, NeverLetsABallThrough) {
    engine::Random random(7);
    for (int i = 0; i < 400; ++i) {
        const Vector3 from{random.Range(-6.0f, 6.0f), 0.126f, random.Range(-16.0f, -3.0f)};
        Shoot(from, {random.Range(-3.5f, 3.5f), random.Range(0.13f, 2.3f), -20}, random.Range(12.0f, 45.0f));
        for (int frame = 0; frame < 90; ++frame) {
            world.Run(1.0 / 60);
            const Vector3 p = ball->GetPosition();
            if (!ball->isGoal || p.z > -20.2f) continue;
            ASSERT_TRUE(std::abs(p.x) < 4.7f && p.y < 3 && p.z > -23) << i << ": " << p.x << ' ' << p.y << ' ' << p.z;
        }
    }
    EXPECT_GT(ball->playerStats.goalCount, 350);
}

}  // namespace
