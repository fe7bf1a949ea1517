#include "engine/scene/Time.h"
#include "engine/scene/Type.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/controls/InputField.h"
#include "engine/ui/controls/ScrollView.h"
#include "engine/ui/controls/Slider.h"
#include "engine/ui/controls/Toggle.h"
#include "engine/ui/controls/ToggleGroup.h"
#include "engine/ui/layout/ContentSizeFitter.h"
#include "engine/ui/Mask.h"
#include "engine/ui/TextMesh.h"
#include "tests/engine/UiTest.h"

namespace engine {

class UiControls : public UiTest {};

TEST_F(UiControls, AButtonGivesWayAndSpringsBack) {
    UIImage* image = Add("button", {0, 0, 100, 100});
    auto* button = image->Owner().AddComponent<Button>();
    auto show = [&](double seconds) {
        float largest = 0;
        for (double t = 0; t < seconds; t += 1.0 / 60) {
            world.Run(0);
            button->ShowState(true);
            largest = std::max(largest, button->Scale());
        }
        return largest;
    };
    button->ShowState(true);
    Press({50, 50});
    EXPECT_EQ(button->State(), ControlState::Pressed);
    show(0.1);
    EXPECT_NEAR(button->Scale(), button->squash, 0.01f);
    EXPECT_EQ(image->tint, button->colors.pressed);
    Release({50, 50});
    EXPECT_EQ(button->State(), ControlState::Normal);
    float largest = show(0.4);
    EXPECT_GT(largest, 1.001f);
    EXPECT_LT(largest, 1.03f);
    EXPECT_EQ(button->Scale(), 1);
    EXPECT_EQ(image->tint, Color::White());  // nothing is left of the touch
    Input::MovePointer({50, 50});
    world.Run(0);
    EXPECT_EQ(button->State(), ControlState::Over);
    Press({50, 50});
    EXPECT_EQ(button->State(), ControlState::Pressed);  // also by a mouse, which was over it before
    button->interactable = false;
    EXPECT_EQ(button->State(), ControlState::Disabled);
}

TEST_F(UiControls, OfAGroupOnlyOneToggleIsOn) {
    SceneObject& panel = Add("panel", {0, 0, 300, 100})->Owner();
    auto* group = panel.AddComponent<ToggleGroup>();
    Toggle* toggles[3];
    std::string story;
    for (int i = 0; i < 3; ++i) {
        toggles[i] = Add("toggle", {i * 100.0f, 0, 100, 100}, &panel)->Owner().AddComponent<Toggle>();
        toggles[i]->onValueChanged.Add([&story, i](bool on) { story += Str(i, on ? "+" : "-"); });
    }
    Tap({50, 50});
    Tap({150, 50});
    Tap({150, 50});  // stays on
    toggles[2]->SetIsOn(true);
    EXPECT_EQ(story, "0+0-1+1-2+");
    group->allowsNone = true;
    Tap({250, 50});
    EXPECT_EQ(story, "0+0-1+1-2+2-");
}

TEST_F(UiControls, SlidersFollowTheFinger) {
    SceneObject& track = Add("track", {100, 100, 400, 20})->Owner();
    auto* slider = track.AddComponent<Slider>();
    UIImage* handle = Add("handle", {0, 0, 40, 20}, &track);
    handle->OwnRect().SetPivot({0.5f, 0});
    slider->handle = &handle->OwnRect();
    slider->SetMost(10);
    float heard = -1;
    slider->onValueChanged.Add([&](float value) { heard = value; });
    Press({200, 110});
    EXPECT_FLOAT_EQ(slider->Value(), 2.5f);
    MoveTo({202, 110});  // follows at once, however short the movement
    EXPECT_FLOAT_EQ(heard, 2.55f);
    MoveTo({1000, 110});
    Release({1000, 110});
    EXPECT_EQ(slider->Value(), 10);
    Press({490, 110});  // on the handle, beside its middle: it stays
    EXPECT_EQ(slider->Value(), 10);
    MoveTo({290, 110});
    EXPECT_FLOAT_EQ(slider->Value(), 5);
    Release({290, 110});
    slider->wholeNumbers = true;
    slider->direction = SlideDirection::RightToLeft;
    Tap({170, 110});
    EXPECT_EQ(slider->Value(), 8);
    EXPECT_NEAR(handle->OwnRect().AnchorMin().x, 0.2f, 1e-6f);
}

class UiScrolling : public UiTest {
protected:
    UiScrolling() {
        SceneObject& window = Add("window", {100, 100, 200, 300})->Owner();
        view = window.AddComponent<ScrollView>();
        view->horizontal = false;
        content = &Add("content", {0, 0, 200, 1000}, &window)->OwnRect();
        content->SetAnchorSpan({{0, 1}, {0, 1}});
        content->SetAnchoredPosition({});
        view->content = content;
        world.Run(0);
    }
    float At() const { return content->AnchoredPosition().y; }

    ScrollView* view;
    RectTransform* content;
};

TEST_F(UiScrolling, ContentFollowsTheFingerRunsOnAndStops) {
    Time::SetScale(0);  // lists move while the game is paused
    int changes = 0;
    view->onValueChanged.Add([&](Vector2) { ++changes; });
    Press({200, 200});
    for (int i = 1; i <= 10; ++i) MoveTo({200, 200 + i * 10.0f});
    EXPECT_FLOAT_EQ(At(), 80);  // since it was more than a tap
    Release({200, 300});
    EXPECT_NEAR(view->Velocity().y, 500, 100);  // units per second
    EXPECT_EQ(changes, 9);
    world.Run(0.5);
    EXPECT_GT(At(), 200);
    view->StopMovement();
    float at = At();
    world.Run(0.5);
    EXPECT_EQ(At(), at);
}

TEST_F(UiScrolling, APressThatStopsItIsNoClick) {
    int clicks = 0;
    auto* button = content->Owner().AddComponent<Button>();
    button->onClick.Add([&] { ++clicks; });
    Press({200, 200});
    MoveTo({200, 240});
    MoveTo({200, 280});
    Release({200, 280});
    Press({200, 200});
    EXPECT_NE(button->State(), ControlState::Pressed);
    Release({200, 200});
    EXPECT_EQ(clicks, 0);
    Tap({200, 200});
    EXPECT_EQ(clicks, 1);
}

TEST_F(UiScrolling, WhatStandsStillOverItIsClickedWhileItRuns) {
    int clicks = 0;
    Add("pinned", {0, 0, 200, 50}, &view->Owner())->Owner().AddComponent<Button>()->onClick.Add([&] { ++clicks; });
    Press({200, 200});
    MoveTo({200, 240});
    MoveTo({200, 280});
    Release({200, 280});
    Tap({200, 120});
    EXPECT_EQ(clicks, 1);
}

TEST_F(UiScrolling, ARestBeforeTheReleaseSlowsItAlsoWithinALongFrame) {
    constexpr double kFrame = 1.0 / 15;
    float ways[2];
    for (int rests : {0, 1}) {
        content->SetAnchoredPosition({});
        Input::Press(0, {200, 150}, 0);
        world.Run(0, kFrame);
        for (int i = 1; i <= 4; ++i) Input::Move(0, {200, 150 + i * 20.0f}, i * kFrame / 4);
        world.Run(0, kFrame);
        Input::Release(0, {200, 230}, (1 + rests) * kFrame);
        world.Run(2, kFrame);
        ways[rests] = At();
    }
    EXPECT_GT(ways[0], 200);
    EXPECT_LT(ways[1], 0.75f * ways[0]);
}

TEST_F(UiScrolling, EndsGiveWayAsTheMovementTypeSays) {
    struct Case {
        MovementType movement;
        float held, after;
    };
    for (const Case& c : {Case{MovementType::Unrestricted, -200, -200},
                          {MovementType::Elastic, -80.5f, 0},
                          {MovementType::Clamped, 0, 0}}) {
        view->movement = c.movement;
        view->inertia = false;
        content->SetAnchoredPosition({});
        Press({200, 370});
        MoveTo({200, 350});
        MoveTo({200, 150});
        EXPECT_NEAR(At(), c.held, 0.1f) << NameOf(c.movement);
        Release({200, 150});
        world.Run(1);
        EXPECT_NEAR(At(), c.after, 0.1f) << NameOf(c.movement);
    }
}

TEST_F(UiScrolling, OneFingerAtATimeDrags) {
    Press({200, 200});
    Input::Press(1, {200, 320});
    MoveTo({200, 220});
    float at = At();
    Input::Move(1, {200, 350});
    MoveTo({200, 230});
    EXPECT_NEAR(At(), at + 10, 0.01f);
    Input::Release(1, {200, 350});
    MoveTo({200, 240});
    EXPECT_NEAR(At(), at + 20, 0.01f);
}

TEST_F(UiScrolling, PositionsAreSharesOfWhatIsHidden) {
    auto* bar = Add("bar", {0, 0, 10, 100})->Owner().AddComponent<Scrollbar>();
    auto* other = Add("other", {100, 100, 200, 300})->Owner().AddComponent<ScrollView>();
    other->horizontal = false;
    other->content = content;
    other->verticalBar = bar;
    view->SetEnabled(false);
    world.Run(0);
    EXPECT_FLOAT_EQ(bar->Size(), 0.3f);
    EXPECT_FLOAT_EQ(bar->Value(), 1);
    other->SetVerticalPosition(0);
    EXPECT_FLOAT_EQ(At(), 700);
    bar->SetValue(0.5f);
    world.Run(0);
    EXPECT_FLOAT_EQ(At(), 350);
    Input::MovePointer({200, 200});
    Input::TurnWheel(-1);
    world.Run(0);
    EXPECT_FLOAT_EQ(At(), 350 + other->wheelStep);
    content->SetHeight(100);  // smaller than the window: keeps to its upper edge
    world.Run(1);
    EXPECT_NEAR(At(), 0, 0.1f);
}

TEST_F(UiControls, AFieldTakesWhatIsTyped) {
    auto* field = Add("field", {0, 0, 200, 50})->Owner().AddComponent<InputField>();
    field->text = Add("inside", {0, 0, 200, 50}, &field->Owner())->Owner().AddComponent<Text>();
    std::string ended;
    field->onEndEdit.Add([&](std::string text) { ended += text + ";"; });
    auto type = [&](const char* text) {
        Input::TypeText(text);
        world.Run(0);
    };
    auto press = [&](Key key) {
        Input::PressKey(key);
        world.Run(0);
    };
    type("unheard");
    Tap({50, 20});
    ASSERT_TRUE(field->IsFocused());
    float home = field->text->OwnRect().AnchoredPosition().x;
    type("much too long for such a narrow field");
    EXPECT_LT(field->text->OwnRect().AnchoredPosition().x, home - 100);
    field->SetText("");
    type("Ana <b>");
    EXPECT_EQ(field->text->OwnRect().AnchoredPosition().x, home);
    press(Key::Home);
    type("é😀");
    press(Key::Backspace);
    press(Key::Delete);
    EXPECT_EQ(field->GetText(), "éna <b>");
    EXPECT_EQ(field->text->GetLayout().CharacterCount(), 7);  // tags are shown, not obeyed
    press(Key::Enter);
    EXPECT_FALSE(field->IsFocused());
    Tap({50, 20});
    type("!");
    EXPECT_EQ(field->GetText(), "!");  // the touch selected the old text
    press(Key::Back);
    EXPECT_TRUE(field->WasCanceled());
    field->kind = InputKind::Integer;
    field->limit = 3;
    field->SetText("789");
    Tap({50, 20});
    type("a-1b۲");
    type("345");
    Tap({400, 400});
    EXPECT_FALSE(field->WasCanceled());
    EXPECT_EQ(ended, "éna <b>;éna <b>;-12;");
}

TEST_F(UiControls, ArrowKeysMoveTheCaretWhereTheyPoint) {
    auto* field = Add("field", {0, 0, 200, 50})->Owner().AddComponent<InputField>();
    field->text = Add("inside", {0, 0, 200, 50}, &field->Owner())->Owner().AddComponent<Text>();
    field->Activate();
    struct Case {
        const char* text;
        Key back;  // moves the caret back from the text's end
        const char* after;
    };
    for (bool rightToLeft : {false, true}) {
        field->text->Set<&TextStyle::rightToLeft>(rightToLeft);
        for (const Case& c : {Case{"Al B", Key::Left, "Al? B"}, {"سارا", Key::Right, "سا?را"}}) {
            field->SetText(c.text);
            for (Key key : {Key::End, c.back, c.back}) {
                Input::PressKey(key);
                world.Run(0);
            }
            Input::TypeText("?");
            world.Run(0);
            EXPECT_EQ(field->GetText(), c.after) << rightToLeft;
        }
    }
}

TEST_F(UiControls, ACanvasIsPaintedAnewOnlyWhereSomethingChanged) {
    UIImage *back = Add("back", {0, 0, 300, 300}), *front = Add("front", {0, 0, 100, 100});
    auto* text = World::Create("text", &front->Owner())->AddComponent<Text>();
    auto* group = back->Owner().AddComponent<CanvasGroup>();
    Matrix4 view;
    auto paint = [&] {
        world.Run(0);
        return canvas->Paint(view);
    };
    paint();
    EXPECT_FALSE(paint());
    const std::function<void()> changes[] = {[&] { front->SetColor({1, 0, 0, 1}); },
                                             [&] { text->SetText("new"); },
                                             [&] { text->SetText("old"); },
                                             [&] { front->OwnRect().SetAnchoredX(5); },
                                             [&] { group->SetAlpha(0.5f); },
                                             [&] { back->Owner().SetAsLastSibling(); },
                                             [&] { back->Owner().AddComponent<Mask>(); },
                                             [&] { back->Owner().SetActive(false); },
                                             [&] { view = Matrix4::Scale({2, 2, 2}); },
                                             [&] { front->Owner().DestroyNow(); }};
    for (const auto& change : changes) {
        change();
        EXPECT_TRUE(paint()) << &change - changes;
        EXPECT_FALSE(paint()) << &change - changes;
    }
}

TEST_F(UiControls, TextsWithKeysFollowTheLanguage) {
    auto* text = World::Create("text", &canvas->Owner())->AddComponent<Text>();
    text->Owner().AddComponent<ContentSizeFitter>()->SetWidth(FitSize::Preferred);
    text->SetKey("play");
    Text::SetTranslator([](const std::string& key) { return key + " now"; });
    EXPECT_EQ(text->GetLayout().CharacterCount(), 8);
    float width = RectTransform::Of(text->Owner())->Width();
    Text::SetTranslator([](const std::string& key) { return key; });
    world.Run(0);
    EXPECT_LT(RectTransform::Of(text->Owner())->Width(), width);
    Text::SetTranslator(nullptr);
}

TEST_F(UiControls, ATextInTheWorldIsMeasuredAtOnce) {
    auto* text = World::Create("notice")->AddComponent<TextMesh>();
    text->Owner().SetPosition({5, 0, 0});
    text->SetText("+250");
    Vector3 size = text->WorldBounds().Size();
    EXPECT_NEAR(size.y, 32 * 0.1f / 10 * 1.36f, 0.01f);
    EXPECT_TRUE(AlmostSame(text->WorldBounds().center, {5, 0, 0}));
    text->SetCharacterSize(0.2f);
    text->Owner().SetLocalScale({2, 2, 2});
    EXPECT_NEAR(text->WorldBounds().Size().x, size.x * 4, 0.001f);
}

}  // namespace engine
