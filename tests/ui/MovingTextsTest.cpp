// Texts that count, tick and change letter by letter, and texts that fit.
#include <gtest/gtest.h>

#include "app/GameManager.h"
#include "app/LocalizationManager.h"
#include "engine/scene/Type.h"
#include "engine/scene/World.h"
#include "engine/storage/TemporaryData.h"
#include "ui/text/AnimatedTextUpdater.h"
#include "ui/text/CountdownShower.h"
#include "ui/text/MinutesCounter.h"
#include "ui/text/RtlTextEx.h"
#include "ui/text/TextBestFitEqualizer.h"
#include "ui/text/TextInterpolation.h"

using namespace engine;

namespace {

class MovingTexts : public ::testing::Test {
protected:
    void SetUp() override { World::Create("texts")->AddComponent<LocalizationManager>()->ChangeLanguage("en"); }

    // A text with one of these components on the same object.
    template <class T>
    T* Make(const std::function<void(T&)>& prepare = {}) {
        SceneObject* object = World::Create("text");
        object->SetActive(false);
        text = object->AddComponent<RtlTextEx>();
        T* component = object->AddComponent<T>();
        if (prepare) prepare(*component);
        object->SetActive(true);
        return component;
    }

    TemporaryData data;
    TestWorld world;
    RtlTextEx* text = nullptr;
};

}  // namespace

TEST_F(MovingTexts, NumbersCountOneByOne) {
    auto* counter = Make<AnimatedTextUpdater>([&](auto& c) {
        c.TextBox = text;
        c.AnimationDuration = 0.1f;
    });
    counter->SetIntegerCounter(2);
    counter->AnimateIntegerCounter(4, 0.5f);
    std::string seen = text->GetText();
    for (int i = 0; i < 70; ++i) {
        world.Run(0.016);
        if (!seen.ends_with(text->GetText())) seen += text->GetText();
        EXPECT_TRUE(i > 20 || seen == "2") << "too soon";
    }
    EXPECT_EQ(seen, "234");
    EXPECT_EQ(text->Owner().LocalScale(), Vector3::One());
    counter->AnimateIntegerCounter(3);
    world.Run(0.5);
    EXPECT_EQ(text->GetText(), "3");

    counter->AnimateIntegerCounter(4);
    world.Run(0.05);
    counter->Owner().SetActive(false);
    counter->Owner().SetActive(true);
    counter->Initialize();
    counter->SetIntegerCounter(4);
    EXPECT_EQ(text->Owner().LocalScale(), Vector3::One()) << "it was hidden in the middle of a pop";
}

TEST_F(MovingTexts, LettersComeToRestOneByOne) {
    struct {
        const char *from, *to, *end;
        TextAlignment alignment;
    } cases[] = {{"AB", "ABCD", "ABCD", TextAlignment::MiddleCenter},
                 {"ABCD", "AB", "AB  ", TextAlignment::MiddleLeft},
                 {"A", "سلام", "سلام", TextAlignment::MiddleRight}};
    for (const auto& [from, to, end, alignment] : cases) {
        bool isDone = false;
        auto* change = Make<TextInterpolation>();
        text->SetText(from);
        text->Set<&TextStyle::alignment>(alignment);
        world.Run(0.02);
        change->AnimateTo(to, 0.1f, false, [&] { isDone = true; });
        world.Run(0.25);
        EXPECT_FALSE(isDone);
        EXPECT_EQ(Utf16Length(text->GetText()), 4);
        EXPECT_EQ(ToUtf16(text->GetText()).substr(0, 2), ToUtf16(to).substr(0, 2));
        world.Run(0.3);
        EXPECT_TRUE(isDone);
        EXPECT_EQ(text->GetText(), end);
        change->AnimateTo("Go", 0, false, [&] { change->AnimateTo("on", 0, false); });
        EXPECT_EQ(Trim(text->GetText()), "on");
    }
}

TEST_F(MovingTexts, MinutesRunOut) {
    int rings = 0;
    auto* minutes = Make<MinutesCounter>([&](auto& c) { c.TextField = text; });
    minutes->Driiin.Add([&] { ++rings; });
    minutes->SetTime(61);
    EXPECT_EQ(text->GetText(), "2 minutes");
    world.Run(2);
    EXPECT_EQ(text->GetText(), "1 minute");
    world.Run(60);
    EXPECT_EQ(text->GetText(), "0 minutes");
    EXPECT_EQ(rings, 1);
}

TEST_F(MovingTexts, CountdownsEnd) {
    int ends = 0;
    auto* countdown = Make<CountdownShower>([](auto& c) {
        c.useNotSetText = c.useFinishedText = true;
        c.notSetTextId = "menu_later";
        c.finishedTextId = "menu_collect";
    });
    countdown->OnCountdownEnded.Add([&] { ++ends; });
    EXPECT_EQ(text->GetText(), "Later");
    countdown->SetRemainigTime(61.5f, "");
    EXPECT_EQ(text->GetText(), "01m 01s");
    world.Run(63);
    EXPECT_EQ(text->GetText(), "Collect");
    text->Owner().SetActive(false);
    text->Owner().SetActive(true);
    world.Run(1);
    EXPECT_EQ(text->GetText(), "Collect");
    EXPECT_EQ(ends, 1);
}

TEST_F(MovingTexts, TimesAreWrittenShortly) {
    constexpr double kMinute = 60, kHour = 3600, kDay = 86400;
    struct {
        double span;
        bool weeks, clock;
        const char* text;
    } cases[] = {
        {kHour + 2 * kMinute + 3, false, true, "01:02.03"},
        {45, false, true, "45"},
        {kDay + 5 * kHour + 3 * kMinute, false, true, "1d 5h 03m"},
        {9 * kDay, false, false, "9d"},
        {9 * kDay + kHour + kMinute, true, false, "1w 2d 1h"},
        {7, false, false, "07s"},
        {-3, false, false, "00s"},
    };
    for (const auto& [span, weeks, clock, text] : cases)
        EXPECT_EQ(GameManager::GetLimitedTimeString(span, weeks, clock), text);
    LocalizationManager::Instance()->ChangeLanguage("fa");
    EXPECT_EQ(GameManager::GetLimitedTimeString(2 * kHour + 5 * kMinute + 9, false, false), "2:05:09");
    EXPECT_EQ(GameManager::GetLimitedTimeString(22 * kMinute + 53, false, false), "0:22:53");  // not 22 hours
    EXPECT_EQ(GameManager::GetLimitedTimeString(54, false, false), "0:00:54");
    EXPECT_EQ(GameManager::GetLimitedTimeString(2 * kDay + 5 * kHour + 9 * kMinute, false, false), "2 روز 5 ساعت");
}

TEST_F(MovingTexts, NeighboursTakeTheSmallestSize) {
    TextBestFitEqualizer* group = Make<TextBestFitEqualizer>();
    group->bestFitMaxSize = 40;
    for (const char* words : {"Go", "Championship", "Friends"}) {
        auto* label = World::Create("label")->AddComponent<RtlTextEx>();
        label->OwnRect().SetSizeDelta({120, 40});
        label->Set<&TextStyle::autoSize>(true);
        label->Set<&TextStyle::wrap>(false);
        label->SetText(words);
        group->allTexts.push_back(label);
    }
    group->RequestReset();
    EXPECT_FALSE(group->CheckAllSameSize());
    group->RequestEqualize();
    world.Run(0.02);
    EXPECT_TRUE(group->CheckAllSameSize());
    EXPECT_LT(TextBestFitEqualizer::GetAutoSizedFontSize(*group->allTexts[0]), 30);
}
