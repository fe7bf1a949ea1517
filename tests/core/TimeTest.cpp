#include <gtest/gtest.h>

#include <chrono>
#include <future>
#include <thread>

#include "core/FiniteStateMachine.h"
#include "core/TaskExecutorScript.h"
#include "core/TimeManager.h"
#include "engine/base/Log.h"
#include "engine/device/DeviceProfile.h"
#include "engine/scene/Content.h"
#include "engine/scene/Time.h"

namespace {

using engine::Time;
using engine::World;

std::string heard;

class Listener : public engine::Component {
public:
    void Paused() { heard += TimeManager::Instance()->MasterSource()->IsPaused() ? "?" : "p"; }
    void Resumed() { heard += "r"; }
    void PausesToo() { TimeManager::Instance()->MasterSource()->Pause(); }
    void ResumesAgain() { TimeManager::Instance()->MasterSource()->Resume(); }
    void Note(float time) { heard += engine::ToText(engine::RoundToInt(time)); }
    void Leave() { heard += "l"; }
};
DESCRIBE(Listener) {
    METHODS(Paused, Resumed, PausesToo, ResumesAgain, Note, Leave);
}

class GameTimeTest : public testing::Test {
protected:
    GameTimeTest() {
        heard.clear();
        ui = World::Create("UI")->AddComponent<TimeSource>();
        World::Create("Listener")->AddComponent<Listener>();
        World::Create("Queue")->AddComponent<TaskExecutorScript>();
        world.Run(1);
    }
    TimeSource& Master() { return *TimeManager::Instance()->MasterSource(); }
    engine::SceneObject& Hearing() { return *World::Find("Listener"); }

    engine::TestWorld world;
    TimeSource* ui;
};

TEST_F(GameTimeTest, PausesAreCountedAndLoseNoTime) {
    TimeManager::Instance()->onGamePaused.AddTarget(Hearing(), "Paused");
    TimeManager::Instance()->onGameResumed.AddTarget(Hearing(), "Resumed");
    float before = TimeManager::time(), uiBefore = ui->TotalTime();
    Master().Pause();
    Master().Pause();
    EXPECT_EQ(Time::Scale(), 0);
    world.Run(5);
    Master().Resume();
    world.Run(5);
    EXPECT_TRUE(Master().IsPaused());
    EXPECT_EQ(TimeManager::deltaTime(), 0);
    EXPECT_EQ(Master().TimeMultiplier(), 0);
    Master().Resume();
    EXPECT_EQ(Time::Scale(), 1);
    world.Run(1);
    EXPECT_NEAR(TimeManager::time() - before, 1, 1e-4);
    EXPECT_NEAR(ui->TotalTime() - uiBefore, 11, 1e-4);
    EXPECT_EQ(heard, "pr");

    Master().onPause.AddTarget(Hearing(), "PausesToo");
    Master().Pause();
    Master().Resume();
    EXPECT_TRUE(Master().IsPaused());
    Master().Resume();
    EXPECT_EQ(heard, "prpr");

    Master().onPause.AddTarget(Hearing(), "ResumesAgain");
    Master().Pause();
    Master().SetTimeMultiplier(0.5f);
    EXPECT_TRUE(Master().IsPaused());
    EXPECT_EQ(Time::Scale(), 0);
    Master().Resume();
    EXPECT_EQ(Time::Scale(), 0.5f);
    EXPECT_EQ(heard, "prprpr");
    engine::LogCapture log;
    Master().Resume();
    EXPECT_TRUE(log.Has("without a pause"));
}

TEST_F(GameTimeTest, SlowMotionEasesTheGameAndLeavesTheInterfaceAlone) {
    float uiBefore = ui->TotalTime(), before = TimeManager::time();
    int steps = 0;
    Master().PlaySloMo(0.2f, 1);
    Master().QueueSloMo(1, 0);  // at once
    for (int frame = 0; frame < 30; ++frame, steps += Time::FixedSteps()) world.Run(0);
    EXPECT_NEAR(Time::Scale(), 0.6f, 0.02f);
    EXPECT_EQ(steps, 30);  // as many per real second as usual
    Master().Pause();
    world.Run(3);
    Master().Resume();
    world.Run(0.4);
    EXPECT_NEAR(Time::Scale(), 0.28f, 0.02f);
    EXPECT_NEAR(TimeManager::time() - before, 0.576f, 0.02f);
    world.Run(0.2);
    EXPECT_FALSE(Master().IsPlayingSloMo());
    EXPECT_EQ(Time::Scale(), 1);
    EXPECT_NEAR(ui->TotalTime() - uiBefore, 4.1f, 1e-3f);

    Master().PlaySloMo(0, 1);
    world.Run(0.5);
    Master().StopSloMo();
    EXPECT_EQ(Master().TimeMultiplier(), 1);
    Master().SetTimeMultiplier(-3);
    EXPECT_EQ(Time::Scale(), 0);
}

TEST_F(GameTimeTest, SlowMotionGoesOnAfterAnAbsence) {
    engine::ManualClock clock;
    Time::UseClock(&clock);
    Master().ResetTime();
    auto run = [&](int frames) {
        for (; frames > 0; --frames) {
            clock.Advance(1.0 / 60);
            World::RunFrame();
        }
    };
    run(1);
    Master().PlaySloMo(1, 0.2f, 1, Vosk::Math::VoskEasing::EaseNone);
    run(30);
    World::NotifyPause(true);
    clock.Advance(1e6);
    World::NotifyPause(false);
    run(1);
    EXPECT_NEAR(Time::UnscaledNow(), 1e6, 1);
    EXPECT_NEAR(Time::UnscaledDelta(), 1 / 60.0, 1e-3);
    EXPECT_NEAR(Time::Scale(), 0.6f, 0.03f);
    Time::UseClock(nullptr);
}

TEST_F(GameTimeTest, ALongFrameCountsAsAShortOne) {
    float before = TimeManager::time();
    world.Run(2, 2);
    EXPECT_NEAR(TimeManager::time() - before, 1.0f / 12, 1e-5);
}

TEST_F(GameTimeTest, ThePhoneTellsWhenToPause) {
    World::NotifyFocus(false);
    EXPECT_FALSE(Master().IsPaused());
    engine::DeviceProfile::Current().runsInBackground = false;
    for (int i = 0; i < 2; ++i) World::NotifyFocus(false);
    EXPECT_TRUE(Master().IsPaused());
    World::NotifyFocus(true);
    EXPECT_FALSE(Master().IsPaused());
    engine::DeviceProfile::Current().runsInBackground = true;
    World::NotifyPause(true);
    EXPECT_TRUE(Master().IsPaused());
    World::NotifyPause(false);
    TimeManager::Instance()->avoidApplicationPause = true;
    World::NotifyPause(true);
    EXPECT_FALSE(Master().IsPaused());
}

TEST_F(GameTimeTest, ClocksAreSilentAfterTheEnd) {
    TimeManager::Instance()->Owner().DestroyNow();
    EXPECT_EQ(TimeManager::Instance(), nullptr);
    EXPECT_EQ(TimeManager::time() + TimeManager::deltaTime(), 0);
    ui->Owner().DestroyNow();
}

// --- Tasks

TEST_F(GameTimeTest, WorkFromOtherThreadsArrivesInOrderAlsoWhileTheGameStandsStill) {
    std::string popup = "open";
    Master().Pause();
    std::thread worker([&] {
        TaskExecutorScript::ScheduleTask([&] { popup = "answered"; });
        TaskExecutorScript::ScheduleTask({});
        TaskExecutorScript::ScheduleTask([&] {
            popup += ", closed";
            Master().Resume();
            TaskExecutorScript::ScheduleTask([&] { popup += ", gone"; });
        });
    });
    worker.join();
    world.Run(0);
    EXPECT_EQ(popup, "answered, closed");  // on a driven clock, tasks scheduled by tasks wait for the next step
    world.Run(0);
    EXPECT_EQ(popup, "answered, closed, gone");
}

class EagerWorker : public engine::Component {
public:
    void OnCreate() override {
        TaskExecutorScript::ScheduleTask([] { heard += "done"; });
    }
};
DESCRIBE(EagerWorker) {}

TEST(TaskExecutorTest, WorkCountsFromTheFirstMomentOfAScene) {
    engine::TestWorld world;
    const std::string before = engine::Content::Folder();
    engine::Content::SetFolder("tests/core/content");
    heard.clear();
    World::LoadSceneNow("tasks");
    world.Run(0);
    EXPECT_EQ(heard, "done");
    engine::Content::SetFolder(before);
}

TEST_F(GameTimeTest, NoFrameWaitsForAThreadThatHoldsTheQueue) {
    std::promise<void> held, frame;
    std::shared_ptr<void> slow(nullptr, [&](void*) {  // destroyed while the reset holds the queue
        held.set_value();
        EXPECT_EQ(frame.get_future().wait_for(std::chrono::seconds(5)), std::future_status::ready);
    });
    TaskExecutorScript::ScheduleTask([slow = std::move(slow)] {});
    std::thread reset(TaskExecutorScript::ResetQueue);
    held.get_future().wait();
    world.Run(0);
    frame.set_value();
    reset.join();
}

TEST_F(GameTimeTest, AResetDropsAllButLastingTasksAndAFailureOnlyDelays) {
    std::string trace;
    TaskExecutorScript::ScheduleTask([&] { trace += "dropped"; });
    TaskExecutorScript::ScheduleLastingTask([&] { trace += "a"; });
    TaskExecutorScript::ResetQueue();
    TaskExecutorScript::ScheduleTask([] { throw std::runtime_error("no luck"); });
    TaskExecutorScript::ScheduleTask([&] { trace += "b"; });
    engine::LogCapture log;
    world.Run(0);
    EXPECT_EQ(trace, "a");
    world.Run(0);
    EXPECT_EQ(trace, "ab");
    EXPECT_TRUE(log.Has("no luck"));
}

TEST(TaskExecutorTest, AStepTakesAboutAMillisecond) {
    World::Clear();  // with the real clock
    auto* queue = World::Create("Queue")->AddComponent<TaskExecutorScript>();
    int done = 0;
    for (int i = 0; i < 4; ++i)
        TaskExecutorScript::ScheduleTask([&] {
            ++done;
            if (done == 2) std::this_thread::sleep_for(std::chrono::milliseconds(2));
        });
    queue->OnFixedStep();
    EXPECT_LE(done, 2);
    while (TaskExecutorScript::QueueCount()) queue->OnFixedStep();
    EXPECT_EQ(done, 4);
    World::Clear();
}

// --- State machines

enum class Mood { Calm, Angry, Happy };

TEST_F(GameTimeTest, StatesAreLeftAndEntered) {
    std::string story;
    Vosk::Core::FSMObject<std::string*, Mood> machine;
    auto tell = [](const char* what) { return [what](std::string* self, float) { *self += what; }; };
    machine.target = &story;
    machine.AddState(Mood::Angry, tell("a"), tell("-"), nullptr, tell("A"));
    machine.AddState(Mood::Happy, nullptr, nullptr, tell("="), tell("H"));
    machine.SetState(Mood::Angry);
    EXPECT_EQ(machine.State(), Mood::Angry);
    EXPECT_EQ(story, "");  // no clock, no calls
    machine.timeSource = &Master();
    machine.Update();
    machine.SetState(Mood::Angry);
    machine.SetState(Mood::Happy);
    machine.Update();
    machine.FixedUpdate();
    EXPECT_EQ(story, "-AaA=");
    EXPECT_EQ(machine.PrevState(), Mood::Angry);
    machine.SetState(Mood::Calm);  // was never added
    machine.Update();
    machine.SetState(Mood::Angry);
    EXPECT_EQ(story, "-AaA=Ha");
    engine::LogCapture log;
    machine.AddState(Mood::Angry, nullptr, nullptr, nullptr, nullptr);
    machine.SetState(Mood::Angry);
    EXPECT_EQ(story, "-AaA=HaAa");
    EXPECT_TRUE(log.Has("already"));
}

TEST_F(GameTimeTest, AStateMachineOfASceneCallsItsObjectsMethods) {
    auto* machine = Hearing().AddComponent<FiniteStateMachine>();
    machine->states = {{7, "Note", "Note", "", "Leave"}, {8, "Missing", "Leave", "", ""}};
    machine->startState = 7;
    machine->SetTimeSource(&Master());
    world.Run(0);
    EXPECT_EQ(heard, "11");
    engine::LogCapture log;
    machine->SetState(8);
    machine->manualUpdate = true;
    world.Run(1);
    machine->ForceUpdate();
    EXPECT_EQ(heard, "11ll");
    EXPECT_TRUE(log.Has("answers to Missing", engine::LogLevel::Error));
}

}  // namespace
