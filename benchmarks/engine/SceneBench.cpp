// The cost of objects and components, compared with plain code that does the same.
#include <benchmark/benchmark.h>

#include <vector>

#include "engine/scene/Type.h"
#include "engine/scene/World.h"

namespace engine {

class Counter : public Component {
public:
    int count = 0;
    void OnFrame() override { ++count; }
    void Add(int more) { count += more; }
};
DESCRIBE(Counter) {
    METHODS(Add);
}

constexpr int kMany = 10'000;

// Limit: twice the time of PlainVirtualCalls.
static void UpdateComponents(benchmark::State& state) {
    TestWorld world;
    for (int i = 0; i < kMany; ++i) World::Create("object")->AddComponent<Counter>();
    world.Run(0);
    for (auto _ : state) World::RunFrame();
}
BENCHMARK(UpdateComponents);

static void PlainVirtualCalls(benchmark::State& state) {
    TestWorld world;
    std::vector<Component*> components;
    for (int i = 0; i < kMany; ++i) components.push_back(World::Create("object")->AddComponent<Counter>());
    for (auto _ : state)
        for (Component* component : components) component->OnFrame();
}
BENCHMARK(PlainVirtualCalls);

// Limit: 1 microsecond.
static void CallByName(benchmark::State& state) {
    TestWorld world;
    SceneObject* object = World::Create("object");
    object->AddComponent<Counter>();
    for (auto _ : state) benchmark::DoNotOptimize(object->Send("Add", 1));
}
BENCHMARK(CallByName);

}  // namespace engine
