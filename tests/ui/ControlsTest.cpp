#include <cmath>

#include "engine/draw/Camera.h"
#include "engine/physics/BoxCollider.h"
#include "engine/scene/Time.h"
#include "engine/scene/Type.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/controls/InputField.h"
#include "tests/engine/UiTest.h"
#include "ui/text/RtlTextEx.h"
#include "ui/UIRoot.h"
#include "ui/widgets/AverageBuffer.h"
#include "ui/widgets/ButtonStateSwapper.h"
#include "ui/widgets/FloatingArea.h"
#include "ui/widgets/NumberInputFieldButtonModifier.h"
#include "ui/widgets/OnTapEvent.h"
#include "ui/widgets/UIDropDown.h"
#include "ui/widgets/UIDropDownItem.h"

namespace {

using namespace engine;

std::string heard;
class ControlsListener : public Component {
public:
    void OnTap() { heard += Owner().Name() + " "; }
    void Selected() { heard += "selected "; }
    void Chosen(int index) { heard += Str(index, " "); }
    void Opened(bool open) { heard += open ? "open " : "closed "; }
};
DESCRIBE(ControlsListener) {
    METHODS(OnTap, Selected, Chosen, Opened);
}

class ControlsTest : public UiTest {
protected:
    ControlsTest() { heard.clear(); }
    static std::string Heard() { return std::exchange(heard, {}); }
};

TEST(AverageBuffer, WeighsTheLastSamples) {
    AverageBuffer buffer;
    EXPECT_EQ(buffer.GetAverage(), 0);
    EXPECT_EQ(buffer.GetAverage(2), 2);
    buffer.Init(3, false);
    for (float value : {1.0f, 2.0f, 3.0f, 4.0f}) buffer.Add(value, 1);
    EXPECT_EQ(buffer.GetAverage(), 3);
    buffer.Init(5, true);
    for (float value : {10.0f, 0.0f, 12.0f}) buffer.Add(value, value == 0 ? 0.0f : 1.0f);
    EXPECT_EQ(buffer.GetAverage(), 11);
    buffer.Add(-5, 0);
    EXPECT_EQ(buffer.GetLastData(), -5);
    EXPECT_TRUE(std::isnan(buffer.GetAverage()));
}

TEST_F(ControlsTest, ATabShowsOneOfItsLooks) {
    SceneObject& tab = Add("tab", {0, 0, 200, 80})->Owner();
    tab.SetActive(false);
    auto* swapper = tab.AddComponent<ButtonStateSwapper>();
    swapper->normalGameObject = World::Create("normal", &tab);
    swapper->selectedGameObject = World::Create("selected", &tab);
    tab.AddComponent<ControlsListener>();
    swapper->onSelectedSignal.AddTarget(tab, "Selected");
    tab.SetActive(true);
    world.Run(0);
    auto shown = [&] {
        return Str(int{swapper->normalGameObject->IsActive()}, int{swapper->selectedGameObject->IsActive()});
    };
    EXPECT_EQ(shown(), "10");
    Press({100, 40});
    EXPECT_EQ(shown(), "10");  // there is no look for a pressed tab
    swapper->SetSelected(true);
    swapper->SetSelected(true);
    EXPECT_EQ(shown(), "01");
    EXPECT_EQ(Heard(), "selected ");
    Release({100, 40});
    swapper->SetSelected(false);
    tab.Get<Button>()->interactable = false;
    world.Run(0);
    EXPECT_EQ(shown(), "00");
}

TEST_F(ControlsTest, ADropDownHasOneChosenEntry) {
    SceneObject& box = Add("box", {100, 500, 300, 60})->Owner();
    box.SetActive(false);
    auto* list = box.AddComponent<UIDropDown>();
    list->content = World::Create("content", &box);
    list->content->AddComponent<RectTransform>();
    list->bg = World::Create("bg", list->content)->AddComponent<RectTransform>();
    list->tfLabel = World::Create("label", &box)->AddComponent<RtlTextEx>();
    SceneObject* entry = World::Create("entry");
    entry->AddComponent<RectTransform>()->SetSizeDelta({200, 40});
    entry->AddComponent<UIDropDownItem>()->tfLabel = World::Create("text", entry)->AddComponent<RtlTextEx>();
    entry->SetActive(false);
    list->itemPrefab = entry;
    box.AddComponent<ControlsListener>();
    list->onActualItemIdxChanged.AddTarget(box, "Chosen");
    list->onDropDownOpened.AddTarget(box, "Opened");
    box.SetActive(true);

    for (const char* text : {"one", "two", "two"}) list->AddItem(text, text);
    EXPECT_EQ(list->GetItem(2)->Owner().LocalPosition().y, -120);
    EXPECT_EQ(list->bg->Height(), 120);
    EXPECT_EQ(list->GetItemIdxByText("two"), 1);
    EXPECT_EQ(list->GetItemIdxByText("three"), -1);
    list->GetItem(1)->Signal_OnItemClick();
    EXPECT_EQ(Heard(), "");  // it is closed
    list->Signal_OnDropDownClick();
    list->GetItem(1)->Signal_OnItemClick();
    list->Close();
    EXPECT_EQ(Heard(), "open 1 closed ");
    EXPECT_EQ(list->tfLabel->GetText(), "two");
    EXPECT_EQ(list->bg->Width(), 300);
    list->SetValue(7);
    EXPECT_EQ(list->tfLabel->GetText(), "");
    list->ClearItems();
    list->AddItem("new", "");
    EXPECT_EQ(list->GetItem(0)->Owner().Name(), "dropDownItem0");
}

TEST_F(ControlsTest, PlusAndMinusKeepToTheBounds) {
    auto* field = Add("field", {0, 0, 100, 40})->Owner().AddComponent<InputField>();
    auto* buttons = field->Owner().AddComponent<NumberInputFieldButtonModifier>();
    buttons->refInputField = field;
    buttons->maxValue = 2;
    std::string seen;
    for (const char* start : {"1", "2", "two", "-3"}) {
        field->SetText(start);
        buttons->Signal_OnIncrementNumber();
        seen += field->GetText() + " ";
        buttons->Signal_OnDecrementNumber();
        seen += field->GetText() + "; ";
    }
    EXPECT_EQ(seen, "2 1; 2 1; two two; -2 -2; ");
}

TEST_F(ControlsTest, ATapMeetsTheThingInFront) {
    auto* root = World::Create("root")->AddComponent<UIRoot>();
    root->UI3DCamera = World::Create("eye")->AddComponent<Camera>();
    for (const char* name : {"near", "far"}) {
        SceneObject* thing = World::Create(name);
        thing->SetPosition({0, 0, *name == 'n' ? 5.0f : 10.0f});
        thing->AddComponent<BoxCollider>();
        thing->AddComponent<ControlsListener>();
        thing->AddComponent<OnTapEvent>();
    }
    Tap({320, 480});
    EXPECT_EQ(Heard(), "near ");
    Tap({10, 480});
    Time::SetScale(0);
    Tap({320, 480});
    EXPECT_EQ(Heard(), "");
}

// A bubble of 100 units on the screen.
TEST_F(ControlsTest, ABubbleSticksFliesOrStays) {
    SceneObject& object = Add("bubble", {0, 0, 10, 10})->Owner();
    object.SetActive(false);
    auto* bubble = object.AddComponent<FloatingArea>();
    bubble->desiredSquareSize = 100;
    bubble->startPositionAnchor = FloatingArea::StartAnchor::MiddleRight;
    bubble->sideOffset = 10;
    object.SetActive(true);
    world.Run(0);
    const Vector2 start{540, 430};
    EXPECT_EQ(bubble->GetCurrentPosition(), start);
    auto drag = [&](Vector2 by, int frames) {
        Vector2 from = bubble->GetCurrentPosition() + Vector2{50, 50};
        Press(from);
        for (int i = 1; i <= frames; ++i) MoveTo(from + by * (static_cast<float>(i) / static_cast<float>(frames)));
        Release(from + by);
        world.Run(1);
        return bubble->GetCurrentPosition();
    };
    bubble->SetStickToSide();
    EXPECT_EQ(drag({}, 1), start);  // a tap
    bubble->SetPositon({0.1f, 0.1f});
    EXPECT_EQ(drag({}, 1), Vector2(0.1f, 0.1f)) << "wherever it is";
    bubble->SetPositon(start);
    EXPECT_EQ(drag({-400, 100}, 30), Vector2(-10, 530));
    bubble->SetNoStick();
    EXPECT_EQ(drag({210, 0}, 30), Vector2(200, 530));
    EXPECT_EQ(drag({900, 0}, 30), Vector2(550, 530));
    bubble->SetStickToPosition({100, 100}, 0.3f, true);
    EXPECT_EQ(drag({-100, 0}, 30), Vector2(100, 100));
    bubble->changeToStickToSideWhenMovedOverThreshold = true;
    EXPECT_EQ(drag({-50, 0}, 30), Vector2(100, 100));
    EXPECT_EQ(drag({0, 700}, 30), Vector2(100, 870));
    bubble->enableThrowAway = bubble->disableGameObjectAfterThrowAway = true;
    drag({0, -400}, 4);
    EXPECT_FALSE(object.IsActive());

    object.SetActive(true);
    bubble->ResetArea(true);
    Press({590, 480});
    bubble->IgnoreTouch();
    MoveTo({300, 480});
    EXPECT_EQ(bubble->GetCurrentPosition(), start);
}

}  // namespace
