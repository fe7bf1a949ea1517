#include <gtest/gtest.h>

#include "core/GameObjectExtensions.h"
#include "core/math/BoundsExtensions.h"
#include "core/math/Matrix4x4Extensions.h"
#include "core/math/QuaternionExtensions.h"
#include "core/math/RectExtensions.h"
#include "core/math/Vector3Extensions.h"
#include "core/math/VoskClip.h"
#include "core/math/VoskLerp.h"
#include "core/math/VoskPID.h"
#include "core/RectTransformExtensions.h"
#include "engine/scene/Type.h"
#include "engine/scene/World.h"

namespace Vosk::Math {

using engine::Bounds;
using engine::Matrix4;
using engine::Quaternion;
using engine::Rect;
using engine::Vector3;
using Status = VoskMath::ClipStatus;

TEST(VoskMath, BoxesAndRectanglesInsideEachOther) {
    Bounds box{{0, 0, 0}, {1, 1, 1}}, beside{{2, 0, 0}, {1, 1, 1}}, small{{0.5f, 0, 0}, {0.5f, 0.5f, 0.5f}};
    EXPECT_EQ(VoskMath::GetClipStatus(box, small), Status::Inside);
    EXPECT_EQ(VoskMath::GetClipStatus(box, box), Status::Overlapping);
    EXPECT_EQ(VoskMath::GetClipStatus(box, beside), Status::Overlapping);  // they touch
    EXPECT_EQ(VoskMath::GetClipStatus(small, beside), Status::Overlapping);
    EXPECT_EQ(VoskMath::GetClipStatus(small, Bounds{{3, 0, 0}, {1, 1, 1}}), Status::Outside);

    Rect r{0, 0, 2, 2};
    EXPECT_EQ(VoskMath::GetClipStatus(r, r), Status::Inside);
    EXPECT_EQ(VoskMath::GetClipStatus(r, {2, 0, 2, 2}), Status::Overlapping);
    EXPECT_EQ(VoskMath::GetClipStatus(r, {2.1f, 0, 2, 2}), Status::Outside);

    Matrix4 turned = Matrix4::Placed({5, 0, 0}, Quaternion::Euler(0, 45, 0), Vector3::One());
    Bounds around = BoundsExtensions::Transform(box, turned);
    EXPECT_NEAR(around.extents.x, std::sqrt(2.0f), 1e-5f);
    EXPECT_NEAR(around.center.x, 5, 1e-5f);
}

TEST(VoskMath, ChangesAreLimited) {
    EXPECT_EQ(VoskMath::RateLimit(0, 10, 2, 3), 2);
    EXPECT_EQ(VoskMath::RateLimit(0, -10, 2, 3), -3);
    EXPECT_EQ(VoskMath::RateLimit(0, 1, 2, 3), 1);
    EXPECT_EQ(VoskMath::Frac(-0.25f), 0.75f);
}

TEST(VoskMath, SpringsComeToRestAtTheirTarget) {
    float zeta, omega;
    VoskMath::SpringParams(0.9f, 1, 2, zeta, omega);
    Vector3 x, v, target{1, -2, 3};
    float highest = 0;
    for (int i = 0; i < 600; ++i) {
        VoskMath::Spring(x, v, target, zeta, omega, 1 / 60.0f);
        highest = std::max(highest, x.z);
    }
    EXPECT_TRUE(AlmostSame(x, target));
    EXPECT_GT(highest, 3.5f);  // it swings
    VoskMath::SpringParams(-1, 0, 2, zeta, omega);
    EXPECT_EQ(zeta, 0);
}

TEST(VoskMath, DirectionsStayInTheirCone) {
    for (int i = 0; i < 100; ++i)
        EXPECT_LE(Angle(VoskMath::RandomDirection({0, 0, 5}, 20), Vector3::Forward()), 20.01f);
}

TEST(Matrix4x4Extensions, TakesPlacingMatricesApart) {
    Quaternion rotation = Quaternion::Euler(10, 170, 30);
    Matrix4 placed = Matrix4::Placed({1, 2, 3}, rotation, {1, 1, 1});
    EXPECT_LT(Angle(Matrix4x4Extensions::GetRotation(placed), rotation), 0.1f);
    Matrix4 stretched = Matrix4::Placed({1, 2, 3}, rotation, {1, 2, 4});
    EXPECT_NEAR(Matrix4x4Extensions::GetDeterminant(stretched), 8, 1e-4f);
    EXPECT_NEAR(Matrix4x4Extensions::GetFastDeterminant(stretched), 8, 1e-4f);
    Vector3 point =
        Matrix4x4Extensions::FastMultiply(Matrix4x4Extensions::GetFastInverse(stretched), stretched).Point({4, 5, 6});
    EXPECT_LT(Distance(point, {4, 5, 6}), 1e-4f);
    EXPECT_EQ(Matrix4x4Extensions::GetFastInverse(Matrix4::Scale({1, 0, 1})), Matrix4{});

    Vector3 eye{1, 2, 3}, target{4, 2, 3};
    Matrix4 looking = VoskMath::MatrixLookAt(eye, target, Vector3::Up());
    EXPECT_LT(Distance(looking.Point({0, 0, 3}), target), 1e-5f);

    Quaternion normal(0, 3, 0, 4);
    EXPECT_EQ(QuaternionExtensions::Normalize(normal, normal), 5);
    EXPECT_EQ(normal, Quaternion(0, 0.6f, 0, 0.8f));
    EXPECT_EQ(QuaternionExtensions::Normalize({0, 0, 0, 0}, normal), 0);
    EXPECT_EQ(normal, Quaternion());
    Vector3 direction{0, 3, 4};
    EXPECT_EQ(Vector3Extensions::NormalizeRetMag(direction, direction), 5);
    EXPECT_EQ(direction, Vector3(0, 0.6f, 0.8f));
}

TEST(VoskClip, CutsATriangleAndBlendsItsVertices) {
    std::vector<Vector3> triangle{{0, 0, 0}, {0, 2, 0}, {2, 0, 0}};
    std::vector<VoskClip::Vertex> output;
    EXPECT_TRUE(VoskClip::ClipPolygon(triangle, {}, output));
    EXPECT_EQ(output.size(), 3u);

    output.clear();
    std::vector<engine::Plane> planes{{{-1, 0, 0}, {1, 0, 0}}};  // keeps x below 1
    EXPECT_TRUE(VoskClip::ClipPolygon(triangle, planes, output));
    ASSERT_EQ(output.size(), 4u);
    for (const VoskClip::Vertex& vertex : output) {
        Vector3 place = vertex.Sample<Vector3, Vector3Mix>(triangle);
        EXPECT_LE(place.x, 1);
        EXPECT_EQ(vertex.vertexIndices.size(), place.x == 1 ? 2u : 1u);
    }
    planes.push_back({{1, 0, 0}, {5, 0, 0}});
    EXPECT_FALSE(VoskClip::ClipPolygon(triangle, planes, output));
    EXPECT_EQ(output.size(), 4u);
}

TEST(RectExtensions, ScaleAroundAPoint) {
    Rect rect{10, 10, 4, 8};
    EXPECT_EQ(RectExtensions::Scale(rect, 2, 0.5f, {0.5f, 0}), Rect(8, 10, 8, 4));
    EXPECT_EQ(RectExtensions::ReCenter(rect, {0, 0}), Rect(-2, -4, 4, 8));

    engine::TestWorld world;
    auto* parent = engine::World::Create("parent")->AddComponent<engine::RectTransform>();
    auto* child = engine::World::Create("child", &parent->Owner())->AddComponent<engine::RectTransform>();
    parent->SetSizeDelta({100, 200});
    child->SetAnchors({0, 0}, {1, 1});
    RectTransformExtensions::SetRectTransform(*child, 1, 2, 3, 4);
    EXPECT_EQ(child->Size(), engine::Vector2(93, 197));
    RectTransformExtensions::SetRectTransform(*child, 0, 0, INFINITY, INFINITY);
    EXPECT_EQ(child->Size(), engine::Vector2(93, 200));
    EXPECT_EQ(Core::GameObjectExtensions::GetComponentInParents<engine::RectTransform>(child->Owner()), child);
}

TEST(VoskPID, SteersByDistanceAndChange) {
    float error = 0, sum = 0;
    auto force = [&](float dt) { return VoskPID<float, FloatPID>::GetForce(0, 1, dt, 0, 1, 0, error, sum); };
    EXPECT_EQ(force(0), 0);
    EXPECT_EQ(error, 0);
    EXPECT_EQ(force(1), 1);
    EXPECT_EQ(force(1), 1);
    EXPECT_EQ((VoskLerp<Vector3, Vector3Lerp>::Lerp({}, {1, 2, 3}, 1.5f)), Vector3(1, 2, 3));
}

}  // namespace Vosk::Math
