// Small services of the game.
#include <gtest/gtest.h>

#include "app/resources/AssetsGPUPreloader.h"
#include "app/resources/DatabaseHandler.h"
#include "app/resources/FrameDelayer.h"
#include "app/resources/ResourcesUnloaderManager.h"
#include "app/startup/SceneHelpers.h"
#include "app/state/AppStateManager.h"

using namespace engine;

TEST(FrameDelayer, RestsAfterLongFramesAndDropsItsWorkWithTheFocus) {
    TestWorld world;
    auto* delayer = World::Create("Delayer")->AddComponent<FrameDelayer>();
    int steps = 0, fulfilled = 0, failed = 0;
    delayer->OnAllCurrentRequestsFulfilled.Add([&](FrameDelayer*) { ++fulfilled; });
    delayer->OnAllCurrentRequestsFailed.Add([&](FrameDelayer*) { ++failed; });
    const auto work =
        std::make_shared<FrameDelayedCallbackInvocationRequest>([&](int step) { return ++steps, step == 2; });
    delayer->AddRequest(work);
    for (int frame = 0; frame < 4; ++frame) world.Run(0);
    EXPECT_EQ(std::pair(steps, fulfilled), std::pair(3, 1));

    delayer->AddRequests({work, work});
    for (int frame = 0; frame < 4; ++frame) world.Run(0, 1.0 / 30);
    World::NotifyFocus(false);
    world.Run(1);
    World::NotifyFocus(true);
    EXPECT_EQ(std::tuple(steps, fulfilled, failed), std::tuple(5, 1, 1));

    for (int frame = 0; frame < 20; ++frame) world.Run(0, 1.0 / 20);  // a slow machine
    delayer->AddRequest(work);
    for (int frame = 0; frame < 4; ++frame) world.Run(0, 1.0 / 20);
    EXPECT_EQ(std::pair(steps, fulfilled), std::pair(8, 2));
}

TEST(AppState, IsReadAndWrittenAsTextButNeverChangesTheManager) {
    using namespace StateManagement;
    AppState state("MainPage|a");
    EXPECT_FALSE(state.SetMinorState("a"));
    EXPECT_TRUE(state.SetMinorState({}) && state.SetMinorState("b"));
    EXPECT_EQ(state.ToString(), "MainPage|b");
    EXPECT_EQ(state.StringDump(), "MainPage: a > * > b");
    EXPECT_EQ(state.GetPreviousStep(2), "a");
    EXPECT_THROW(AppState("Nowhere"), std::invalid_argument);

    TestWorld world;
    auto* states = World::Create("States")->AddComponent<AppStateManager>();
    states->ChangeState(State::MainPage);
    EXPECT_TRUE(states->IsInState("Undefined"));
    EXPECT_FALSE(states->HasPreviousStep() || states->GetPreviousMajorState());
    EXPECT_EQ(states->GetPreviousStep(), StepDescription());
}

TEST(Databases, TheFirstOfANameAndTheFirstHandlerWin) {
    using Objects = Database<Ref<SceneObject>>;
    TestWorld world;
    LogCapture log;
    auto* database = World::Create("Things")->AddComponent<Objects>();
    database->resources = {World::Create("a"), World::Create("a"), nullptr};
    World::Create("Handler")->AddComponent<DatabaseHandler>()->databases = {database};
    World::Create("Second")->AddComponent<DatabaseHandler>();
    world.Run(0);
    EXPECT_FALSE(World::Find("Second"));
    ASSERT_EQ(DatabaseHandler::GetDatabaseOfType<Objects>(), database);
    EXPECT_EQ(database->GetResource("a"), database->resources[0]);
    EXPECT_FALSE(database->GetResource("b"));
    EXPECT_TRUE(log.Has("Database resource not found ---> b"));
}

TEST(Unloader, WaitsForItsDelayAndForAPageThatAllowsIt) {
    TestWorld world;
    auto* unloader = World::Create("Unloader")->AddComponent<ResourcesUnloaderManager>();
    World::Create("UI")->AddComponent<UIManager>();
    unloader->dontUnloadOnPages = {"Match"};
    world.Run(0.1);
    auto unloadsAfter = [&](const char* page, double seconds) {
        unloader->UIManager_OnChangingPage(nullptr, {page});
        world.Run(seconds);
        return unloader->Unloads();
    };
    unloader->RequestUnloadUnusedAssets(true, 2);
    EXPECT_EQ(unloadsAfter("Match", 3), 0);
    unloader->RequestUnloadUnusedAssets(false, 2);
    EXPECT_EQ(unloadsAfter("Menu", 1), 0);
    EXPECT_EQ(unloadsAfter("Match", 2), 1);
}

TEST(GPUPreloader, DrawsEachLivingObjectInAFrameOfItsOwn) {
    TestWorld world;
    auto* preloader = World::Create("Preloader")->AddComponent<AssetsGPUPreloader>();
    SceneObject *first = World::Create("a"), *gone = World::Create("b"), *last = World::Create("c");
    last->SetPosition({5, 0, 0});
    preloader->Subscribe({first, first, gone, last});
    gone->DestroyNow();
    const RoutineHandle run = preloader->PreloadObjects();
    EXPECT_FALSE(preloader->PreloadObjects().IsRunning());
    for (int frame = 0; frame < 2; ++frame) world.Run(0);
    EXPECT_EQ(preloader->Owner().Position().x, 5);
    world.Run(0);
    EXPECT_FALSE(run.IsRunning() || preloader->PreloadObjects().IsRunning());
}

TEST(PlatformSpecificHandler, SwitchesOffAndThenOn) {
    TestWorld world;
    SceneObject *host = World::Create("Host"), *off = World::Create("Off"), *both = World::Create("Both");
    host->SetActive(false);
    auto* handler = host->AddComponent<PlatformSpecificHandler>();
    handler->EditorActions = {.TurnOn = {both}, .TurnOff = {off, both}};
    handler->AndroidActions = {.TurnOn = {off}};
    host->SetActive(true);
    EXPECT_TRUE(both->IsActive() && !off->IsActive());
}
