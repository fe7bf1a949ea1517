// Buttons, scrollers and texts that are sprites, on a screen of 3 by 2 metres with 320 pixels each.
#include <gtest/gtest.h>

#include "core/TimeManager.h"
#include "engine/animation/Clip.h"
#include "engine/animation/ClipPlayer.h"
#include "engine/draw/Screen.h"
#include "engine/draw/Sprite.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/input/Input.h"
#include "engine/physics/BoxCollider2D.h"
#include "ui/core/UIBitmapFont.h"
#include "ui/core/UIBitmapTextField.h"
#include "ui/core/UIButton.h"
#include "ui/core/UIFlyer.h"
#include "ui/core/UILayoutAndScaling.h"
#include "ui/core/UINineSlice.h"
#include "ui/core/UIScrollBar.h"
#include "ui/core/UIScroller.h"
#include "ui/core/UITextField.h"
#include "ui/UIManager.h"

using namespace engine;

namespace {

std::string heard;

class Ear : public Component {
public:
    void Press() { heard += Owner().Name() + " pressed "; }
    void Let() { heard += Owner().Name() + " released "; }
    void Outside() { heard += Owner().Name() + " left "; }
    void Click(Vector2 point) { heard += Str("click ", point.x, " "); }
    void Snap() { heard += "snap "; }
    void Off() { Get<UIButton>()->SetState(UIButton::StateType::Disabled); }
};
DESCRIBE(Ear) {
    METHODS(Press, Let, Outside, Click, Snap, Off);
}

class TouchWidgets : public ::testing::Test {
protected:
    TouchWidgets() {
        Screen::SetSize(960, 640);
        SceneObject* object = World::Create("manager");
        object->AddComponent<TimeSource>();
        manager = object->AddComponent<UIManager>();
        heard.clear();
    }
    ~TouchWidgets() override {
        Input::Clear();
        Screen::SetSize(540, 960);
    }

    static UIButton* Button(const char* name, float x, int inputLayer = 0, SceneObject* parent = nullptr) {
        SceneObject* object = World::Create(name, parent);
        object->SetPosition({x, 0, 0});
        object->AddComponent<Ear>();
        auto* button = object->AddComponent<UIButton>();
        button->inputLayer = inputLayer;
        button->onPressedEvent.AddTarget(*object, "Press");
        button->onReleaseEvent.AddTarget(*object, "Let");
        button->onReleaseOutsideEvent.AddTarget(*object, "Outside");
        return button;
    }
    static Vector2 Pixel(float x, float y = 0) { return {480 + 320 * x, 320 + 320 * y}; }
    void Step(int frames = 1) { world.Run(frames / 60.0 - 0.001); }
    std::string Tap(float from, float to) {
        Input::Press(0, Pixel(from));
        Step();
        Input::Release(0, Pixel(to));
        Step();
        return std::exchange(heard, {});
    }

    TestWorld world;
    UIManager* manager;
};

// A scroller of 1 by 1 metre around the middle, with three tiles of half a metre under each other per column.
struct Scrolling {
    explicit Scrolling(float cell = 0) {
        SceneObject* object = World::Create("scroller");
        object->SetActive(false);
        object->AddComponent<Ear>();
        scroller = object->AddComponent<UIScroller>();
        scroller->SetScrollArea({-0.5f, -0.5f, 1, 1});
        scroller->yDragSets = UIScroller::DragActions::Locked;
        scroller->mSnapSpace = {cell, 0};
        scroller->snapStartXInterval = -5;
        scroller->onClickEvent.AddTarget(*object, "Click");
        scroller->onSnapDataChangedEvent.AddTarget(*object, "Snap");
        for (int i = 0; i < 6; ++i) {
            auto* tile = World::Create("tile", object)->AddComponent<SpriteRenderer>();
            tile->sprite = Sprite::Find("ui/Coin");
            tile->drawMode = SpriteDrawMode::Sliced;
            tile->size = {0.5f, 1};
            tile->Owner().SetPosition({-0.25f + 0.5f * static_cast<float>(i), 0, 0});
        }
        object->SetActive(true);
    }
    UIScroller* scroller;
};

}  // namespace

TEST_F(TouchWidgets, FingersPressTheForemostButton) {
    Button("low", 0);
    UIButton* high = Button("high", 0.5f, 1);
    EXPECT_EQ(Tap(0.2f, 0.2f), "high pressed high released ");
    EXPECT_EQ(Tap(-0.3f, -0.3f), "low pressed low released ");
    EXPECT_EQ(Tap(0.2f, 1.4f), "high pressed high left ");
    Input::Press(0, Pixel(-0.3f));  // both at once: only the first is told
    Input::Press(1, Pixel(0.8f));
    Step();
    EXPECT_EQ(high->State(), UIButton::StateType::Pressed);
    EXPECT_EQ(heard, "low pressed ");
    Input::Release(0, Pixel(-0.3f));
    Input::Release(1, Pixel(0.8f));
    Step();
    heard.clear();

    SceneObject *normal = World::Create("normal"), *disabled = World::Create("disabled");
    high->normal = normal;
    high->disabled = disabled;
    high->onPressedEvent.AddTarget(high->Owner(), "Off");
    EXPECT_EQ(Tap(0.8f, 0.8f), "high pressed ");
    EXPECT_TRUE(high->IsDisabled());
    EXPECT_TRUE(disabled->IsActive() && !normal->IsActive());
    EXPECT_EQ(Tap(0.2f, 0.2f), "low pressed low released ");
    manager->disableInputs = true;
    EXPECT_EQ(Tap(0.2f, 0.2f), "");
}

TEST_F(TouchWidgets, ScrollersFollowTheFingerAndSpringBack) {
    UIScroller* scroller = Scrolling().scroller;
    UIButton* button = Button("button", 0.25f, 0, &scroller->Owner());
    Step(2);
    EXPECT_NEAR(scroller->TotalArea().width, 3, 1e-4f);
    EXPECT_EQ(Tap(0.4f, 0.4f), "button pressed click 608 button released ");
    Input::Press(0, Pixel(0.4f));
    Step();
    for (int i = 1; i <= 6; ++i) {
        Input::Move(0, Pixel(0.4f - 0.1f * static_cast<float>(i)));
        Step();
    }
    EXPECT_EQ(std::exchange(heard, {}), "button pressed button left ") << "it is a drag now";
    EXPECT_NEAR(scroller->Offset().x, -0.5f, 0.01f);
    EXPECT_NE(manager->GetButton(Pixel(-0.6f)), button) << "scrolled out of view";
    Input::Release(0, Pixel(-0.2f));
    Step(10);
    EXPECT_LT(scroller->Offset().x, -0.7f) << "runs out";
    scroller->SetOffsetVelocity({});
    scroller->SetOffset({0.9f, 0});  // too far
    Step(2);
    scroller->SetOffset({-1, 0});  // caught on its way back, and taken elsewhere
    Step(2);
    EXPECT_NEAR(scroller->Offset().x, -1, 0.1f);
    scroller->SetOffset({0.9f, 0});
    Step(600);
    EXPECT_NEAR(scroller->Offset().x, 0, 0.05f);
}

TEST_F(TouchWidgets, ScrollersRestAtCellsAndHaveABar) {
    UIScroller* scroller = Scrolling(0.5f).scroller;
    struct {
        float offset;
        int cell;
    } cases[] = {{-0.2f, 0}, {-0.3f, -1}, {-1.25f, -3}, {-1.24f, -2}};
    for (const auto& [offset, cell] : cases) {
        scroller->SetOffset({offset, 0});
        EXPECT_EQ(scroller->snapX(), cell) << offset;
    }
    EXPECT_EQ(heard, "snap snap snap ");
    Step(400);
    EXPECT_NEAR(scroller->Offset().x, -1, 0.02f);

    SceneObject* object = World::Create("bar");
    object->SetActive(false);
    auto* slice = object->AddComponent<UINineSlice>();
    slice->sprite = Sprite::Find("ui/Pill");
    slice->height = 0.1f;
    auto* bar = object->AddComponent<UIScrollBar>();
    bar->scroller = scroller;
    bar->draggable = true;
    object->SetActive(true);
    Step();
    EXPECT_NEAR(slice->width, 1 / 3.0f, 1e-4f);
    EXPECT_NEAR(object->Position().x, 0, 0.02f);
    Input::Press(0, Pixel(0, -0.45f));
    Step(2);
    Input::Move(0, Pixel(0.5f, -0.45f));
    Step(2);
    EXPECT_NEAR(scroller->Offset().x, -2, 0.01f);
    EXPECT_NEAR(object->Position().x, 1 / 3.0f, 0.01f);
}

TEST_F(TouchWidgets, LettersOfPicturesAreBrokenIntoLines) {
    auto* font = World::Create("font")->AddComponent<UIBitmapFont>();
    for (char letter : std::string("abc .")) font->characters.push_back({letter, Sprite::Find("ui/Coin"), {}, 1, 1, 1});
    font->kernings = {{'b', 'a', 9}, {'a', 'b', -0.5f}};  // the same sum
    EXPECT_EQ(font->GetTextSize(u"abc?").x, 2.5f);
    struct {
        const char16_t* text;
        std::vector<int> ends;
        float width;
    } cases[] = {{u"cc cc cc", {3, 6, 8}, 4}, {u"cccccccc c", {10}, 10}, {u"c\nc", {2, 3}, 4},
                 {u"c\n\nc", {2, 3, 4}, 4},   {u"cc. cc", {4, 6}, 4},    {u"", {0}, 4}};
    for (const auto& [text, ends, width] : cases) {
        std::vector<UIBitmapFont::Line> lines;
        EXPECT_EQ(font->GetMultilineTextSize(text, lines, 4).x, width) << ToUtf8(text);
        std::vector<int> found;
        for (const auto& line : lines) found.push_back(line.end);
        EXPECT_EQ(found, ends) << ToUtf8(text);
    }

    SceneObject* object = World::Create("score");
    object->SetActive(false);
    auto* field = object->AddComponent<UIBitmapTextField>();
    field->font = font;
    field->text = "ccc";
    field->width = 5;
    field->alignment = TextAlignment::TopRight;
    object->SetActive(true);
    auto letters = [&] { return object->GetAllBelow<SpriteRenderer>(); };
    ASSERT_EQ(letters().size(), 3u);
    EXPECT_NEAR(letters()[1]->Owner().Position().x - letters()[0]->Owner().Position().x, 1, 1e-4f);
    EXPECT_GE(letters()[0]->Owner().Position().x, 2);
    field->text = "c?";
    Step();
    EXPECT_EQ(letters().size(), 3u);
    field->dynamic = true;
    Step();
    EXPECT_EQ(letters().size(), 1u);
}

TEST_F(TouchWidgets, ButtonsTakeTheSizeOfTheirText) {
    UIButton* button = Button("button", 0);
    button->resizeOffset = {32, 16, 32, 16};
    auto* slice = World::Create("back", &button->Owner())->AddComponent<UINineSlice>();
    slice->sprite = Sprite::Find("ui/Coin");
    slice->pivot = {0.5f, 0.5f};
    auto* text = World::Create("label", &button->Owner())->AddComponent<UITextField>();
    text->size = 24;
    text->dynamic = true;
    text->width = 3;
    text->resizeButton = true;
    text->Set<&TextStyle::wrap>(false);
    float before = 0;
    for (const char* words : {"Go", "Go to the shop"}) {
        text->SetText(words);
        Step();
        EXPECT_NEAR(slice->width, text->GetTextSize().x + 0.2f, 1e-4f);
        EXPECT_EQ(button->Get<BoxCollider2D>()->size.x, slice->width);
        EXPECT_GT(slice->width, before);
        before = slice->width;
    }
    text->width = 0.3f;
    text->scaleToFit = true;
    text->ApplyParameters();
    EXPECT_NEAR(text->GetTextSize().x, 0.3f, 0.01f);
}

TEST_F(TouchWidgets, WidgetsKeepTheirPlaceOnOtherScreens) {
    auto widget = [](float x, LayoutType layout, ScalingType scaling) {
        SceneObject* object = World::Create("widget");
        object->SetActive(false);
        object->SetPosition({x, 0.5f, 0});
        auto* keeper = object->AddComponent<UILayoutAndScaling>();
        keeper->xLayout = keeper->yLayout = layout;
        keeper->scalingType = scaling;
        object->SetActive(true);
        return object;
    };
    SceneObject* outer = widget(-1.4f, LayoutType::Outer, ScalingType::KeepPixelSize);
    SceneObject* inner = widget(1, LayoutType::Inner, ScalingType::KeepScreenSize);
    Step(2);
    EXPECT_NEAR(outer->Position().x, -1.4f, 1e-5f);
    Screen::SetSize(2560, 1280);  // 4 by 2 metres
    Step(3);
    EXPECT_TRUE(AlmostSame(outer->Position(), {-1.9f, 0.5f, 0}));
    EXPECT_FLOAT_EQ(outer->LocalScale().x, 0.5f);
    EXPECT_NEAR(inner->Position().x, 4 / 3.0f, 1e-5f);
    EXPECT_FLOAT_EQ(inner->LocalScale().x, 0.75f);
}

TEST_F(TouchWidgets, FlyersReturnWhenTheyHaveEnded) {
    SceneObject* object = World::Create("plusOne");
    auto* player = object->AddComponent<ClipPlayer>();
    player->SetClipNames({"ui/Turn"});
    auto* flyer = object->AddComponent<UIFlyer>();
    object->AddComponent<Ear>();
    flyer->onEnd.AddTarget(*object, "Let");
    manager->RegisterFlyer(*flyer, 2);
    EXPECT_EQ(manager->PlayFlyer("nothing", {}), nullptr);
    UIFlyer* first = manager->PlayFlyer("plusOne", {1, 0, 0});
    UIFlyer* second = manager->PlayFlyer("plusOne", {});
    ASSERT_TRUE(first && second && first != second);
    EXPECT_EQ(first->Owner().Position().x, 1);
    second->Pause();
    world.Run(player->Find()->Length() + 0.1);
    EXPECT_FALSE(first->Owner().IsActive());
    EXPECT_EQ(manager->GetActiveFlyers("plusOne"), std::vector{second});
    second->Stop();
    EXPECT_FALSE(second->Owner().IsActive());
}
