// Parsing the built-in configuration, from text to tables.
#include <benchmark/benchmark.h>

#include "config/BuiltInFiles.h"
#include "config/ConfigurationManager.h"
#include "engine/scene/World.h"
#include "engine/storage/TemporaryData.h"

using namespace engine;

static void ParseTextOnly(benchmark::State& state) {
    std::string text = BuiltInFiles::Read(ConfigurationManager::GAME_CONFIG_FILE);
    Json read;
    for (auto _ : state) ParseJson(text, read);
    state.SetBytesProcessed(state.iterations() * text.size());
}
BENCHMARK(ParseTextOnly)->Unit(benchmark::kMillisecond);

// Limit: 50 ms.
static void ParseEverything(benchmark::State& state) {
    TemporaryData data;
    TestWorld world;
    if (!World::LoadSceneNow("preloader")) return state.SkipWithError("no scene");
    world.Run(0);
    auto* configuration = World::FindFirst<ConfigurationManager>();
    std::string text = BuiltInFiles::Read(ConfigurationManager::GAME_CONFIG_FILE);
    for (auto _ : state) {
        Json read;
        ParseJson(text, read);
        configuration->latestConfiguration = read["gameConfig"];
        configuration->ProcessConfigFile();
        configuration->ParseABTestedTabs();
    }
}
BENCHMARK(ParseEverything)->Unit(benchmark::kMillisecond);
