#include <algorithm>

#include "app/LocalizationManager.h"
#include "economy/balls/BallObj.h"
#include "engine/scene/Type.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/layout/GridLayout.h"
#include "tests/engine/UiTest.h"
#include "ui/scrollers/ContentScrollerUI.h"
#include "ui/scrollers/ViewPager.h"
#include "ui/scrollers/ViewPagerPage.h"
#include "ui/shell/UINavBar.h"

namespace {

using namespace engine;

std::string heard;
class Page : public ViewPagerPage {
public:
    void OnCreate(const Rect&) override {}
    void OnShowPage(int index, const std::any& data) override {
        heard += Str(index, std::any_cast<std::string>(data), " ");
    }
};
DESCRIBE_AS("TestPage", Page, ViewPagerPage) {}

class ViewPagerTest : public UiTest {
protected:
    ViewPagerTest() {
        pager = Add("pager", {0, 300, 640, 400})->Owner().AddComponent<ViewPager>();
        pager->Container = RectTransform::Of(pager->Owner());
        pager->PagePrefab = Add("page", {0, 0, 640, 400})->Owner().AddComponent<Page>();
        pager->PagePrefab->Owner().SetActive(false);
        SceneObject* dot = World::Create("dot", &canvas->Owner());
        dot->AddComponent<RectTransform>();
        for (const char* look : {"filled", "empty"}) World::Create(look, dot);
        pager->navBar = Add("dots", {0, 200, 640, 30})->Owner().AddComponent<UINavBar>();
        pager->navBar->dotItemPrefab = dot;
        pager->navBar->dotsContainer = pager->navBar->Owner().AddComponent<GridLayout>();
        pager->OnDragRejected.Add([](ViewPager*) { heard += "rejected "; });
        pager->Setup({std::string("a"), std::string("b"), std::string("c")}, 0);
        heard.clear();
    }
    void Drag(float pages, int frames) {
        Press({320, 500});
        for (int i = 1; i <= frames; ++i)
            MoveTo({320 - 640 * pages * static_cast<float>(i) / static_cast<float>(frames), 500});
        Release({320 - 640 * pages, 500});
    }
    int Dot() {
        const auto& dots = pager->navBar->InstantiatedDots();
        for (size_t i = 0; i < dots.size(); ++i)
            if (dots[i].filledDot->IsActive()) return static_cast<int>(i);
        return -1;
    }
    static std::string Heard() { return std::exchange(heard, {}); }
    ViewPager* pager;
};

TEST_F(ViewPagerTest, GoesWhereItWasDraggedOrThrown) {
    struct {
        float pages;
        int frames, page;
        const char* shown;
    } cases[] = {{0.4f, 60, 0, "1b "}, {0.6f, 60, 1, "1b "},  {0.15f, 2, 2, "2c "},
                 {0.6f, 60, 0, "0a "}, {-0.6f, 60, 2, "2c "}, {-0.15f, 2, 1, "1b "}};
    for (auto [pages, frames, now, shown] : cases) {
        Drag(pages, frames);
        world.Run(1);
        EXPECT_EQ(pager->MainPageIdx(), now) << pages;
        EXPECT_EQ(Dot(), now);
        EXPECT_EQ(Heard(), shown);
        EXPECT_EQ(pager->MovementStatus(), 0);
    }
}

TEST_F(ViewPagerTest, AFlickTurnsOnePageAtEachFrameRate) {
    for (double hesitates : {0.0, 0.136})
        for (int framesPerSecond : {60, 30, 20, 15}) {
            const int before = pager->MainPageIdx();
            Flick({420, 500}, {-200, 0}, hesitates, framesPerSecond);
            EXPECT_EQ(pager->MainPageIdx(), (before + 1) % 3) << framesPerSecond;
        }
}

// Even if the finger moves and lifts within one long frame.
TEST_F(ViewPagerTest, ThePagesMayBeDestroyedAsADragEnds) {
    pager->OnDragEnded.Add([](ViewPager* ended) { ended->Destroy(); });
    Flick({420, 500}, {-200, 0}, 0.136, 15);
    EXPECT_EQ(pager->MainPageIdx(), 0);
}

TEST_F(ViewPagerTest, ThePageStaysUnderTheFinger) {
    Press({320, 500});
    MoveTo({300, 500});
    MoveTo({100, 500});
    EXPECT_NEAR(pager->MovementStatus(), 200 / 640.0f, 0.001f);  // from where it began to follow
    EXPECT_EQ(Dot(), 0);
    MoveTo({-100, 500});
    EXPECT_EQ(Dot(), 1);
    MoveTo({100, 500});
    EXPECT_EQ(Dot(), 1) << "until the pages rest";
    MoveTo({300, 500});
    Release({300, 500});
    world.Run(1);
    Heard();
    Press({320, 500});
    MoveTo({324, 506});
    MoveTo({500, 506});
    EXPECT_EQ(Heard(), "rejected ");
    EXPECT_EQ(pager->MovementStatus(), 0);
    Release({500, 506});
}

TEST_F(ViewPagerTest, InPersianTheNextPageLiesOnTheLeft) {
    World::Create("texts")->AddComponent<LocalizationManager>();
    pager->Setup({std::string("a"), std::string("b"), std::string("c")}, 0);
    Drag(-0.6f, 60);
    world.Run(1);
    EXPECT_EQ(pager->MainPageIdx(), 1);
    Drag(0.15f, 2);
    world.Run(1);
    EXPECT_EQ(pager->MainPageIdx(), 0);
}

TEST_F(ViewPagerTest, StaysWhenSomethingLiesOverIt) {
    Add("window", {100, 300, 440, 400});
    Drag(0.6f, 60);
    world.Run(1);
    EXPECT_EQ(pager->MainPageIdx(), 0);
}

// As when the list around it moves on under the finger.
TEST_F(ViewPagerTest, ADragEndsWhenItIsSwitchedOff) {
    int drags = 0;
    pager->OnDragStarted.Add([&](ViewPager*) { ++drags; });
    pager->OnDragEnded.Add([&](ViewPager*) { --drags; });
    Press({320, 500});
    MoveTo({300, 500});
    EXPECT_EQ(drags, 1);
    pager->Owner().SetActive(false);
    EXPECT_EQ(drags, 0);
}

TEST_F(ViewPagerTest, ArrowsQueueOneMoreStep) {
    for (int i = 0; i < 3; ++i) pager->AnimateToNext();
    world.Run(2);
    EXPECT_EQ(pager->MainPageIdx(), 2);
    pager->Setup({std::string("only")}, 5);
    pager->AnimateToNext();
    Drag(0.8f, 10);
    world.Run(1);
    EXPECT_EQ(pager->MainPageIdx(), 0);
    EXPECT_EQ(pager->navBar->InstantiatedDots().size(), 0u);
}

std::map<const SceneObject*, int> cards;
class Card : public Component {
public:
    void Setup(std::shared_ptr<BallObj> ball, bool, bool) { cards[Owner().Parent()] = ball->ID; }
};
DESCRIBE_AS("TestBallCard", Card) {
    METHODS(Setup);
}

// A view of 600 units with rows of 200.
TEST_F(UiTest, TheBallGridHasFewRowsAndSpringsBack) {
    cards.clear();
    SceneObject* row = World::Create("row");
    row->SetActive(false);
    row->AddComponent<RectTransform>()->SetSizeDelta({600, 200});
    for (int i = 0; i < 3; ++i) {
        SceneObject* cell = World::Create("cell", row);
        cell->AddComponent<CanvasGroup>();
        World::Create("card", cell)->AddComponent<Card>();
    }
    auto* grid = Add("grid", {20, 180, 600, 600})->Owner().AddComponent<ContentScrollerUI>();
    grid->prefab = row;
    ContentScrollerUI::Balls balls;
    for (int i = 0; i < 31; ++i) balls.push_back(std::make_shared<BallObj>(BallObj{.ID = i}));
    grid->Setup(balls, nullptr, 0);
    world.Run(0.02);
    grid->Owner().SetActive(false);  // its rows had only begun to come up
    grid->Owner().SetActive(true);
    grid->Setup(balls, balls[16], 0.1f);
    world.Run(0.5);
    EXPECT_EQ(grid->ScrollDelta(), 1000);  // the row of ball 16
    auto seen = [] {
        std::vector<int> ids;
        for (auto [cell, id] : cards)
            if (cell->Get<CanvasGroup>()->Alpha() == 1) ids.push_back(id);
        std::sort(ids.begin(), ids.end());
        return ids;
    };
    EXPECT_EQ(seen(), (std::vector{15, 16, 17, 18, 19, 20, 21, 22, 23, 24, 25, 26}));

    grid->DisableAllChildren();
    cards.clear();
    grid->Setup(balls, balls[16], 0.1f);
    for (int frame = 0; frame < 30 && cards.empty(); ++frame) world.Run(0);
    ASSERT_FALSE(cards.empty());
    EXPECT_EQ(cards.begin()->second / 3, 5) << "the first row in view comes first";
    world.Run(0.5);

    grid->Setup(balls, nullptr, 0);
    Press({320, 500});
    Input::Press(1, {320, 300});
    MoveTo({320, 480});
    EXPECT_EQ(grid->ScrollDelta(), -20);
    EXPECT_TRUE(grid->Get<CanvasGroup>()->interactable);
    MoveTo({320, 200});
    EXPECT_EQ(grid->ScrollDelta(), -140);
    EXPECT_FALSE(grid->Get<CanvasGroup>()->interactable);
    Release({320, 200});
    Input::Release(1, {320, 300});
    world.Run(0.1);
    EXPECT_NEAR(grid->ScrollDelta(), -140 + 0.1f * 600, 25);
    world.Run(0.3);
    EXPECT_EQ(grid->ScrollDelta(), 0);
    EXPECT_TRUE(grid->Get<CanvasGroup>()->interactable);

    int taps = 0;
    auto* button = grid->Owner().AddComponent<Button>();
    button->onClick.Add([&] { ++taps; });
    Press({320, 500});
    MoveTo({320, 499});
    Input::Move(0, {320, 440});  // a long frame sees it move and lift
    Release({320, 440});
    EXPECT_EQ(taps, 0);
    world.Run(1);
    Tap({320, 500});
    EXPECT_EQ(taps, 1);

    auto turnWheel = [&] {
        Input::MovePointer({320, 500});
        Input::TurnWheel(-1000);
        world.Run(0);
        return grid->ScrollDelta();
    };
    UIImage* window = Add("window", {100, 300, 440, 400});
    EXPECT_EQ(turnWheel(), 0);
    window->Owner().SetActive(false);
    EXPECT_EQ(turnWheel(), 11 * 200 - 600) << "the last row is the lowest";

    Press({320, 500});
    MoveTo({320, 400});
    Release({320, 400});
    Press({320, 500});
    EXPECT_NE(button->State(), engine::ControlState::Pressed);
    Release({320, 500});
    EXPECT_EQ(taps, 1) << "it only stops the list, which ran on";
    Tap({320, 500});
    EXPECT_EQ(taps, 2);

    Flick({320, 500}, {0, -60}, 0, 15);
    world.Run(1, 1.0 / 15);
    Input::Press(0, {320, 500});
    world.Run(0, 1.0 / 15);
    Input::Release(0, {320, 500});
    world.Run(0, 1.0 / 15);
    EXPECT_EQ(taps, 3) << "it only creeps";

    balls.resize(4);
    grid->Setup(balls, nullptr, 0);
    world.Run(0.1);
    EXPECT_EQ(seen(), (std::vector{0, 1, 2, 3}));
}

}  // namespace
