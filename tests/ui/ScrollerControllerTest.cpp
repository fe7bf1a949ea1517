#include <algorithm>

#include "engine/scene/Type.h"
#include "engine/ui/controls/ScrollView.h"
#include "tests/engine/UiTest.h"
#include "ui/scrollers/ScrollerController.h"
#include "ui/scrollers/WindowedList.h"

namespace {

using namespace engine;

std::vector<int> heard;
class ScrollerListener : public Component {
public:
    void Changed(int index) { heard.push_back(index); }
};
DESCRIBE(ScrollerListener) {
    METHODS(Changed);
}

// A view of 400 by 400 units with items of 100 and 20 between them.
class ScrollerControllerTest : public UiTest {
protected:
    ScrollerControllerTest() {
        SceneObject& view = Add("view", {320, 480, 400, 400})->Owner();
        RectTransform::Of(view)->SetPivot({0.5f, 0.5f});
        SceneObject* content = World::Create("content", &view);
        content->AddComponent<RectTransform>()->SetSizeDelta({400, 400});
        view.AddComponent<ScrollerListener>();
        auto* scroll = view.AddComponent<ScrollView>();
        scroll->content = RectTransform::Of(*content);
        scroll->movement = MovementType::Unrestricted;
        scroller = view.AddComponent<ScrollerController>();
        scroller->scrollerContent = content;
        scroller->itemSize = 100;
        scroller->itemsSpace = 20;
        scroller->initOnStart = false;
        scroller->onActualItemIdxChanged.AddTarget(view, "Changed");
        heard.clear();
    }
    void AddItems(int count) {
        for (int i = 0; i < count; ++i)
            World::Create(Str(i), scroller->scrollerContent)->AddComponent<RectTransform>()->SetSizeDelta({100, 100});
    }
    void Swipe(Vector2 from, Vector2 to, int frames) {
        Press(from);
        for (int i = 1; i <= frames; ++i) MoveTo(Lerp(from, to, static_cast<float>(i) / static_cast<float>(frames)));
        Release(to);
    }
    float MiddleOf(int item) {  // relative to the middle of the view
        return scroller->Owner().ToLocal(scroller->items[static_cast<size_t>(item)]->Position()).x;
    }
    static std::vector<int> Heard() { return std::exchange(heard, {}); }

    ScrollerController* scroller;
};

TEST_F(ScrollerControllerTest, ComesToRestOnAnItem) {
    for (bool mirrored : {false, true}) {
        if (!mirrored) AddItems(10);
        scroller->mirrorHorizontal = mirrored;
        scroller->disactivateItemsOutOfScroll = false;
        scroller->Init(-1, 3);
        EXPECT_NEAR(MiddleOf(3), 0, 0.01f);
        float side = mirrored ? -1 : 1;
        EXPECT_NEAR(MiddleOf(4), 120 * side, 0.01f);
        Heard();

        Swipe({320, 480}, {320 - 75 * side, 480}, 60);  // slowly, more than half an item
        world.Run(2);
        EXPECT_EQ(Heard(), std::vector{4});
        EXPECT_NEAR(MiddleOf(4), 0, 0.1f);

        Swipe({320, 480}, {320 + 400 * side, 480}, 6);  // thrown far past the beginning
        world.Run(3);
        EXPECT_EQ(scroller->GetActualItemIdx(), 0);
        EXPECT_NEAR(MiddleOf(0), 0, 0.1f);

        Input::MovePointer({320, 480});
        for (auto [notches, end] : {std::pair{-1, 1}, {-2, 3}, {1, 2}}) {
            Input::TurnWheel(static_cast<float>(notches));
            world.Run(2);
            EXPECT_NEAR(MiddleOf(end), 0, 0.1f);
        }

        float position = scroller->GetNormalizedScrollPos();
        scroller->SetNormalizedScrollPos(position);
        EXPECT_NEAR(scroller->GetNormalizedScrollPos(), position, 1e-5f);
    }
}

TEST_F(ScrollerControllerTest, AFlickReachesTheNextItemAtEachFrameRate) {
    AddItems(10);
    scroller->Init(-1, 0);
    int item = 0;
    for (double hesitates : {0.0, 0.136})
        for (int framesPerSecond : {60, 30, 20, 15}) {
            Flick({320, 480}, {-60, 0}, hesitates, framesPerSecond);
            EXPECT_NEAR(MiddleOf(++item), 0, 0.1f) << framesPerSecond;
        }
}

TEST_F(ScrollerControllerTest, StepsAndJumpsTellTheIndex) {
    AddItems(3);
    scroller->Init(-1, 0);
    scroller->GoToPrevious();
    scroller->SetScrollActualItemIdx(0);  // the same once more
    EXPECT_EQ(Heard(), (std::vector{0, 0}));
    scroller->GoToNext();
    world.Run(2);
    scroller->GoToNext();
    world.Run(2);
    scroller->GoToNext();
    EXPECT_EQ(Heard(), (std::vector{1, 2}));
    scroller->Init(0, 0);
    world.Run(0.1);
    EXPECT_EQ(Heard(), std::vector{0});
}

TEST_F(ScrollerControllerTest, CanBePulledOnlyALittlePastItsLimits) {
    AddItems(10);
    scroller->Init(-1, 0);
    scroller->SetupMinMaxDragIdx(-0.45f, 2.45f);
    Press({320, 480});
    MoveTo({20, 480});
    MoveTo({-2000, 480});
    EXPECT_NEAR(scroller->GetNormalizedScrollPos() * 9, 2.45f, 0.001f);
    Release({-2000, 480});
    world.Run(2);
    EXPECT_EQ(scroller->GetActualItemIdx(), 2);
    Input::MovePointer({320, 480});
    for (auto [notches, end] : {std::pair{-1, 2}, {1, 1}}) {
        Input::TurnWheel(static_cast<float>(notches));
        world.Run(2);
        EXPECT_EQ(scroller->GetActualItemIdx(), end);
    }
}

TEST_F(ScrollerControllerTest, AListThatFitsRestsWhereItBegins) {
    AddItems(2);
    scroller->Get<ScrollView>()->movement = MovementType::Elastic;
    scroller->offset = -100;
    scroller->Init(-1, 0);
    scroller->SetupMinMaxDragIdx(0, 0);
    for (int framesPerSecond : {60, 15}) {
        world.Run(0.2, 1.0 / framesPerSecond);
        EXPECT_NEAR(MiddleOf(0), -100, 0.01f) << framesPerSecond;
    }
}

TEST_F(ScrollerControllerTest, TheWheelStopsAtTheEndsOfAList) {
    AddItems(10);
    scroller->horizontal = false;
    scroller->Init(-1, 0);
    scroller->SetupMinMaxDragIdx(-0.45f, 2.45f);
    Input::MovePointer({320, 480});
    for (auto [notches, end] : {std::pair{-10, 2}, {10, 0}}) {  // past both ends
        Input::TurnWheel(static_cast<float>(notches));
        world.Run(0.1);
        EXPECT_NEAR(scroller->GetNormalizedScrollPos() * 9, end, 0.01f);
    }
}

TEST_F(ScrollerControllerTest, HidesWhatIsOutOfViewAndShrinksWhatIsBeside) {
    AddItems(10);
    scroller->itemsScaleOut = 0.5f;
    scroller->Init(-1, 5);
    world.Run(0.1);
    std::string shown;
    for (const auto& item : scroller->items) shown += item->IsActive() ? '1' : '0';
    EXPECT_EQ(shown, "0001111100");
    EXPECT_EQ(scroller->items[5]->LocalScale().x, 1);
    EXPECT_EQ(scroller->items[4]->LocalScale().x, 0.5f);
    EXPECT_NEAR(MiddleOf(4), -120 + 25, 0.01f);  // closed up
    scroller->SetScrollActualItemIdx(0);
    world.Run(0.1);
    EXPECT_TRUE(scroller->items[0]->IsActive());
    EXPECT_FALSE(scroller->items[5]->IsActive());
}

// 5,000 entries on 14 rows: four in view and five on each side.
TEST_F(ScrollerControllerTest, ALongListHasFewRows) {
    scroller->horizontal = false;
    scroller->disactivateItemsOutOfScroll = false;
    auto* list = scroller->Owner().AddComponent<WindowedList>();
    SceneObject* row = World::Create("row");
    row->AddComponent<RectTransform>()->SetSizeDelta({400, 100});
    list->rowTemplate = row;
    std::map<SceneObject*, int> shows;
    int calls = 0;
    auto fill = [&](int entries, int first, float height = 400) {
        list->BeginFill([&](SceneObject& shown, int entry) { shows[&shown] = entry, ++calls; });
        list->StartRoutine(list->Fill(entries, first));
        RectTransform::Of(scroller->Owner())->SetHeight(height);  // while its rows are made
        world.Run(0.2);
        EXPECT_FALSE(list->IsFilling());
    };
    auto inView = [&] {
        std::vector<int> entries;
        for (auto [shown, entry] : shows) {
            float place = scroller->Owner().ToLocal(shown->Position()).y;
            if (shown->IsActive() && std::abs(place) < 200) entries.push_back(entry);
        }
        std::sort(entries.begin(), entries.end());
        return entries;
    };
    fill(2, 0);
    EXPECT_EQ(inView(), (std::vector{0, 1}));
    fill(5000, 0);
    EXPECT_EQ(list->RowsOnScreen(), 3);
    EXPECT_EQ(inView(), (std::vector{0, 1, 2}));
    calls = 0;
    scroller->SetScrollActualItemIdx(4000);
    EXPECT_LE(calls, 13);
    EXPECT_EQ(inView(), (std::vector{4000, 4001, 4002}));
    calls = 0;
    Swipe({320, 400}, {320, 600}, 20);
    world.Run(3);
    int now = scroller->GetActualItemIdx();
    EXPECT_GT(now, 4001);
    EXPECT_EQ(calls, now - 4000);
    EXPECT_EQ(inView(), (std::vector{now, now + 1, now + 2}));
    EXPECT_LE(scroller->scrollerContent->ChildCount(), 13);
    scroller->Get<ScrollView>()->movement = MovementType::Elastic;
    fill(20, 15);
    for (auto [way, end] : {std::pair{250, 17}, {-250, 0}}) {  // thrown against both ends
        for (int i = 0; i < 10; ++i) Swipe({320, 480}, {320, 480.0f + static_cast<float>(way)}, 4);
        world.Run(3);
        EXPECT_NEAR(scroller->GetNormalizedScrollPos() * 19, end, 0.01f);
    }
    RectTransform::Of(scroller->Owner())->SetHeight(200);  // in a window of another shape the end is still in reach
    for (int i = 0; i < 20; ++i) Swipe({320, 480}, {320, 730}, 4);
    world.Run(3);
    EXPECT_EQ(scroller->GetActualItemIdx(), 19);
    RectTransform::Of(scroller->Owner())->SetHeight(400);
    world.Run(0.1);
    EXPECT_EQ(inView(), (std::vector{17, 18, 19}));
    Press({320, 400});
    MoveTo({320, 450});
    MoveTo({320, 500});
    fill(2000, 1000);  // under a finger
    MoveTo({320, 550});
    EXPECT_EQ(inView(), (std::vector{1000, 1001, 1002}));
    Release({320, 550});
    fill(20, 19, 200);
    EXPECT_EQ(scroller->GetActualItemIdx(), 19);
    fill(2, 0);
    EXPECT_EQ(inView(), (std::vector{0, 1}));
    fill(0, 0);
    EXPECT_EQ(inView(), std::vector<int>{});
}

}  // namespace
