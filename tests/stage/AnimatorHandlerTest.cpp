#include <gtest/gtest.h>

#include "engine/animation/Animator.h"
#include "engine/scene/Type.h"
#include "engine/scene/World.h"
#include "engine/ui/CanvasGroup.h"
#include "stage/animation/AnimatorHandler.h"
#include "ui/OnEnableEvent.h"

namespace {

using engine::Animator;

TEST(AnimatorHandlerTest, TheOutfitFollowsAndCatchesUp) {
    engine::TestWorld world;
    auto figure = [](engine::SceneObject* parent) {
        engine::SceneObject* object = engine::World::Clone("match/Footballer", parent);
        object->AddComponent<Animator>()->SetMachine(engine::StateMachine::Find("Striker"));
        return object;
    };
    engine::SceneObject* owner = figure(nullptr);
    Animator *master = owner->Get<Animator>(), *shirt = figure(owner)->Get<Animator>();
    shirt->Owner().AddComponent<OnEnableEvent>();
    auto* badge = engine::World::Create("Badge", owner)->AddComponent<Animator>();
    badge->Owner().AddComponent<engine::CanvasGroup>();
    engine::World::Create("content", &badge->Owner());
    badge->SetMachine(engine::StateMachine::Find("Popup"));

    owner->SetActive(false);
    auto* handler = owner->AddComponent<AnimatorHandler>();
    handler->masterToSlaveLayersList = {{shirt}, {badge, 0, 0, "PopupEnter"}};
    owner->SetActive(true);

    handler->PlayAnimation("Shot");
    handler->SetSpeed(2);
    EXPECT_TRUE(shirt->Current().Is("Shot"));
    EXPECT_TRUE(badge->Current().Is("PopupEnter"));
    EXPECT_EQ(shirt->Speed(), 2);

    shirt->Owner().SetActive(false);
    handler->PlayAnimation("Shot_Weak");
    handler->SetSpeed(1);
    world.Run(0.5);
    shirt->Owner().SetActive(true);
    EXPECT_TRUE(shirt->Current().Is("Shot_Weak"));
    EXPECT_FLOAT_EQ(shirt->Current().time, master->Current().time);
    EXPECT_EQ(shirt->Speed(), 1);
}

}  // namespace
