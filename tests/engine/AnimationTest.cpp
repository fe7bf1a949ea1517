#include <gtest/gtest.h>

#include "engine/animation/Animator.h"
#include "engine/animation/ClipPlayer.h"
#include "engine/base/Log.h"
#include "engine/scene/Content.h"
#include "engine/scene/Time.h"
#include "engine/scene/Type.h"
#include "engine/scene/World.h"
#include "engine/ui/CanvasGroup.h"

namespace engine {

class Dial : public Component {
public:
    float value = 0;
    Color color;
    int rung = 0, changes = 0;
    void Ring(int times) { rung += times ? times : 1; }
    void OnLook() {
        if (auto* animator = Get<Animator>()) animator->LookAt(target, 0.5f);
    }
    void OnFieldsChanged() override { ++changes; }
    Vector3 target;
};
DESCRIBE(Dial) {
    FIELDS(value, color);
    METHODS(Ring, OnLook);
}

class AnimationTest : public testing::Test {
protected:
    AnimationTest() : before_(Content::Folder()) { Content::SetFolder("tests/engine/content"); }
    ~AnimationTest() override { Content::SetFolder(before_); }

    static Animator* MakeAnimator() { return World::Clone("Dancer")->Get<Animator>(); }
    static ClipPlayer* MakePlayer() { return World::Clone("Mover")->Get<ClipPlayer>(); }

    TestWorld world;
    std::string before_;
};

TEST_F(AnimationTest, PopupsComeAndGoWhileTheGameIsPaused) {
    Content::SetFolder(before_);
    Time::SetScale(0);
    SceneObject* popup = World::Create("Popup");
    SceneObject* window = World::Create("Window", popup);
    auto* group = popup->AddComponent<CanvasGroup>();
    popup->SetActive(false);
    auto* animator = popup->AddComponent<Animator>();
    animator->content = window;
    animator->SetMachine(StateMachine::Find("Popup"));
    for (int times = 0; times < 2; ++times) {
        popup->SetActive(true);
        EXPECT_EQ(group->Alpha(), 0);
        EXPECT_LT(window->LocalScale().x, 0.7f);
        EXPECT_TRUE(animator->Current().Is("Base Layer.PopupStart"));
        animator->SetBool("entering", true);
        float largest = 0;
        for (int frame = 0; frame < 60; ++frame) {
            world.Run(0);
            largest = std::max(largest, window->LocalScale().y);
        }
        EXPECT_TRUE(animator->Current().Is("PopupEnter"));
        EXPECT_GT(animator->Current().time, 2);
        EXPECT_EQ(window->LocalScale(), Vector3::One());
        EXPECT_EQ(group->Alpha(), 1);
        EXPECT_GT(largest, 1.02f);
        animator->SetBool("entering", false);
        world.Run(0.1);
        EXPECT_FALSE(animator->Current().Is(Animator::Hash("Base Layer.PopupStart")));
        world.Run(0.3);
        EXPECT_TRUE(animator->Current().Is(Animator::Hash("Base Layer.PopupStart")));
        popup->SetActive(false);
    }
}

TEST_F(AnimationTest, TheCurrentStateStaysTheSourceWhileItFades) {
    Animator* animator = MakeAnimator();
    SceneObject* body = animator->Owner().FindChild("Body");
    world.Run(1);
    EXPECT_NEAR(body->LocalPosition().y, 2, 1e-4);
    animator->SetSpeed(0);
    animator->SetBool("resting", true);
    world.Run(1);  // the speed is 0, so the blend stands still too
    EXPECT_TRUE(animator->Current().Is("Idle") && animator->Next().Is("Base Layer.Rest"));
    animator->SetSpeed(1);
    animator->SetFloat("pace", 0);
    world.Run(0.25);
    EXPECT_TRUE(animator->Current().HasTag("Calm"));
    EXPECT_NEAR(body->LocalPosition().y, 1, 1e-3);  // half way to where it was authored
    world.Run(0.26);
    EXPECT_TRUE(animator->Current().Is("Rest"));
    EXPECT_FALSE(animator->Next().Exists());
    EXPECT_EQ(body->LocalPosition().y, 0);

    animator->Owner().SetActive(false);
    animator->Play("Jump");
    animator->Owner().SetActive(true);
    EXPECT_TRUE(animator->Current().Is("Idle"));
    EXPECT_FALSE(animator->GetBool("resting"));
    EXPECT_EQ(animator->GetFloat("pace"), 1);
}

TEST_F(AnimationTest, StatesPlayFromAnyTimeAndCallMethods) {
    Animator* animator = MakeAnimator();
    Dial* dial = animator->Get<Dial>();
    SceneObject* body = animator->Owner().FindChild("Body");
    animator->SetTrigger("jump");
    world.Run(1.05);
    EXPECT_TRUE(animator->Current().Is("Idle"));
    EXPECT_EQ(dial->rung, 11);
    animator->Play("Jump", 0, 0.25f);
    EXPECT_EQ(animator->Current().time, 0.25f);
    EXPECT_EQ(animator->Current().length, 1);
    EXPECT_LT(body->LocalPosition().y, 1);
    animator->Advance(0);
    EXPECT_EQ(body->LocalPosition(), Vector3(3, 4, 0));
    animator->Play("Jump");  // goes on
    animator->SetSpeed(-1);
    animator->Advance(0.125f);
    EXPECT_EQ(body->LocalPosition(), Vector3(3, 2, 0));
    animator->SetSpeed(1);
    animator->CrossFadeIn("Idle", 0.2f);
    animator->CrossFade("Jump_mirrored", 0.2f, 0, 1);  // takes over from a blend without a jump
    EXPECT_TRUE(animator->Next().Is("Jump_mirrored"));
    animator->Advance(0.01f);
    EXPECT_NEAR(body->LocalPosition().y, 2, 0.2);
    animator->Advance(0.2f);
    EXPECT_EQ(body->LocalPosition(), Vector3(-3, 8, 0));
    EXPECT_LT(Angle(animator->Owner().FindChild("RightArm")->LocalRotation(), Quaternion::Euler(90, -40, 0)), 0.1f);
    animator->Play("Up", 1);
    animator->Advance(0);
    EXPECT_LT(Angle(animator->Owner().FindChild("LeftArm")->LocalRotation(), Quaternion::Euler(0, 0, 90)), 0.1f);
    EXPECT_EQ(body->LocalPosition().y, 8);
}

TEST_F(AnimationTest, HeadsTurnToWhatTheyAreTold) {
    Animator* animator = MakeAnimator();
    SceneObject* head = animator->head = animator->Owner().FindChild("Head");
    animator->Get<Dial>()->target = {5, 0, 5};
    world.Run(0.1);
    EXPECT_NEAR(head->Angles().y, 22.5f, 0.1);  // half way
    animator->Get<Dial>()->target = {-1, 0, -0.01f};
    world.Run(0.1);
    EXPECT_NEAR(head->Angles().y, 360 - 37.5f, 0.1);  // no farther than a neck allows
}

TEST_F(AnimationTest, ClipsReplaceThoseOfTheTemplate) {
    ClipPlayer* player = World::Clone("HeldMover")->Get<ClipPlayer>();
    player->Play();
    EXPECT_TRUE(player->IsPlaying("Held"));
}

TEST_F(AnimationTest, ClipsEndAsTheirWrapSays) {
    ClipPlayer* player = MakePlayer();
    Dial* dial = player->Get<Dial>();
    EXPECT_FALSE(player->IsPlaying());
    EXPECT_FALSE(player->Play("Nothing"));
    player->Play("Once");
    world.Run(0.5);
    EXPECT_NEAR(dial->value, 5, 1e-3);
    world.Run(1);
    EXPECT_FALSE(player->IsPlaying("Once"));
    EXPECT_EQ(dial->value, 10);
    EXPECT_EQ(dial->rung, 1);

    player->Play("Once");
    world.Run(0.25);
    player->Owner().SetActive(false);
    player->Owner().SetActive(true);
    EXPECT_EQ(dial->value, 10) << "hidden halfway";

    player->Play("Held");
    world.Run(2);
    EXPECT_TRUE(player->IsPlaying("Held"));
    EXPECT_NEAR(player->Find("Held")->NormalizedTime(), 2, 1e-3);
    EXPECT_EQ(dial->value, 30);
    dial->value = 7;
    player->Owner().SetActive(false);
    player->Owner().SetActive(true);
    EXPECT_EQ(dial->value, 7) << "changed since by others";
    player->Play("Held");
    world.Run(0.5);
    EXPECT_NEAR(dial->value, 25, 1e-3);

    player->Play("Round");
    world.Run(2.25);
    EXPECT_NEAR(dial->value, 1, 1e-3);
    EXPECT_NEAR(dial->color.b, 0.25, 1e-3);
    EXPECT_EQ(dial->rung, 4);
    EXPECT_FALSE(player->IsPlaying("Held"));

    player->Find("Once")->speed = -2;
    player->Play("Once");
    world.Run(0.25);
    EXPECT_NEAR(dial->value, 5, 1e-3);
    world.Run(0.5);
    EXPECT_FALSE(player->IsPlaying());
    EXPECT_EQ(dial->value, 0);

    player->Play("Switch");
    world.Run(0.4);
    EXPECT_TRUE(dial->IsEnabled() && !player->Owner().FindChild("Lamp")->IsActive());
    world.Run(0.2);
    EXPECT_TRUE(!dial->IsEnabled() && player->Owner().FindChild("Lamp")->IsActive());
}

TEST_F(AnimationTest, ClipsAreSampledHeldAndBlended) {
    ClipPlayer* player = MakePlayer();
    Dial* dial = player->Get<Dial>();
    player->Sample("Held", 0.5f);
    EXPECT_EQ(dial->value, 25);
    EXPECT_FALSE(player->IsPlaying());

    ClipState* held = player->Find("Held");
    held->SetNormalizedTime(1);
    player->Play("Held");
    player->Sample();
    EXPECT_EQ(dial->value, 30);
    held->speed = 0;
    held->SetNormalizedTime(0.2f);
    world.Run(1);
    EXPECT_NEAR(dial->value, 22, 1e-3);

    player->Find("Once")->SetNormalizedTime(1);
    player->Find("Once")->speed = 0;
    player->CrossFade("Once", 1);
    world.Run(0.5);
    EXPECT_NEAR(dial->value, 16, 1e-2);
    world.Run(0.6);
    EXPECT_EQ(dial->value, 10);
    EXPECT_FALSE(player->IsPlaying("Held"));

    player->automatic = true;
    player->SetDefaultClip("Moves/Round");
    player->Owner().SetActive(false);
    EXPECT_FALSE(player->Play("Held") || player->IsPlaying());
    player->Owner().SetActive(true);
    EXPECT_TRUE(player->IsPlaying("Round"));
    EXPECT_EQ(dial->value, 0);
    Ref<ClipState> state = player->Find("Round");
    player->Owner().DestroyNow();
    world.Run(0);
    EXPECT_FALSE(state);
}

TEST_F(AnimationTest, EachAngleMayHaveKeysOfItsOwn) {
    for (float side : {1.0f, -1.0f}) {
        SceneObject* mover = World::Create("Mover");
        SceneObject* lamp = World::Create("Lamp", mover);
        auto* player = mover->AddComponent<ClipPlayer>();
        const auto swing = Clip::Find("Moves/Swing");
        player->AddClip(side > 0 ? swing : swing->Mirrored());
        player->Sample("Swing", 0.5f);
        const Vector3 way = {1, 2, 3};
        EXPECT_LT(Distance(lamp->LocalRotation() * way, Quaternion::Euler(0, 20 * side, 30 * side) * way), 1e-4f);
    }
}

TEST_F(AnimationTest, ProblemsOfClipsNameFileAndLine) {
    LogCapture log;
    Clip::Find("Broken");
    Clip::Find("Moves/Nothing");
    std::string all;
    for (const std::string& problem : Content::TakeProblems()) all += problem + "\n";
    for (const char* part : {"Broken.xml:1: a clip has no wrap 'sometimes'", "Broken.xml:2: Dial has no field 'valeu'",
                             "Broken.xml:3: no component is called NoSuchThing", "Broken.xml:4: 'slowly' is neither",
                             "Broken.xml:5: a key with the wrong count", "Broken.xml:6: the row of 0",
                             "Moves/Nothing.xml: there is no such file"})
        EXPECT_NE(all.find(part), all.npos) << part << " in\n" << all;
    ClipPlayer* elsewhere = World::Create("Elsewhere")->AddComponent<ClipPlayer>();
    elsewhere->SetClipNames({"Moves"});
    elsewhere->Sample("Switch", 0);
    EXPECT_TRUE(log.Has("misses on Elsewhere: Dial Lamp"));
}

}  // namespace engine
