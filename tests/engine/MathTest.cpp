#include <gtest/gtest.h>

#include <limits>

#include "engine/base/Math.h"
#include "engine/base/Random.h"

namespace engine {

TEST(Math, PositiveYawTurnsForwardToRight) {
    Vector3 turned = Quaternion::Euler(0, 90, 0) * Vector3::Forward();
    EXPECT_TRUE(AlmostSame(turned, Vector3::Right()));
    EXPECT_TRUE(AlmostSame(Quaternion::Euler(90, 0, 0) * Vector3::Forward(), -Vector3::Up()));
    EXPECT_TRUE(AlmostSame(Quaternion::Euler(0, 0, 90) * Vector3::Right(), Vector3::Up()));
}

TEST(Math, EulerAnglesComeBack) {
    for (Vector3 angles : {Vector3{10, 20, 30}, {300, 250, 170}, {0, 180, 0}, {89, 5, 355}, {90, 40, 0}}) {
        Quaternion q = Quaternion::Euler(angles);
        EXPECT_LT(Angle(q, Quaternion::Euler(q.EulerAngles())), 0.1f) << angles.x << " " << angles.y << " " << angles.z;
    }
}

TEST(Math, LookRotationFacesForwardAndKeepsUp) {
    for (Vector3 to : {Vector3{1, 0, 0}, {0, 0, -1}, {1, 2, -3}, {-1, -1, 0.1f}}) {
        Quaternion q = Quaternion::LookRotation(to);
        EXPECT_LT((q * Vector3::Forward() - to.Normalized()).Length(), 1e-5f);
        EXPECT_GT((q * Vector3::Up()).y, 0);
    }
}

TEST(Math, InverseMatrixSurvivesAFlatAxis) {
    Matrix4 placed = Matrix4::Placed({1, 2, 3}, Quaternion::Euler(10, 20, 30), {2, 3, 4});
    EXPECT_LT(Distance(placed.Inverse().Point(placed.Point({5, 6, 7})), {5, 6, 7}), 1e-4f);
    Matrix4 flat = Matrix4::Placed({1, 2, 3}, {}, {2, 2, 0});
    EXPECT_LT(Distance(flat.Inverse().Point(flat.Point({5, 6, 7})), {5, 6, 0}), 1e-5f);
}

TEST(Math, WholeNumbersSurviveEverything) {
    constexpr float infinity = std::numeric_limits<float>::infinity();
    EXPECT_EQ(RoundToInt(0.5), 0);
    EXPECT_EQ(RoundToInt(1.5), 2);
    EXPECT_EQ(RoundToInt(-2.5), -2);
    EXPECT_EQ(ToInt(-2.9), -2);
    EXPECT_EQ(ToInt(std::numeric_limits<double>::quiet_NaN()), 0);
    EXPECT_EQ(ToInt(infinity), std::numeric_limits<int>::max());
    EXPECT_EQ(ToInt(-infinity), std::numeric_limits<int>::min());
}

TEST(Random, KeepsItsSequenceAndItsBounds) {
    Random random(42);
    EXPECT_EQ(random.Next(), 3871806809u);
    for (int i = 0; i < 1000; ++i) {
        int whole = random.Range(-3, 3);
        EXPECT_TRUE(whole >= -3 && whole < 3);
        float part = random.Range(-1.0f, 2.0f);
        EXPECT_TRUE(part >= -1 && part <= 2);
    }
    EXPECT_EQ(random.Range(5, 5), 5);
}

}  // namespace engine
