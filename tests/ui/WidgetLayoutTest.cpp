// Components that arrange, count and hide parts of the interface.
#include <gtest/gtest.h>

#include "engine/device/DeviceProfile.h"
#include "engine/draw/effects/ParticleSystem.h"
#include "engine/draw/Screen.h"
#include "engine/scene/Type.h"
#include "engine/scene/World.h"
#include "engine/ui/Canvas.h"
#include "ui/layout/LayerLayout.h"
#include "ui/layout/LayerObject.h"
#include "ui/layout/MaxContainingItems.h"
#include "ui/layout/UICustomVerticalGroup.h"
#include "ui/layout/UIRatioAdapter.h"
#include "ui/layout/ZOrderChildHandler.h"
#include "ui/widgets/UIBar.h"
#include "ui/widgets/UIStepBar.h"

using namespace engine;

TEST(WidgetLayout, ElementsShrinkAndSpreadInAColumn) {
    struct {
        float room, height, spacing;
    } cases[] = {{400, 100, 20}, {300, 80, 10}, {150, 60, 5}};
    for (const auto& [room, height, spacing] : cases) {
        TestWorld world;
        SceneObject* object = World::Create("group");
        object->AddComponent<RectTransform>()->SetSizeDelta({200, room});
        auto* group = object->AddComponent<UICustomVerticalGroup>();
        group->useFinalSpacing = true;
        for (int i = 0; i < 4; ++i) {
            SceneObject* row = World::Create("row", object);
            row->AddComponent<RectTransform>()->SetPivot({0.5f, 1});
            auto* element = row->AddComponent<UICustomVerticalGroupElement>();
            element->minHeight = 60;
            group->elements.emplace_back(element);
            if (i == 1) row->SetActive(false);
        }
        group->RefreshLayout();
        const RectTransform& last = group->elements[3]->Rt();
        EXPECT_EQ(last.Height(), height) << room;
        EXPECT_EQ(last.AnchoredPosition().y, -3 * spacing - 2 * height) << room;
    }
}

TEST(WidgetLayout, CountsWhatFits) {
    TestWorld world;
    std::string counts;
    auto* items = World::Create("list")->AddComponent<MaxContainingItems>();
    items->itemSize = {100, 0};
    items->onChangeEvent.Add([&](Vector2 count) { counts += Str(count.x, "x", count.y, " "); });
    for (float width : {350.0f, 380.0f, 410.0f}) {
        RectTransform::Of(items->Owner())->SetSizeDelta({width, 100});
        world.Run(0.02);
    }
    EXPECT_EQ(counts, "3x0 4x0 ");
}

TEST(WidgetLayout, LowerLayersAreSwitchedOff) {
    TestWorld world;
    auto layout = [](int layer) {
        SceneObject* screen = World::Create("screen");
        screen->SetActive(false);
        screen->AddComponent<LayerLayout>()->layer = layer;
        return screen;
    };
    SceneObject *low = layout(2), *high = layout(5);
    SceneObject* content = World::Create("content", low);
    SceneObject* child = World::Create("child", content);
    content->AddComponent<LayerUIElement>();
    SceneObject* sparks = World::Create("sparks", low);
    auto* particles = sparks->AddComponent<ParticleSystem>();
    sparks->AddComponent<LayerParticle>()->layer = 3;
    SceneObject* outside = World::Create("outside");
    SceneObject* always = World::Create("always", outside);
    outside->AddComponent<LayerUIElement>();

    low->SetActive(true);
    EXPECT_TRUE(child->IsActive());
    high->SetActive(true);
    EXPECT_FALSE(child->IsActive());
    EXPECT_FALSE(particles->IsEmitting());
    EXPECT_TRUE(always->IsActive());
    content->SetActive(false);
    content->SetActive(true);
    EXPECT_FALSE(child->IsActive());
    high->SetActive(false);
    EXPECT_TRUE(child->IsActive());
    EXPECT_TRUE(particles->IsEmitting());
}

TEST(WidgetLayout, ChildrenKeepTheirOrder) {
    TestWorld world;
    auto* handler = World::Create("parent")->AddComponent<ZOrderChildHandler>();
    std::vector<SceneObject*> added;
    for (int z : {5, 1, 5, 3}) {
        added.push_back(World::Create(Str(z, added.size())));
        handler->AddChild(*added.back(), z);
    }
    handler->RemoveChild(*World::Create("stranger"));
    handler->RemoveChild(*added[3], World::Create("elsewhere"));
    handler->AddChild(*World::Create("4"), 4);
    std::string order;
    for (SceneObject* child : handler->Owner().Children()) order += child->Name() + " ";
    EXPECT_EQ(order, "11 4 50 52 ");
}

TEST(WidgetLayout, BarsJumpFirstAndGlideLater) {
    TestWorld world;
    auto* bar = World::Create("bar")->AddComponent<UIBar>();
    bar->Bar = World::Create("fill");
    bar->UpdateType = UIBar::UpdateTypes::SMOOTH;
    auto fill = [&] { return bar->Bar->LocalScale().x; };
    world.Run(0.1);
    EXPECT_EQ(fill(), 0) << "empty until it has a value";
    struct {
        float value, max, read, soon, end;
    } cases[] = {{20, 100, 20, 0.2f, 0.2f}, {150, 100, 100, 0.7f, 1}, {-5, 100, 0, 0.5f, 0}, {3, 0, 3, 0, 0}};
    for (const auto& [value, max, read, soon, end] : cases) {
        bar->SetValue(value, max);
        world.Run(0.5);
        EXPECT_EQ(bar->GetValue(), read);
        EXPECT_NEAR(fill(), soon, 0.01f) << value;
        world.Run(0.6);
        EXPECT_EQ(fill(), end) << value;
    }
    bar->SetValue(0, 100);
    world.Run(2);
    for (auto type : {UIBar::UpdateTypes::LERP, UIBar::UpdateTypes::SLERP}) {
        bar->UpdateType = type;
        const float before = fill(), goal = 1 - before;
        bar->SetValue(goal, 1);
        world.Run(0.3);
        EXPECT_GT(std::abs(fill() - before), 0.1f);
        EXPECT_GT(std::abs(fill() - goal), 0.1f);
        world.Run(20);
        EXPECT_EQ(fill(), goal);
    }
}

TEST(WidgetLayout, FirstStepsAreOn) {
    TestWorld world;
    auto* bar = World::Create("bar")->AddComponent<UIStepBar>();
    for (int i = 0; i < 5; ++i) {
        bar->stepOn.emplace_back(World::Create("on"));
        bar->stepOff.emplace_back(World::Create("off"));
    }
    for (int value : {0, 2, 7}) {
        bar->SetValue(value);
        for (int i = 0; i < 5; ++i) {
            EXPECT_EQ(bar->stepOn[i]->IsActive(), i < value);
            EXPECT_NE(bar->stepOff[i]->IsActive(), i < value);
        }
    }
}

TEST(WidgetLayout, KeepsAwayFromNotches) {
    for (const char* notches : {"", "{\"top\": 80}"}) {
        TestWorld world;
        DeviceProfile::Current().notches = notches;
        Screen::SetSize(1080, 2400);
        SceneObject* canvas = World::Create("canvas");
        canvas->SetActive(false);
        canvas->AddComponent<Canvas>()->reference = {864, 1536};
        canvas->SetActive(true);
        SceneObject* page = World::Create("page", canvas);
        auto* rect = page->AddComponent<RectTransform>();
        rect->SetAnchors({0, 0}, {1, 1});
        rect->SetSizeDelta({});
        page->AddComponent<UIRatioAdapter>();
        const bool isCut = *notches;
        EXPECT_NEAR(rect->OffsetMin().y, isCut ? 11.52f : 0, 0.01f);
        EXPECT_NEAR(rect->OffsetMax().y, isCut ? -64 : 0, 0.01f);
    }
    DeviceProfile::Current().notches.clear();
    Screen::SetSize(540, 960);
}
