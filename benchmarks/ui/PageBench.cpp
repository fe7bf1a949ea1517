// Changing pages, with the new page's layout; opening a popup; and the main page at rest.
#include <benchmark/benchmark.h>

#include "engine/base/Log.h"
#include "engine/base/Workers.h"
#include "engine/storage/Settings.h"
#include "engine/storage/TemporaryData.h"
#include "engine/ui/layout/Layout.h"
#include "progression/tutorial/TutorialManager.h"
#include "ui/UIManager.h"
#include "ui/UIRoot.h"

using engine::World;

// The whole game on its main page, because pages need the backend, the profile and the configuration.
class Game {
public:
    Game() {
        engine::Settings::Shared().SetInt(UIRoot::ChangeUsernameShownPrefsKey, 1);
        *TutorialManager::TUTORIAL = false;
        World::LoadSceneNow("preloader");
        while (!UIManager::Get() || UIManager::Get()->ActivePageName() != "MainPage") {
            engine::Workers::WaitForAll();
            world.Run(1.0 / 60);
        }
        world.Run(2);
    }
    engine::LogCapture log;  // keeps log messages out of the table of results
    engine::TemporaryData data;
    engine::TestWorld world;
};

static void OpenPage(benchmark::State& state) {
    Game game;
    for (auto _ : state) {
        UIManager::Get()->GoToPage("MainPage");
        engine::Layout::Finish();
        UIManager::Get()->GoToPage("TiersPage");
        engine::Layout::Finish();
    }
}
BENCHMARK(OpenPage)->Unit(benchmark::kMicrosecond);

static void OpenPopup(benchmark::State& state) {
    Game game;
    for (auto _ : state) {
        UIRoot::Instance()->ShowYesOrNo("menu_career", "menu_shop", "", "", {});
        engine::Layout::Finish();
        UIManager::Get()->PopPopup();
    }
}
BENCHMARK(OpenPopup)->Unit(benchmark::kMicrosecond);

// Limit: 1 ms, without drawing.
static void IdleMenuFrame(benchmark::State& state) {
    Game game;
    for (auto _ : state) game.world.Run(1.0 / 60);
}
BENCHMARK(IdleMenuFrame)->Unit(benchmark::kMillisecond);
