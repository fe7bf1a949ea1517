#include <fstream>

#include "engine/base/Log.h"
#include "engine/program/Driver.h"
#include "engine/scene/Type.h"
#include "engine/storage/Files.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/EventSystem.h"
#include "engine/ui/EventTrigger.h"
#include "engine/ui/Mask.h"
#include "tests/engine/UiTest.h"

namespace engine {

static std::string story;
static void Say(const Component& who, const char* what) {
    story += Str(story.empty() ? "" : ", ", who.Owner().Name(), " ", what);
}

class PressProbe : public Component, public PressHandler, public ClickHandler {
public:
    void OnPointerDown(PointerEvent&) override { Say(*this, "down"); }
    void OnPointerUp(PointerEvent&) override { Say(*this, "up"); }
    void OnPointerClick(PointerEvent&) override { Say(*this, "click"); }
};
class Shop : public Component {
public:
    void Buy() { Say(*this, "sells"); }
};
DESCRIBE(Shop) {
    METHODS(Buy);
}

class DragProbe : public Component, public DragHandler, public DropHandler {
public:
    void OnBeginDrag(PointerEvent&) override { Say(*this, "begins"); }
    void OnDrag(PointerEvent&) override { Say(*this, "drags"); }
    void OnEndDrag(PointerEvent&) override { Say(*this, "ends"); }
    void OnDrop(PointerEvent& event) override { Say(*this, ("gets " + event.dragged->Name()).c_str()); }
};

class HoverProbe : public Component, public HoverHandler {
public:
    void OnPointerEnter(PointerEvent&) override { Say(*this, "enter"); }
    void OnPointerExit(PointerEvent&) override { Say(*this, "exit"); }
};

class ProbeGate : public Component, public TouchGate {
public:
    bool isOpen = true;
    bool TakesTouches() const override { return isOpen; }
};

class UiEvents : public UiTest {
protected:
    UiEvents() { story.clear(); }
    std::string StoryOfTap(Vector2 point) {
        story.clear();
        Tap(point);
        return story;
    }
    static std::string HitsAt(Vector2 point) {
        std::string names;
        for (const UIHit& hit : EventSystem::HitsAt(point)) names += hit.object->Name() + " ";
        return names;
    }
    // A tap on the door opens the room, which fills the screen.
    SceneObject& AddRoomBehindDoor() {
        Button* door = Add("door", {0, 0, 100, 100})->Owner().AddComponent<Button>();
        SceneObject& room = Add("room", {0, 0, 640, 960})->Owner();
        room.AddComponent<PressProbe>();
        room.SetActive(false);
        door->onClick.Add([&room] { room.SetActive(true); });
        return room;
    }
};

TEST_F(UiEvents, ACardInTheWorldTakesTouchesThoughItsUnitsAreMillimetres) {
    auto* card = World::Create("card")->AddComponent<Canvas>();
    card->space = CanvasSpace::World;
    card->Owner().SetPosition({3, 5, 0});
    card->Owner().SetLocalScale(Vector3::One() * 0.002f);
    Add("button", {0, 0, 900, 900}, &card->Owner())->Owner().AddComponent<PressProbe>();
    EXPECT_EQ(StoryOfTap({290, 482}), "button down, button up, button click");
}

TEST_F(UiEvents, HitsGoFromFrontToBack) {
    Add("a", {0, 0, 100, 100});
    Add("b", {50, 50, 100, 100});
    SceneObject* c = &Add("c", {10, 10, 20, 20}, World::Find("a"))->Owner();
    EXPECT_EQ(HitsAt({60, 60}), "b a ");
    EXPECT_EQ(HitsAt({15, 15}), "c a ");
    EXPECT_EQ(HitsAt({200, 200}), "");
    c->Parent()->SetAsLastSibling();
    EXPECT_EQ(HitsAt({60, 60}), "a b ");

    auto* front = World::Create("front")->AddComponent<Canvas>();
    front->sortingOrder = 1;
    Add("f", {0, 0, 640, 960}, &front->Owner());
    EXPECT_EQ(HitsAt({60, 60}), "f a b ");
    auto* lifted = World::Find("b")->AddComponent<Canvas>();
    lifted->sortingOrder = 2;
    lifted->overrideSorting = true;
    EXPECT_EQ(HitsAt({60, 60}), "b f a ");
}

TEST_F(UiEvents, EveryHandlerOfTheNearestObjectGetsTheTouch) {
    SceneObject& button = Add("button", {0, 0, 100, 100})->Owner();
    button.AddComponent<PressProbe>();
    button.AddComponent<PressProbe>();
    Add("label", {20, 20, 20, 20}, &button);
    EXPECT_EQ(StoryOfTap({30, 30}), "button down, button down, button up, button up, button click, button click");
    Press({30, 30});
    story.clear();
    Release({300, 300});
    EXPECT_EQ(story, "button up, button up");  // let go elsewhere
}

TEST_F(UiEvents, AMouseIsOverAThingOnceWhetherItsButtonIsDownOrNot) {
    Add("left", {0, 0, 100, 100})->Owner().AddComponent<HoverProbe>();
    Add("right", {200, 0, 100, 100})->Owner().AddComponent<HoverProbe>();
    Input::MovePointer({50, 50});
    world.Run(0);
    Press({50, 50});
    MoveTo({250, 50});
    Release({250, 50});
    EXPECT_EQ(story, "left enter, left exit, right enter, right exit");
}

TEST_F(UiEvents, ADragTakesTheTouchAwayFromWhatWasPressed) {
    SceneObject& list = Add("list", {0, 0, 300, 300})->Owner();
    list.AddComponent<DragProbe>();
    SceneObject& row = Add("row", {0, 0, 300, 50}, &list)->Owner();
    row.AddComponent<PressProbe>();
    row.AddComponent<EventTrigger>()->entries.push_back({PointerEventKind::Click, [](PointerEvent&) {}});
    Add("basket", {400, 0, 100, 100})->Owner().AddComponent<DragProbe>();
    Press({20, 20});
    MoveTo({20, 22});
    EXPECT_EQ(story, "row down");  // still a tap
    MoveTo({100, 22});
    world.Run(0);
    Release({420, 22});
    EXPECT_EQ(story, "row down, row up, list begins, list drags, basket gets list, list ends");
}

TEST_F(UiEvents, NothingTakesTouchesWhileItMustNot) {
    SceneObject& panel = Add("panel", {0, 0, 300, 300})->Owner();
    SceneObject& object = Add("button", {0, 0, 100, 100}, &panel)->Owner();
    auto* button = object.AddComponent<Button>();
    button->onClick.Add([] { story += "clicked"; });
    auto* group = panel.AddComponent<CanvasGroup>();
    auto* mask = panel.AddComponent<Mask>();
    auto* gate = panel.AddComponent<ProbeGate>();
    auto shrink = [&](bool on) { RectTransform::Of(panel)->SetSizeDelta(on ? Vector2{20, 20} : Vector2{300, 300}); };
    UIImage* cover = Add("cover", {0, 0, 640, 960});
    cover->Owner().SetActive(false);
    struct Case {
        const char* what;
        std::function<void(bool)> forbid;
        const char* front;
    };
    for (const Case& c : {Case{"hidden", [&](bool on) { panel.SetActive(!on); }, ""},
                          {"not interactable", [&](bool on) { button->interactable = !on; }, "button"},
                          {"in a group that isn't", [&](bool on) { group->interactable = !on; }, "button"},
                          {"in a group that lets touches through", [&](bool on) { group->blocksRays = !on; }, ""},
                          {"behind a closed gate", [&](bool on) { gate->isOpen = !on; }, "button"},
                          {"masked away", shrink, ""},
                          {"covered", [&](bool on) { cover->Owner().SetActive(on); }, "cover"}}) {
        c.forbid(true);
        EXPECT_EQ(StoryOfTap({50, 50}), "") << c.what;
        auto hits = EventSystem::HitsAt({50, 50});
        EXPECT_EQ(hits.empty() ? "" : hits[0].object->Name(), c.front) << c.what;
        c.forbid(false);
        world.Run(1);  // something that has just appeared takes no taps
        EXPECT_EQ(StoryOfTap({50, 50}), "clicked") << c.what;
    }
    shrink(true);
    mask->SetEnabled(false);
    cover->Owner().SetActive(true);
    cover->touchable = false;
    EXPECT_EQ(StoryOfTap({50, 50}), "clicked");
    Press({50, 50});
    story.clear();
    panel.SetActive(false);  // under the finger
    Release({50, 50});
    EXPECT_EQ(story, "");
}

TEST_F(UiEvents, AClickEventCanBeTakenAwayAndReplaced) {
    auto* button = Add("button", {0, 0, 100, 100})->Owner().AddComponent<Button>();
    button->onClick.Add([] { story += "old"; });
    Event<> old = std::exchange(button->onClick, {});
    int own = button->onClick.Add([&] {
        story += "new ";
        old.Invoke();
    });
    EXPECT_EQ(StoryOfTap({50, 50}), "new old");
    button->onClick.Remove(own);
    EXPECT_EQ(StoryOfTap({50, 50}), "");
}

TEST_F(UiEvents, AHastyTapDoesNotPressWhatTheOneBeforeHasOpened) {
    Add("window", {200, 0, 200, 100})->Owner().AddComponent<PressProbe>();
    SceneObject& room = AddRoomBehindDoor();
    EXPECT_EQ(StoryOfTap({50, 50}), "");
    EXPECT_EQ(StoryOfTap({52, 50}), "");
    EXPECT_EQ(StoryOfTap({300, 50}), "");  // the tap was meant for the window
    world.Run(0.3f);
    EXPECT_EQ(StoryOfTap({300, 50}), "room down, room up, room click");
    EXPECT_EQ(StoryOfTap({600, 50}), "room down, room up, room click");
    room.SetActive(false);
    EXPECT_EQ(StoryOfTap({300, 50}), "window down, window up, window click");
    world.Run(1);
    Tap({50, 500});  // a tap on the scene behind, which handles it itself
    room.SetActive(true);
    EXPECT_EQ(StoryOfTap({50, 500}), "");
    room.SetActive(false);
    Tap({50, 50});
    world.Run(0.35f);
    EXPECT_EQ(StoryOfTap({50, 50}), "");  // the second tap of a slow double click
    world.Run(0.1f);
    EXPECT_EQ(StoryOfTap({50, 50}), "room down, room up, room click");
}

TEST_F(UiEvents, ADoubleClickIsOneAlsoInLongFrames) {
    SceneObject& room = AddRoomBehindDoor();
    for (double pressed : {5.0, 5.3}) {
        Input::Press(0, {50, 50}, pressed);
        Input::Release(0, {50, 50}, pressed + 0.05);
        world.Run(0.63, 0.21);
    }
    EXPECT_TRUE(room.IsActive());
    EXPECT_EQ(story, "");
}

TEST_F(UiEvents, AMouseWhoseClockStandsStillClicksOn) {
    AddRoomBehindDoor();
    for (int click = 0; click < 2; ++click) {
        Input::Press(0, {50, 50}, 0);
        Input::Release(0, {50, 50}, 0);
        world.Run(1);
    }
    EXPECT_EQ(story, "room down, room up, room click");
}

TEST_F(UiEvents, ADoubleTapSwitchesOnce) {
    Button* button = Add("switch", {0, 0, 100, 100})->Owner().AddComponent<Button>();
    button->onClick.Add([] { story += "switched"; });
    button->isSwitch = true;
    EXPECT_EQ(StoryOfTap({50, 50}), "switched");
    EXPECT_EQ(StoryOfTap({50, 50}), "");
    world.Run(0.3f);
    EXPECT_EQ(StoryOfTap({50, 50}), "switched");  // 0.3 s are enough for the same button
}

TEST_F(UiEvents, AClonesButtonCallsTheClone) {
    SceneObject& object = Add("shop", {0, 0, 100, 100})->Owner();
    object.AddComponent<Shop>();
    auto* button = object.AddComponent<Button>();
    button->onClick.SetCalls({{&object, "Buy"}});
    button->onClick.Add([] { story += " with a listener of its own"; });
    SceneObject* clone = World::Clone(object, object.Parent());
    clone->SetName("clone");
    EXPECT_EQ(StoryOfTap({50, 50}), "clone sells");
    clone->SetActive(false);
    world.Run(1);  // or it would be the second of a double tap
    EXPECT_EQ(StoryOfTap({50, 50}), "shop sells with a listener of its own");
}

TEST_F(UiEvents, HandlersOfOnePressShareItsNumber) {
    auto* button = Add("button", {0, 0, 100, 100})->Owner().AddComponent<Button>();
    std::vector<int> numbers;
    button->onClick.Add([&] { numbers.push_back(EventSystem::CurrentEvent()); });
    button->onClick.Add([&] { numbers.push_back(EventSystem::CurrentEvent()); });
    Tap({50, 50});
    Tap({50, 50});
    ASSERT_EQ(numbers.size(), 4u);
    EXPECT_EQ(numbers[0], numbers[1]);
    EXPECT_NE(numbers[1], numbers[2]);
    EXPECT_EQ(EventSystem::CurrentEvent(), 0);
}

TEST_F(UiEvents, TheDriverTapsWhatIsInFront) {
    auto* button = Add("button", {0, 0, 100, 100})->Owner().AddComponent<Button>();
    button->onClick.Add([] { story += "clicked"; });
    Add("label", {20, 20, 60, 60}, &button->Owner());
    UIImage* cover = Add("cover", {0, 0, 640, 960});
    std::string steps = Files::DataPath("tap.drive");
    std::ofstream(steps) << "tap label";
    const DriverHost host{[this](double seconds) { world.Run(seconds); }};
    LogCapture log;
    EXPECT_FALSE(Driver::Play(steps, host));
    EXPECT_TRUE(log.Has("canvas/button/label is covered by canvas/cover", LogLevel::Error));
    cover->OwnRect().SetSizeDelta({60, 60});  // only a corner of it now
    EXPECT_TRUE(Driver::Play(steps, host));
    EXPECT_EQ(story, "clicked");
}

}  // namespace engine
