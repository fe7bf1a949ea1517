// Small components that animate objects.
#include <gtest/gtest.h>

#include "core/TimeManager.h"
#include "engine/draw/Sprite.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Mask.h"
#include "engine/ui/UIImage.h"
#include "ui/effects/ImageColor.h"
#include "ui/effects/ImagesDispatcher.h"
#include "ui/effects/UIFloatingImageController.h"
#include "ui/effects/UILightEffect.h"
#include "ui/motion/CanvasGroupAlphaAnimatorScript.h"
#include "ui/motion/TransformShaker.h"
#include "ui/motion/UIElasticInAndOut.h"
#include "ui/motion/UIPulseEffect.h"
#include "ui/motion/UIRotator.h"
#include "ui/motion/UIShower.h"

using namespace engine;

namespace {

class Tweens : public ::testing::Test {
protected:
    // An object of the interface with one of the components, which is prepared before it begins.
    template <class T>
    T* Make(const std::function<void(T&)>& prepare = {}) {
        SceneObject* object = World::Create("thing");
        object->SetActive(false);
        rect = object->AddComponent<RectTransform>();
        group = object->AddComponent<CanvasGroup>();
        T* component = object->AddComponent<T>();
        if (prepare) prepare(*component);
        object->SetActive(true);
        return component;
    }

    TestWorld world;
    RectTransform* rect = nullptr;
    CanvasGroup* group = nullptr;
};

}  // namespace

TEST_F(Tweens, SlideOutAndBack) {
    int ends = 0;
    auto* slide = Make<UIElasticInAndOut>([&](auto& s) {
        s.transformToMove = rect;
        s.startPosition = {10, 0};
        s.outPosition = {110, 50};
        s.elasticAnimationTime = 0.5f;
        s.movementOut = s.outThenIn = true;
        s.OnOutAnimationEndListeners.Add([&] {
            ++ends;
            EXPECT_EQ(rect->AnchoredPosition(), Vector2(110, 50));
        });
    });
    slide->StartAnimation();
    world.Run(0.25);
    slide->StartAnimation();  // goes on as it was
    EXPECT_NEAR(rect->AnchoredPosition().x, 60, 3);
    world.Run(0.4);
    EXPECT_EQ(ends, 1);
    world.Run(0.35);
    EXPECT_NEAR(rect->AnchoredPosition().x, 60, 16);
    world.Run(0.4);
    EXPECT_EQ(rect->AnchoredPosition(), Vector2(10, 0));
    slide->StartAnimation();
    world.Run(0.25);
    slide->StopAnimation();
    EXPECT_EQ(rect->AnchoredPosition(), Vector2(10, 0));
    world.Run(1);
    EXPECT_EQ(ends, 1);
}

TEST_F(Tweens, PulseInBeats) {
    auto* pulse = Make<UIPulseEffect>();
    auto scale = [&] { return rect->Owner().LocalScale().x; };
    pulse->StartAnimation();  // has no values yet, so nothing moves
    pulse->SetValues({0.2f, 0.2f, 0}, 2, 0.5f, 1, 0, PulseEffectEasingTypes::Linear);
    pulse->StartAnimation();
    world.Run(0.25);
    EXPECT_NEAR(scale(), 1.1f, 0.01f);
    world.Run(0.75);
    EXPECT_NEAR(scale(), 1.1f, 0.02f);
    pulse->StopAnimation();
    EXPECT_EQ(scale(), 1);
    pulse->SetValues({1, 0, 0}, 1, 1, 1, 0, PulseEffectEasingTypes::Quad);
    pulse->StartAnimation();
    world.Run(0.5);
    EXPECT_NEAR(scale(), 1.25f, 0.03f);
}

TEST_F(Tweens, FadeInAndOutUntilSwitchedOff) {
    auto* shower = Make<UIShower>();
    rect->Owner().SetActive(false);
    shower->Show();
    EXPECT_EQ(group->Alpha(), 0);
    world.Run(0.25);
    EXPECT_NEAR(group->Alpha(), 0.5f, 0.04f);
    world.Run(0.3);
    shower->Hide();
    world.Run(0.25);
    EXPECT_TRUE(rect->Owner().IsActive());
    world.Run(0.3);
    EXPECT_FALSE(rect->Owner().IsActive());

    auto* alpha = Make<CanvasGroupAlphaAnimatorScript>([](auto& a) { a.completeAlphaAnimationDuration = 2; });
    alpha->AnimateAlpha(0.5f);
    world.Run(0.5);
    EXPECT_NEAR(group->Alpha(), 0.75f, 0.02f);
    world.Run(0.6);
    EXPECT_NEAR(group->Alpha(), 0.5f, 1e-5f);
    alpha->autoDisableWhenZero = true;
    alpha->AnimateAlpha(0);
    world.Run(1.1);
    EXPECT_FALSE(rect->Owner().IsActive());
}

TEST_F(Tweens, LightRunsOverAMaskedPicture) {
    SceneObject* icon = World::Create("icon");
    auto* mask = icon->AddComponent<Mask>();
    auto* strip = World::Create("strip", icon)->AddComponent<RectTransform>();
    strip->SetAnchoredPosition({80, 7});
    auto* light = Make<UILightEffect>([&](auto& l) {
        l.iconMask = mask;
        l.lightEffectContainer = strip;
        l.lightCanvasGroup = group;
        l.startPositionOffset = 20;
        l.endPositionOffset = 200;
        l.autoRepeating = false;
    });
    light->PlayOneShotLightAnimation();
    world.Run(0.1);
    light->PlayOneShotLightAnimation();  // runs already
    EXPECT_GT(strip->AnchoredPosition().x, 200);
    EXPECT_TRUE(mask->IsEnabled());
    world.Run(0.3);
    EXPECT_EQ(strip->AnchoredPosition(), Vector2(300, 7));
    EXPECT_EQ(group->Alpha(), 0);
    EXPECT_FALSE(mask->IsEnabled());
    light->StartAutoAnimation();
    world.Run(2.9);  // and again
    EXPECT_TRUE(mask->IsEnabled());
    light->StopWhenDestroyed();
    EXPECT_FALSE(strip->Owner().IsActive());
}

TEST_F(Tweens, ShakeStaysNearAndTurningIsClockwise) {
    auto* shaker = Make<TransformShaker>([](auto& s) {
        s.xMagnitude = 0.2f;
        s.averageShakeInterval = 0.01f;  // as often as it can
    });
    float furthest = 0;
    for (int i = 0; i < 100; ++i) {
        world.Run(1.0 / 60);
        furthest = std::max(furthest, std::abs(shaker->Owner().Position().x));
    }
    EXPECT_GT(furthest, 0.03f);
    EXPECT_LT(furthest, 0.101f);

    auto* rotator = Make<UIRotator>([&](auto& r) { r.transToRotate = rect; });
    world.Run(6);
    EXPECT_NEAR(rotator->Owner().LocalAngles().z, 270, 0.5f);
}

TEST_F(Tweens, CoinsFlyFromOnePointToAnother) {
    SceneObject* coin = World::Create("coin");
    coin->SetActive(false);
    coin->AddComponent<UIImage>();
    coin->AddComponent<UIFloatingImage>();
    auto* flight = Make<UIFloatingImageController>([&](auto& f) {
        f.prefabGo = coin;
        f.poolSize = 3;
        f.endPos = {4, 0, 0};
        f.middleScale = 2;
        f.endAlpha = 0;
        f.sinCoeff = 1;
        f.floatingDurationMin = f.floatingDurationMax = 1;
    });
    world.Run(0.02);
    auto flying = [&] { return flight->Owner().GetAllBelow<UIFloatingImage>().size(); };
    flight->StartSpawn();
    world.Run(1.05);
    ASSERT_EQ(flying(), 2u);                                  // started after 0.5 and 1 second
    SceneObject& first = flight->GetNextPoolItem()->Owner();  // the third, which waits
    EXPECT_FALSE(first.IsActive());
    SceneObject& middle = flight->GetNextPoolItem()->Owner();
    EXPECT_NEAR(middle.Position().x, 2.1f, 0.15f);
    EXPECT_LE(std::abs(middle.Position().y), 1);
    EXPECT_NEAR(middle.LocalScale().x, 1.95f, 0.1f);
    TimeManager::Instance()->MasterSource()->Pause();
    const Vector3 before = middle.Position();
    world.Run(1);
    EXPECT_EQ(middle.Position(), before);
    TimeManager::Instance()->MasterSource()->Resume();
    flight->StopSpawn();
    EXPECT_TRUE(flight->isActive());
    world.Run(1.1);
    EXPECT_FALSE(flight->isActive());
    EXPECT_EQ(flying(), 0u);
}

TEST_F(Tweens, PicturesAreScatteredOverARectangle) {
    SceneObject* star = World::Create("star");
    auto* image = star->AddComponent<UIImage>();
    auto* dispatcher = Make<ImagesDispatcher>([&](auto& d) {
        d.imagePrefab = image;
        d.maxNum = 4;
        d.emissionFrequency = 0.1f;
        d.lifeSpanBase = 1;
        d.initialColor = d.FinalColor = Color::White().WithAlpha(0);
        rect->SetSizeDelta({300, 100});
    });
    world.Run(0.55);
    auto shown = dispatcher->Owner().GetAllBelow<UIImage>();
    ASSERT_EQ(shown.size(), 4u);
    for (UIImage* each : shown) {
        Vector2 place = each->OwnRect().AnchoredPosition();
        EXPECT_TRUE(Rect(-150, -50, 300, 100).Contains(place));
        EXPECT_GT(each->Alpha(), 0.3f);
    }
}
