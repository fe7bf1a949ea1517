#include "engine/scene/Type.h"
#include "engine/ui/controls/ScrollView.h"
#include "tests/engine/UiTest.h"
#include "ui/scrollers/SScrollerItemFocus.h"

namespace {

using namespace engine;
using namespace UI::SmartScroller;

class Row : public SScrollItem {};
DESCRIBE_AS("SmartRow", Row, SScrollItem) {}

// 4.5 rows of 100 units are in view.
class SmartScrollerTest : public UiTest {
protected:
    SmartScrollerTest() {
        prefab = World::Create("row")->AddComponent<Row>();
        prefab->Owner().SetActive(false);
        auto* rect = prefab->Owner().AddComponent<RectTransform>();
        rect->SetAnchorSpan({{0, 1}, {0, 1}});
        rect->SetSizeDelta({400, 100});
        list = AddList<SScrollerController>("list", 450);
        list->OnItemSetup.Add([this](SScrollItem*, int) { ++setups; });
    }
    template <class T>
    T* AddList(const char* name, float height) {
        SceneObject& view = Add(name, {120, 200, 400, height})->Owner();
        auto* content = World::Create("content", &view)->AddComponent<RectTransform>();
        content->SetAnchorSpan({{0, 1}, {1, 1}});
        view.AddComponent<ScrollView>()->content = content;
        view.Get<ScrollView>()->horizontal = false;
        T* made = view.AddComponent<T>();
        made->content = content;
        made->parent = RectTransform::Of(view);
        return made;
    }
    float Position() { return list->content->AnchoredPosition().y; }

    Row* prefab;
    SScrollerController* list;
    int setups = 0;
};

TEST_F(SmartScrollerTest, RowsTakeTheIndicesThatComeIntoView) {
    list->Setup(prefab, 5000, 0, 0);
    EXPECT_EQ(list->VisibleCount(), 5);
    EXPECT_EQ(setups, 7);  // of the eight rows, the one above the first entry stays empty
    list->SetCurrentIndex(2, 0);
    EXPECT_EQ(setups, 9);
    list->SetCurrentIndex(2, 0);
    EXPECT_EQ(setups, 9);
    list->SetCurrentIndex(4999, 1);
    world.Run(0.1);
    EXPECT_EQ(list->PoolItems().size(), 8);
    EXPECT_EQ(list->GetItemAt(4999)->id, 4999);
    EXPECT_NEAR(RectTransform::Of(list->GetItemAt(4999)->Owner())->AnchoredPosition().y, -499900, 0.1f);
    EXPECT_EQ(list->GetItemAt(0), nullptr);
    list->SetCurrentIndex(0, 0.5f);
    EXPECT_EQ(Position(), 0);
    setups = 0;
    list->RequestUpdate(-1);
    EXPECT_EQ(setups, 7);
    RectTransform::Of(list->Owner())->SetHeight(1250);  // in a window of another shape
    world.Run(0.1);
    EXPECT_TRUE(list->GetItemAt(12));
    RectTransform::Of(list->Owner())->SetHeight(450);
    list->Setup(prefab, 5000, 30, 0);
    for (const SScrollItemData& row : list->PoolItems())
        EXPECT_EQ(row.scrollItem->Owner().IsActive(), row.index >= 0) << "a row of the list before is left over";
    list->Clear();
    world.Run(0.1);
    EXPECT_FALSE(list->PoolItems()[0].scrollItem->Owner().IsActive());
}

TEST_F(SmartScrollerTest, SettlesOnWholeRowsButNotAtTheEnd) {
    list->Setup(prefab, 17, 0, 0);
    struct {
        float from, to;
    } cases[] = {{330, 300}, {370, 400}, {1250, 1250}};
    for (auto [from, to] : cases) {
        list->content->SetAnchoredY(from);
        world.Run(3);
        EXPECT_NEAR(Position(), to, 5.1f);
    }
    std::string told;
    list->OnAnimateToPosition.Add(
        [&](int index, float, float, float, bool over) { told += Str(index, over ? "! " : "… "); });
    list->AnimateToIndex(10, 0.5f, 0.1f, 0);
    world.Run(0.35);
    EXPECT_GT(Position(), 1050);
    EXPECT_LT(Position(), 1450);
    world.Run(0.5);
    EXPECT_EQ(Position(), 1000);
    EXPECT_EQ(told, "10… 10! ");
}

TEST_F(SmartScrollerTest, ARowClimbsWhileTheOthersMakeRoom) {
    list->Setup(prefab, 20, 3, 0);
    int over = 0;
    list->OnMoveItem.Add([&](int, int, float, float, bool finished) { over += finished; });
    SScrollItem *mover = list->GetItemAt(8), *passed = list->GetItemAt(5);
    list->MoveItem(8, 4, 0.1f, 0);
    world.Run(0.6);
    EXPECT_EQ(over, 1);
    EXPECT_NEAR(RectTransform::Of(mover->Owner())->AnchoredPosition().y, -400, 0.01f);
    EXPECT_NEAR(RectTransform::Of(passed->Owner())->AnchoredPosition().y, -600, 0.01f);
    list->RequestUpdate(-1);
    EXPECT_NEAR(RectTransform::Of(list->GetItemAt(5)->Owner())->AnchoredPosition().y, -500, 0.01f);
}

TEST_F(SmartScrollerTest, ThePinnedRowShowsWhereTheListHidesIt) {
    using State = SScrollerItemFocus::State;
    canvas->Owner().SetActive(false);
    auto* strip = AddList<SScrollerItemFocus>("strip", 100);
    strip->mainScroller = list;
    canvas->Owner().SetActive(true);
    list->Setup(prefab, 100, 0, 0);
    strip->FocusOn(20, 1, 0.5f);
    struct {
        int first;
        State state;
    } cases[] = {{0, State::Bottom}, {18, State::Disabled}, {40, State::Top}, {19, State::Disabled}};
    for (auto [first, state] : cases) {
        list->SetCurrentIndex(first, 0);
        world.Run(0.1);
        EXPECT_EQ(strip->CurrentState(), state) << first;
        EXPECT_EQ(strip->content->Owner().IsActive(), state != State::Disabled);
    }
    list->Setup(prefab, 4, 0, 0);
    EXPECT_EQ(strip->CurrentState(), State::Disabled);
}

}  // namespace
