#include <gtest/gtest.h>

#include "engine/physics/BoxCollider.h"
#include "engine/physics/BoxCollider2D.h"
#include "engine/physics/Physics.h"
#include "engine/physics/PlaneCollider.h"
#include "engine/physics/Rigidbody.h"
#include "engine/physics/SphereCollider.h"
#include "engine/scene/Type.h"
#include "engine/scene/World.h"

namespace engine {

// Records the notifications of its object.
class Witness : public Component {
public:
    std::string story;
    Contact last;
    void OnContact(const Contact& contact) {
        last = contact;
        story += "met " + contact.other->Owner().Name() + " ";
        if (auto* ball = contact.other->Get<Rigidbody>(); ball && ball->IsKinematic() && hitsBack) {
            ball->SetKinematic(false);
            ball->SetVelocity({0, 0, -20});
        }
    }
    void OnTriggerEnter(Collider* other) { story += "in " + other->Owner().Name() + " "; }
    void OnTriggerExit(Collider* other) { story += "out " + other->Owner().Name() + " "; }
    bool hitsBack = false;
};
DESCRIBE(Witness) {
    METHODS(OnContact, OnTriggerEnter, OnTriggerExit);
}

class PhysicsTest : public testing::Test {
protected:
    PhysicsTest() { World::Create("Ground")->AddComponent<PlaneCollider>(); }

    Rigidbody* AddBox(const char* name, const Vector3& position, float size = 0.4f) {
        SceneObject* box = World::Create(name);
        box->SetPosition(position);
        box->AddComponent<BoxCollider>()->SetSize(Vector3::One() * size);
        box->AddComponent<Witness>();
        auto* body = box->AddComponent<Rigidbody>();
        body->sleepThreshold = 0.0085f;
        return body;
    }
    // A pyramid of six boxes, and a ball that is thrown at it.
    std::vector<Rigidbody*> AddPyramid() {
        std::vector<Rigidbody*> boxes;
        for (int row = 0; row < 3; ++row)
            for (int i = 0; i < 3 - row; ++i)
                boxes.push_back(AddBox("Box", {(i - (2 - row) * 0.5f) * 0.42f, 0.2f + row * 0.4f, -20}));
        return boxes;
    }
    Rigidbody* AddBall(const Vector3& position) {
        SceneObject* ball = World::Create("Ball");
        ball->SetPosition(position);
        ball->AddComponent<SphereCollider>()->SetRadius(0.126f);
        auto* body = ball->AddComponent<Rigidbody>();
        body->SetMass(0.5f);
        return body;
    }
    TestWorld world;
};

TEST_F(PhysicsTest, BoxesStackSleepAndTumbleTheSameWayTwice) {
    std::string first;
    for (int times = 0; times < 2; ++times) {
        auto boxes = AddPyramid();
        world.Run(2);
        for (Rigidbody* box : boxes) EXPECT_TRUE(box->IsSleeping());
        EXPECT_NEAR(boxes[5]->Owner().Position().y, 1, 0.01);
        EXPECT_NEAR(boxes[5]->Owner().Position().x, 0, 0.01);
        Rigidbody* ball = AddBall({0.1f, 0.5f, -17});
        ball->SetVelocity({0, 0, -25});
        world.Run(0.3);
        EXPECT_FALSE(boxes[5]->IsSleeping());
        world.Run(6);
        std::string places;
        for (Rigidbody* box : boxes) {
            EXPECT_TRUE(box->IsSleeping());
            places += ToText(box->Owner().Position().x) + " " + ToText(box->Owner().Position().z) + "; ";
        }
        EXPECT_LT(boxes[5]->Owner().Position().y, 0.7f);
        if (times) {
            EXPECT_EQ(places, first);
        }
        first = places;
        for (Rigidbody* box : boxes) box->Owner().DestroyNow();
        ball->Owner().DestroyNow();
    }
}

TEST_F(PhysicsTest, WhatStoodOnADestroyedBoxFalls) {
    Rigidbody* below = AddBox("Below", {0, 0.2f, -20});
    Rigidbody* above = AddBox("Above", {0, 0.6f, -20});
    world.Run(2);
    EXPECT_TRUE(above->IsSleeping());
    below->Owner().Destroy();
    world.Run(1);
    EXPECT_NEAR(above->Owner().Position().y, 0.2f, 0.01);
}

TEST_F(PhysicsTest, ABallThatIsPutAtABoxMeetsItAndCanBeSetFree) {
    Rigidbody* box = AddBox("Box", {0, 0.2f, -20});
    Rigidbody* still = AddBox("Still", {0, 0.6f, -20});
    world.Run(1.5);
    still->SetKinematic(true);
    Rigidbody* ball = AddBall({0, 0.2f, -10});
    ball->SetKinematic(true);
    world.Run(1);
    EXPECT_TRUE(box->IsSleeping());  // though it carries one that can't
    auto* told = box->Get<Witness>();
    told->hitsBack = true;
    told->story.clear();
    int called = 0;
    ball->onContact = [&](const Contact& contact) { called += contact.other->Owner().Name() == "Box"; };
    ball->Owner().SetPosition({0, 0.2f, -20 + 0.2f + 0.126f});
    world.Run(0);
    EXPECT_EQ(told->story, "met Ball ");
    EXPECT_EQ(called, 1);
    EXPECT_LT(Distance(told->last.normal, {0, 0, -1}), 0.01);
    EXPECT_LT(told->last.velocity.z, -100);
    EXPECT_NEAR(box->Velocity().z, 0, 0.2);
    world.Run(0.2);
    EXPECT_LT(box->Velocity().z, -1);
    EXPECT_NEAR(still->Owner().Position().y, 0.6f, 1e-3);
}

TEST_F(PhysicsTest, TriggersTellWhatComesAndGoes) {
    SceneObject* zone = World::Create("Zone");
    zone->SetPosition({0, 2, 0});
    zone->AddComponent<BoxCollider>()->SetTrigger(true);
    auto* told = zone->AddComponent<Witness>();
    Rigidbody* box = AddBox("Box", {0, 4, 0});
    AddBox("Other", {3, 2, 0})->collides = {Layers::Mask("Nothing")};
    world.Run(2);
    EXPECT_EQ(told->story, "in Box out Box ");
    EXPECT_EQ(box->Get<Witness>()->story, "in Zone out Zone met Ground ");
    EXPECT_LT(World::Find("Other")->Position().y, -5);  // met nothing
}

TEST_F(PhysicsTest, BodiesObeyWhoeverMovesThem) {
    Rigidbody* card = AddBox("Card", {0, 5, 0}, 1);
    card->gravity = false;
    card->angularDamping = 0;
    card->AddTorqueImpulse({0, 0.5f, 0});
    card->AddVelocity({1, 0, 0});
    card->damping = 3;
    for (int frame = 0; frame < 30; ++frame) {
        card->Owner().Translate({0, 0.1f, 0});
        world.Run(0);
    }
    EXPECT_NEAR(card->Owner().Position().y, 8, 1e-3);
    EXPECT_NEAR(card->AngularVelocity().y, 3, 0.01);  // 0.5 / (1/6)
    EXPECT_NEAR(card->Velocity().x, std::exp(-1.5f), 0.02);
    EXPECT_NEAR(card->Owner().Angles().y, 1.5f * kRadToDeg, 1);
    card->SetKinematic(true);
    EXPECT_EQ(card->Velocity(), Vector3());
    Vector3 place = card->Owner().Position();
    world.Run(1);
    EXPECT_EQ(card->Owner().Position(), place);
    card->DestroyNow();
    world.Run(0);
    EXPECT_EQ(Physics::OverlapSphere(place, 0.1f).size(), 1u);  // its collider stays
}

TEST_F(PhysicsTest, FingersMeetFlatBoxesInTheOrderOfTheirAge) {
    std::vector<BoxCollider2D*> boxes;
    for (int i = 0; i < 20; ++i) {
        SceneObject* button = World::Create("Button");
        button->SetPosition({1, 1, static_cast<float>(i)});
        button->SetLayer(i % 2);
        boxes.push_back(button->AddComponent<BoxCollider2D>());
        boxes.back()->size = {2, 1};
    }
    boxes[0]->SetEnabled(false);
    boxes[0]->SetEnabled(true);
    auto found = BoxCollider2D::AllAt({1.9f, 1.4f});
    EXPECT_EQ(found, std::vector<BoxCollider2D*>(boxes.begin(), boxes.begin() + 16));
    EXPECT_EQ(BoxCollider2D::AllAt({1.9f, 1.4f}, {2u}).size(), 10u);
    boxes[3]->Owner().SetAngles({0, 0, 90});
    EXPECT_FALSE(boxes[3]->Contains({1.9f, 1.4f}));
    EXPECT_TRUE(boxes[3]->Contains({1.4f, 1.9f}));
}

}  // namespace engine
