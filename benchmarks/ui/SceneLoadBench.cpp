// Loading the menu scene, which is the largest.
#include <benchmark/benchmark.h>

#include <set>

#include "app/LocalizationManager.h"
#include "engine/base/Xml.h"
#include "engine/scene/Content.h"
#include "engine/scene/Type.h"
#include "engine/scene/World.h"
#include "engine/storage/TemporaryData.h"

using namespace engine;

// Limit: 200 ms, behind the loading screen. The cache of content files is emptied before each round.
static void LoadMenuScene(benchmark::State& state) {
    TemporaryData data;
    for (auto _ : state) {
        state.PauseTiming();
        Content::SetFolder(std::string(Content::Folder()));
        auto world = std::make_unique<TestWorld>();
        World::Create("texts")->AddComponent<LocalizationManager>();
        state.ResumeTiming();
        World::LoadSceneNow("main");
        state.PauseTiming();
        world.reset();
        state.ResumeTiming();
    }
}
BENCHMARK(LoadMenuScene)->Unit(benchmark::kMillisecond);

// The scene's file, and all files that it uses.
static void Collect(const std::string& path, std::set<std::string>& files);
static void CollectBelow(const XmlElement& element, std::set<std::string>& files) {
    const std::string *original = element.Attribute("template"), *included = element.Attribute("file");
    if (original) Collect("templates/" + *original, files);
    if (included && element.name == "include") Collect(*included, files);
    for (const XmlElement& child : element.children) CollectBelow(child, files);
}
static void Collect(const std::string& path, std::set<std::string>& files) {
    XmlElement root;
    if (files.insert(path).second && Content::Read(path, root)) CollectBelow(root, files);
}

static void ReadItsXmlOnly(benchmark::State& state) {
    std::set<std::string> files;
    Collect("scenes/main", files);
    for (auto _ : state)
        for (const std::string& file : files) {
            XmlElement root;
            benchmark::DoNotOptimize(Content::Read(file, root));
        }
    state.counters["files"] = static_cast<double>(files.size());
}
BENCHMARK(ReadItsXmlOnly)->Unit(benchmark::kMillisecond);
