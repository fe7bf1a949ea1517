// From one page to another, with the layout of the new one, and a popup over it.
#include <benchmark/benchmark.h>

#include "app/LocalizationManager.h"
#include "engine/storage/TemporaryData.h"
#include "engine/ui/layout/Layout.h"
#include "ui/UIManager.h"
#include "ui/UIRoot.h"

using engine::World;

class Menu {
public:
    Menu() {
        World::Create("texts")->AddComponent<LocalizationManager>();
        World::LoadSceneNow("main");
        world.Run(0.1);
    }
    engine::TemporaryData data;
    engine::TestWorld world;
};

static void OpenPage(benchmark::State& state) {
    Menu menu;
    for (auto _ : state) {
        UIManager::Get()->GoToPage("MainPage");
        engine::Layout::Finish();
        UIManager::Get()->GoToPage("IngamePage");
        engine::Layout::Finish();
    }
}
BENCHMARK(OpenPage)->Unit(benchmark::kMicrosecond);

static void OpenPopup(benchmark::State& state) {
    Menu menu;
    for (auto _ : state) {
        UIRoot::Instance()->ShowYesOrNo("menu_career", "menu_shop", "", "", {});
        engine::Layout::Finish();
        UIManager::Get()->PopPopup();
    }
}
BENCHMARK(OpenPopup)->Unit(benchmark::kMicrosecond);
