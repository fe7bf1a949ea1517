#include <gtest/gtest.h>

#include "engine/draw/Screen.h"
#include "engine/scene/Content.h"
#include "engine/scene/Type.h"
#include "engine/scene/World.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/layout/AspectRatioFitter.h"
#include "engine/ui/layout/ContentSizeFitter.h"
#include "engine/ui/layout/GridLayout.h"
#include "engine/ui/layout/LayoutElement.h"
#include "engine/ui/layout/StackLayout.h"

namespace engine {

void PrintTo(const Rect& r, std::ostream* out) {
    *out << r.x << " " << r.y << " " << r.width << " " << r.height;
}
void PrintTo(const Vector2& v, std::ostream* out) {
    *out << v.x << " " << v.y;
}

class UiLayout : public testing::Test {
protected:
    UiLayout() { Screen::SetSize(640, 960); }
    ~UiLayout() override { Screen::SetSize(540, 960); }

    RectTransform* Add(SceneObject* parent, Vector2 size = {100, 100}) {
        RectTransform* rect = World::Create("part", parent)->AddComponent<RectTransform>();
        rect->SetSizeDelta(size);
        return rect;
    }
    // From the lower left corner of its parent.
    static Rect InParent(const RectTransform& rect) {
        Rect own = rect.LocalRect(), parent = rect.ParentRect()->LocalRect();
        Vector3 place = rect.Owner().LocalPosition();
        return {Round(place.x + own.x - parent.x), Round(place.y + own.y - parent.y), own.width, own.height};
    }
    std::vector<Rect> Children(const SceneObject& group) {
        std::vector<Rect> places;
        for (const SceneObject* child : group.Children()) places.push_back(InParent(*RectTransform::Of(*child)));
        return places;
    }

    TestWorld world;
};

TEST_F(UiLayout, ContentPlacesRectangles) {
    std::string before = Content::Folder();
    Content::SetFolder("tests/engine/content");
    ASSERT_TRUE(World::LoadSceneNow("ui-places"));
    struct Case {
        const char* name;
        Rect place;
    };
    for (const Case& c : {Case{"Fixed", {180, 430, 300, 60}},
                          {"Top", {120, 860, 400, 80}},
                          {"Corner", {530, 30, 100, 50}},
                          {"Bar", {0, 0, 640, 120}},
                          {"Side", {20, 100, 200, 820}},
                          {"All", {5, 5, 630, 950}},
                          {"Shares", {160, 480, 300, 480}}})
        EXPECT_EQ(InParent(*RectTransform::Of(*World::Find(c.name))), c.place) << c.name;
    EXPECT_TRUE(Content::TakeProblems().empty());
    Content::SetFolder(before);
}

TEST_F(UiLayout, CanvasUnitsFollowTheScreenAndTheWorldStaysTenHigh) {
    auto* canvas = World::Create("canvas")->AddComponent<Canvas>();
    struct Case {
        int width, height;
        Vector2 units;
        float factor;
    };
    for (const Case& c : {Case{540, 960, {640, 1137.7778f}, 0.84375f}, {768, 1024, {720, 960}, 1.0666667f}}) {
        Screen::SetSize(c.width, c.height);
        world.Run(0);
        EXPECT_EQ(RectTransform::Of(canvas->Owner())->Size(), c.units);
        EXPECT_FLOAT_EQ(canvas->ScaleFactor(), c.factor);
        auto corners = RectTransform::Of(canvas->Owner())->WorldCorners();
        EXPECT_LT(corners[0].Length(), 1e-4f);
        EXPECT_NEAR(corners[1].y, 10, 1e-4f);
    }
}

TEST_F(UiLayout, AnchoredAndLocalPositionAreTwoViewsOfOnePlace) {
    RectTransform* parent = Add(nullptr, {200, 100});
    RectTransform* child = Add(&parent->Owner(), {20, 20});
    child->SetAnchors({1, 1}, {1, 1});
    child->SetAnchoredPosition({-30, -10});
    EXPECT_EQ(child->Owner().LocalPosition(), Vector3(70, 40));
    child->Owner().SetLocalPosition({0, 0, 5});
    EXPECT_EQ(child->AnchoredPosition(), Vector2(-100, -50));
    parent->SetWidth(300);
    EXPECT_EQ(child->Owner().LocalPosition(), Vector3(50, 0, 5));
    child->SetOffsetMin({-50, -50});
    child->SetOffsetMax({-10, -20});
    EXPECT_EQ(child->SizeDelta(), Vector2(40, 30));
    EXPECT_EQ(child->AnchoredPosition(), Vector2(-30, -35));

    // With a new parent, it keeps its position in the world, or else that relative to the anchors.
    RectTransform* other = Add(nullptr, {1000, 1000});
    Vector3 place = child->Owner().Position();
    child->Owner().SetParent(&other->Owner());
    EXPECT_TRUE(AlmostSame(child->Owner().Position(), place));
    child->SetAnchoredPosition({-30, -35});
    child->Owner().SetParent(&parent->Owner(), false);
    EXPECT_EQ(child->AnchoredPosition(), Vector2(-30, -35));
    EXPECT_EQ(child->Owner().LocalPosition(), Vector3(120, 15, 5));
}

TEST_F(UiLayout, ReadingAPlaceFinishesTheLayoutThatIsDue) {
    RectTransform* list = Add(nullptr, {100, 0});
    auto* column = list->Owner().AddComponent<VerticalLayout>();
    column->SetSpacing(10);
    list->Owner().AddComponent<ContentSizeFitter>()->SetHeight(FitSize::Preferred);
    RectTransform *first = Add(&list->Owner(), {50, 40}), *second = Add(&list->Owner(), {50, 60});
    EXPECT_EQ(list->Height(), 110);
    EXPECT_EQ(second->AnchoredPosition().y, -80);
    first->Owner().SetActive(false);
    EXPECT_EQ(second->AnchoredPosition().y, -30);
    first->Owner().SetActive(true);
    first->Owner().SetAsLastSibling();
    EXPECT_EQ(second->AnchoredPosition().y, -30);
    second->SetHeight(100);
    EXPECT_EQ(first->AnchoredPosition().y, -130);
    first->Owner().DestroyNow();
    EXPECT_EQ(list->Height(), 100);
}

TEST_F(UiLayout, GroupsFollowChildrenThatFitThemselves) {
    RectTransform* list = Add(nullptr, {100, 0});
    list->Owner().AddComponent<VerticalLayout>();
    list->Owner().AddComponent<ContentSizeFitter>()->SetHeight(FitSize::Preferred);
    RectTransform* card = Add(&list->Owner());
    card->Owner().AddComponent<VerticalLayout>();
    card->Owner().AddComponent<ContentSizeFitter>()->SetHeight(FitSize::Preferred);
    Add(&card->Owner(), {50, 70});
    RectTransform* last = Add(&list->Owner(), {50, 30});
    EXPECT_EQ(list->Height(), 100);
    Add(&card->Owner(), {50, 20});
    EXPECT_EQ(last->AnchoredPosition().y, -105);
    EXPECT_EQ(list->Height(), 120);
}

TEST_F(UiLayout, RowsShareTheirRoom) {
    RectTransform* row = Add(nullptr, {400, 100});
    auto* layout = row->Owner().AddComponent<HorizontalLayout>();
    layout->SetSpacing(20);
    layout->SetPadding({10, 10, 10, 10});
    layout->SetAlign({{0.5f, 0.5f}});
    auto add = [&](float least, float preferred, float share) {
        auto* element = Add(&row->Owner(), {60, 40})->Owner().AddComponent<LayoutElement>();
        element->SetLeastSize({least, -1});
        element->SetPreferredSize({preferred, -1});
        element->SetShare({share, -1});
    };
    add(40, 100, -1);
    add(20, 60, 3);
    struct Case {
        float width;
        ChildSize size;
        bool rightToLeft;
        std::vector<Rect> places;
    };
    for (const Case& c : {Case{400, ChildSize::Own, false, {{130, 30, 60, 40}, {210, 30, 60, 40}}},
                          {400, ChildSize::Own, true, {{210, 30, 60, 40}, {130, 30, 60, 40}}},
                          {400, ChildSize::Preferred, false, {{10, 30, 100, 40}, {130, 30, 260, 40}}},
                          {400, ChildSize::Fill, false, {{10, 30, 150, 40}, {180, 30, 210, 40}}},
                          {150, ChildSize::Preferred, false, {{10, 30, 70, 40}, {100, 30, 40, 40}}}}) {
        row->SetWidth(c.width);
        layout->SetChildWidth(c.size);
        layout->SetRightToLeft(c.rightToLeft);
        EXPECT_EQ(Children(row->Owner()), c.places) << c.width << NameOf(c.size);
    }
}

TEST_F(UiLayout, GridsBreakIntoRows) {
    RectTransform* grid = Add(nullptr, {250, 300});
    auto* layout = grid->Owner().AddComponent<GridLayout>();
    layout->SetCellSize({100, 50});
    layout->SetSpacing({10, 20});
    for (int i = 0; i < 3; ++i) Add(&grid->Owner());
    EXPECT_EQ(Children(grid->Owner()), (std::vector<Rect>{{0, 250, 100, 50}, {110, 250, 100, 50}, {0, 180, 100, 50}}));
    EXPECT_EQ(Layout::PreferredSize(grid->Owner(), Axis::Vertical), 120);
    layout->SetRightToLeft(true);
    EXPECT_EQ(Children(grid->Owner()),
              (std::vector<Rect>{{150, 250, 100, 50}, {40, 250, 100, 50}, {150, 180, 100, 50}}));
}

TEST_F(UiLayout, ProportionsAreKept) {
    RectTransform* parent = Add(nullptr, {300, 100});
    RectTransform* child = Add(&parent->Owner());
    auto* fitter = child->Owner().AddComponent<AspectRatioFitter>();
    fitter->SetRatio(2);
    EXPECT_EQ(child->Size(), Vector2(200, 100));
    fitter->SetMode(AspectMode::EnvelopeParent);
    EXPECT_EQ(child->Size(), Vector2(300, 150));
    parent->SetWidth(400);
    EXPECT_EQ(child->Size(), Vector2(400, 200));
}

class SizeProbe : public Component, public SizeListener {
public:
    int calls = 0;
    void OnSizeChanged() override { ++calls; }
};

TEST_F(UiLayout, ComponentsHearOfAnotherSizeOnceAFrame) {
    RectTransform* parent = Add(nullptr);
    RectTransform* child = Add(&parent->Owner());
    child->SetAnchors({0, 0}, {1, 1});
    auto* probe = child->Owner().AddComponent<SizeProbe>();
    world.Run(0);
    EXPECT_EQ(probe->calls, 1);
    parent->SetWidth(500);
    parent->SetWidth(600);
    world.Run(0.1);
    EXPECT_EQ(probe->calls, 2);
    parent->SetAnchoredPosition({50, 50});
    world.Run(0.1);
    EXPECT_EQ(probe->calls, 2);
}

}  // namespace engine
