#include <gtest/gtest.h>

#include "engine/draw/Mesh.h"
#include "engine/physics/BoxCollider.h"
#include "engine/physics/CapsuleCollider.h"
#include "engine/physics/MeshCollider.h"
#include "engine/physics/Physics.h"
#include "engine/physics/PlaneCollider.h"
#include "engine/physics/SphereCollider.h"
#include "engine/scene/Type.h"
#include "engine/scene/World.h"

namespace engine {

class PhysicsQueryTest : public testing::Test {
protected:
    template <class T>
    T* Add(const char* name, const Vector3& position) {
        SceneObject* object = World::Create(name);
        object->SetPosition(position);
        return object->AddComponent<T>();
    }
    static std::string Names(const std::vector<RayHit>& hits) {
        std::string names;
        for (const RayHit& hit : hits) names += hit.collider->Owner().Name() + " ";
        return names;
    }
    TestWorld world;
};

TEST_F(PhysicsQueryTest, RaysAndSpheresMeetEveryShapeWhereItIs) {
    // Each stands so that its surface is 5 m ahead; the last one is turned onto an edge.
    auto* capsule = Add<CapsuleCollider>("capsule", {30, 0, -15});
    capsule->SetDirection(CapsuleCollider::Axis::X);
    capsule->SetHeight(6);
    Add<SphereCollider>("ball", {0, 0, -15.5f})->SetRadius(0.5f);
    Add<BoxCollider>("box", {10, 0, -15.5f});
    Add<MeshCollider>("mesh", {20, 0, -15.5f})->SetMesh(Mesh::Box());
    capsule->Owner().SetPosition({30, 0, -15.5f});
    capsule->SetRadius(0.5f);
    SceneObject& edge = Add<BoxCollider>("edge", {40, 0, -15 - std::sqrt(0.5f)})->Owner();
    edge.SetAngles({0, 45, 0});
    // The ground is endless, so it is tested after the others are gone.
    for (float x : {0, 10, 20, 30, 40, 50}) {
        if (x == 50) {
            for (SceneObject* root : World::Roots()) root->SetActive(false);
            Add<PlaneCollider>("ground", {0, 0, -15})->Owner().SetAngles({90, 0, 0});
        }
        RayHit hit;
        ASSERT_TRUE(Physics::Raycast({{x + 0.001f, 0.1f, -10}, {0, 0, -1}}, 100, hit)) << x;
        EXPECT_NEAR(hit.distance, 5, 0.011) << x;
        EXPECT_GT(hit.normal.z, 0.7) << x;
        auto hits = Physics::SphereCastAll({{x, 0, -10}, {0, 0, -1}}, 0.126f, 100);
        ASSERT_EQ(hits.size(), 1u) << x;
        EXPECT_NEAR(hits[0].distance, 5 - 0.126f, 2e-5) << x;
        EXPECT_LT(Distance(hits[0].point, {x, 0, -15}), 2e-5) << x;
        EXPECT_LT(Distance(hits[0].normal, {0, 0, 1}), 1e-3) << x;
        EXPECT_TRUE(Physics::SphereCastAll({{x, 0, -10}, {0, 0, -1}}, 0.126f, 4.87f).empty()) << x;
        EXPECT_EQ(Physics::OverlapSphere({x, 0, -14.9f}, 0.126f).size(), 1u) << x;
    }
}

TEST_F(PhysicsQueryTest, HitsComeByDistanceAndThenByAge) {
    auto* far = Add<BoxCollider>("far", {0, 0, 10});
    Add<BoxCollider>("twinA", {0, 0, 5});
    auto* twin = Add<BoxCollider>("twinB", {0, 0, 5});
    auto* around = Add<SphereCollider>("around", {0, 0, 0});
    twin->SetTrigger(true);
    twin->Owner().SetActive(false);
    twin->Owner().SetActive(true);
    Ray ray{{0, 0, 0.2f}, {0, 0, 1}};
    auto hits = Physics::SphereCastAll(ray, 0.1f, 100);
    EXPECT_EQ(Names(hits), "around twinA twinB far ");
    EXPECT_EQ(hits[0].distance, 0);
    EXPECT_EQ(hits[0].point, Vector3());
    EXPECT_EQ(Names(Physics::RaycastAll(ray, 100)), "twinA twinB far ");  // not "around", in which the ray starts
    EXPECT_EQ(Names(Physics::RaycastAll(ray, 100, {}, Physics::Triggers::Pass)), "twinA far ");
    far->Owner().SetLayer(Layers::Number("Wall"));
    EXPECT_EQ(Names(Physics::RaycastAll(ray, 100, {Layers::Mask("Wall")})), "far ");

    // Queries also see a move that is undone at once, even of an ancestor.
    SceneObject* rail = World::Create("rail");
    far->Owner().SetParent(rail);
    rail->SetPosition({0, 0, -9});
    EXPECT_EQ(Names(Physics::RaycastAll(ray, 100, {Layers::Mask("Wall")})), "far ");
    EXPECT_NEAR(Physics::RaycastAll(ray, 100, {Layers::Mask("Wall")})[0].distance, 0.3f, 1e-5);
    rail->SetPosition({});
    RayHit touch;
    EXPECT_TRUE(far->Raycast(ray, 100, touch));
    EXPECT_NEAR(touch.distance, 9.3f, 1e-5);
    EXPECT_EQ(far->ClosestPointOnBounds({0, 3, 12}), Vector3(0, 0.5f, 10.5f));

    Collider* few[2];
    EXPECT_EQ(Physics::OverlapSphere({0, 0, 5}, 8, few), 2);
    EXPECT_EQ(few[0]->Owner().Name(), "far");
    around->DestroyNow();
    EXPECT_EQ(Physics::OverlapSphere({}, 0.1f).size(), 0u);
}

}  // namespace engine
