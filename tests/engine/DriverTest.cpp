#include <gtest/gtest.h>

#include "engine/base/Log.h"
#include "engine/program/Driver.h"
#include "engine/program/Window.h"
#include "engine/scene/Type.h"
#include "engine/scene/World.h"
#include "engine/storage/DataLock.h"
#include "engine/storage/Files.h"
#include "engine/storage/TemporaryData.h"

namespace engine {

struct DrivenCounter : Component {
    int count = 0;
    bool lit = true;

    void Add() { ++count; }
    void Complain() { Log::Error("it hurts"); }
};

DESCRIBE(DrivenCounter) {
    FIELDS(count, lit);
    METHODS(Add, Complain);
}

TEST(Driver, PassesOnlyWhatHolds) {
    const struct {
        const char* script;
        const char* failure;  // empty: it passes
    } cases[] = {
        {"repeat 2\n repeat 3\n call A.Add\n end\n end\n expect A.DrivenCounter.count = 6", ""},
        {"repeat until A.DrivenCounter.count >= 4\n call A.Add\n end\n expect A.DrivenCounter.count = 4", ""},
        {"if gone A\n call A.Complain\n else\n call A.Add\n end\n expect A.DrivenCounter.count = 1", ""},
        {"remember n A.DrivenCounter.count\n set A.DrivenCounter.count 7\n expect A.DrivenCounter.count = $n + 7", ""},
        {"call A.Complain\n expect error hurts\n expect log hurts\n expect no object B or quit", ""},
        {"call A.Complain\n run 1", "1: call A.Complain: an error was logged: it hurts"},
        {"expect error hurts", "has not come"},
        {"expect A.DrivenCounter.lit != ture", "neither true nor false"},
        {"expect A.DrivenCounter.count != zero", "no number"},
        {"expect conut != 1", "no value"},
        {"set A.DrivenCounter.conut 1", "no field"},
        {"wait A.DrivenCounter.count > 0 1", "count is 0, against 0 after 1 s"},
        {"wait gone Typo", "there is no object 'Typo'"},
        {"repeat until gone A 3\n run 0.1\n end", "after 3 rounds"},
        {"run -5", "no length of time"},
        {"run 1 more", "a word too many"},
        {"run 1\n rnu 1", "no step is called"},
        {"repeat 2\n run 1", "'end' is missing"},
        {"include steps.drive", "without end"},
        {"include .", "can't read"},
        {"monkey 400", "a dead end"},
    };
    const TemporaryData data;
    const std::string file = Files::DataPath("steps.drive");
    for (const auto& [script, failure] : cases) {
        TestWorld world;
        World::Create("A")->AddComponent<DrivenCounter>();
        ASSERT_TRUE(Files::Write(file, script));
        const LogCapture log;
        EXPECT_EQ(Driver::Play(file, {[&](double seconds) { world.Run(seconds); }, [](double, bool) {}}), *failure == 0)
            << script;
        EXPECT_TRUE(*failure == 0 || log.Has(failure, LogLevel::Error)) << script;
    }
}

TEST(Window, KeepsAPhonesShape) {
    EXPECT_EQ(Window::ScreenWithin({540, 960}), Vector2(540, 960));
    EXPECT_EQ(Window::ScreenWithin({1920, 1060}), Vector2(795, 1060));
    EXPECT_EQ(Window::ScreenWithin({180, 700}), Vector2(180, 420));
}

TEST(DataLock, LetsOneCopyIn) {
    const TemporaryData data;
    {
        const DataLock first, second;
        EXPECT_FALSE(first.IsRefused());
        EXPECT_TRUE(second.IsRefused());
    }
    EXPECT_FALSE(DataLock().IsRefused());
}

}  // namespace engine
