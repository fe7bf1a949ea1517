#include "engine/scene/Type.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/layout/ContentSizeFitter.h"
#include "engine/ui/layout/StackLayout.h"
#include "tests/engine/UiTest.h"
#include "ui/scrollers/ControllableScrollRect.h"
#include "ui/scrollers/UIRoyaleScroller.h"
#include "ui/scrollers/UIScrollableArea.h"
#include "ui/scrollers/UIScrollRectExtension.h"

namespace {

using namespace engine;

std::string heard;

// Records what happens to it. It is built in three steps, and shown in two.
class Section : public UIScrollableArea {
public:
    bool ShouldExist() override { return Owner().Name() != "none"; }
    void OnCreate(const std::any& data, UIRoyaleScroller&) override { name = std::any_cast<std::string>(data); }
    void OnRefreshData(const std::any& data) override { name = std::any_cast<std::string>(data); }
    bool OnInstantiate(int step) override { return step == 2; }
    bool OnShow(int step) override {
        if (step == 0) heard += "+" + name;
        return step == 1;
    }
    void OnHide() override { heard += "-" + name; }
    void OnDestroy() override { heard += "x" + name; }
    void OnScroll(float from, float) override { seenFrom = from; }

    std::string name;
    float seenFrom = -1;
};
DESCRIBE_AS("TestSection", Section, UIScrollableArea) {}

// A view of 400 by 600 units with sections A to H of 300 units.
class SectionScrollerTest : public UiTest {
protected:
    SectionScrollerTest() {
        canvas->Owner().SetActive(false);
        SceneObject& view = Add("view", {0, 180, 400, 600})->Owner();
        SceneObject* content = World::Create("content", &view);
        rect = content->AddComponent<RectTransform>();
        rect->SetAnchorSpan({{0, 1}, {1, 1}});
        content->AddComponent<VerticalLayout>();
        content->AddComponent<ContentSizeFitter>()->SetHeight(FitSize::Preferred);
        scroll = view.AddComponent<ControllableScrollRect>();
        scroll->content = rect;
        scroll->horizontal = false;
        scroller = view.AddComponent<UIRoyaleScroller>();
        scroller->myScroller = scroll;
        scroller->myScrollerContentLayout = rect;
        for (auto* end : {&scroller->upperPlaceholder, &scroller->lowerPlaceholder})
            *end = World::Create("end", content)->AddComponent<RectTransform>();
        canvas->Owner().SetActive(true);
        for (const char* name : {"section", "none"}) {
            SceneObject* object = World::Create(name);
            object->SetActive(false);
            object->AddComponent<RectTransform>()->SetSizeDelta({400, 300});
            prefabs.push_back(object->AddComponent<Section>());
        }
        heard.clear();
    }
    void Configure(std::string_view startAt = {}) {
        std::vector<ScrollableAreaConfiguration> all;
        for (char c = 'A'; c <= 'H'; ++c) all.push_back({std::string(1, c), prefabs[0], std::string(1, c)});
        all.insert(all.begin() + 1, {"none", prefabs[1], std::string("none"), 50});
        scroller->Configure(all, startAt);
    }
    static std::string Heard() { return std::exchange(heard, {}); }

    RectTransform* rect;
    ControllableScrollRect* scroll;
    UIRoyaleScroller* scroller;
    std::vector<Section*> prefabs;
};

TEST_F(SectionScrollerTest, BeginsWhereItIsToldAndBuildsTheRestInSteps) {
    Configure("D");
    world.Run(0);
    EXPECT_EQ(Heard(), "x+D+E+F");  // what fills the view, at once
    world.Run(0);
    EXPECT_NEAR(rect->AnchoredPosition().y, 3 * 300 + 0.58f * 300 - 300, 0.01f);
    world.Run(1);
    EXPECT_EQ(scroller->State(), UIRoyaleScroller::GenerationState::Idle);
    EXPECT_EQ(scroller->GetScrollableAreas().size(), 8u);
    EXPECT_NEAR(RectTransform::Of(scroller->Owner())->AnchoredPosition().x, 0, 0.01f);
}

TEST_F(SectionScrollerTest, SectionsOutOfViewSleepAndNothingMoves) {
    Configure();
    world.Run(1);
    Heard();
    for (float position : {1500.0f, 0.0f, 700.0f}) {
        rect->SetAnchoredY(position);
        world.Run(0.2);
        EXPECT_EQ(rect->Height(), 8 * 300);
        int awake = 0;
        for (UIScrollableArea* area : scroller->GetScrollableAreas()) {
            if (!area->Owner().IsActive()) continue;
            ++awake;
            float top = (static_cast<Section*>(area)->name[0] - 'A') * 300.0f;
            EXPECT_NEAR(scroller->Owner().ToLocal(RectTransform::Of(area->Owner())->WorldCorners()[1]).y,
                        600 + position - top, 0.1f);
            EXPECT_NEAR(static_cast<Section*>(area)->seenFrom, std::max(position - top, 0.0f), 0.1f);
        }
        EXPECT_LE(awake, 4);
    }
    Heard();
    scroller->DeleteAll();
    EXPECT_EQ(Heard(), "xAxB-CxC-DxD-ExExFxGxH");
    EXPECT_EQ(rect->Owner().ChildCount(), 2);
}

TEST_F(SectionScrollerTest, RunsToASectionUnlessThePlayerTakesOver) {
    Configure();
    scroller->AnimateTo("F", 0.3f);  // waits until there are sections
    world.Run(1);
    float atF = 5 * 300 + 0.58f * 300 - 300;
    EXPECT_NEAR(rect->AnchoredPosition().y, atF, 0.01f);
    scroller->AnimateTo("nowhere", 0.3f);
    scroller->AnimateTo("H", 0.3f);
    world.Run(0.5);
    EXPECT_NEAR(rect->AnchoredPosition().y, 8 * 300 - 600, 0.01f);  // no space below the last one

    Press({200, 500});
    MoveTo({200, 470});
    MoveTo({200, 440});
    scroller->AnimateTo("F", 0.3f);  // by another finger; this one rests
    world.Run(0.35);
    Release({200, 440});
    world.Run(1);
    EXPECT_NEAR(rect->AnchoredPosition().y, atF, 0.01f);

    auto drag = [&] {
        Press({200, 500});
        MoveTo({200, 470});
        MoveTo({200, 400});
        Release({200, 400});
    };
    scroller->AnimateTo("A", 1);
    world.Run(0.1);
    drag();
    world.Run(1.5);
    EXPECT_GT(rect->AnchoredPosition().y, 500);
    scroller->SetCanScroll(false);
    float before = rect->AnchoredPosition().y;
    drag();
    world.Run(0.2);
    EXPECT_EQ(rect->AnchoredPosition().y, before);
}

TEST_F(UiTest, AScrollViewMayStopDeadAtOneSide) {
    SceneObject& view = Add("view", {0, 0, 400, 400})->Owner();
    auto* scroll = view.AddComponent<UIScrollRectExtension>();
    scroll->content = &Add("content", {0, 0, 400, 400}, &view)->OwnRect();
    scroll->leftMovementType = MovementType::Clamped;
    for (float side : {1.0f, -1.0f}) {
        Press({200, 200});
        MoveTo({200 + 30 * side, 200});
        MoveTo({200 + 150 * side, 200});
        float pulled = scroll->content->AnchoredPosition().x * side;
        EXPECT_TRUE(side > 0 ? pulled <= scroll->delta : pulled > 20) << pulled;
        Release({200 + 150 * side, 200});
        world.Run(2);
    }
}

}  // namespace
