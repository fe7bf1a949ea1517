// Pools, signals, the task queue and streamed storage, each compared with plain code that does the same.
#include <benchmark/benchmark.h>

#include <deque>
#include <mutex>
#include <variant>

#include "core/pool/Pool.h"
#include "core/Signal.h"
#include "core/storage/StreamedPersistentData.h"
#include "core/TaskExecutorScript.h"
#include "engine/scene/Type.h"

using engine::World;

namespace {
class Flyer : public Vosk::Core::IntrusiveListNode<Flyer>, public Vosk::Pool::IPoolObject<Flyer> {
public:
    int flights = 0;
    void Fly() { ++flights; }
};
DESCRIBE_AS("RuntimeBenchFlyer", Flyer) {
    METHODS(Fly);
}

}  // namespace

// Two hundred pooled objects appear and disappear. Limit: 1.5 times the time of FreeListByHand.
static void PoolOurs(benchmark::State& state) {
    engine::TestWorld world;
    Vosk::Pool::Pool<Flyer> pool(*World::Create("flyer")->AddComponent<Flyer>(), true, 200);
    std::vector<Flyer*> taken;
    auto takeAll = [&] {
        for (int i = 0; i < 200; ++i) taken.push_back(pool.Get());
    };
    auto freeAll = [&] {
        for (Flyer* flyer : taken) pool.Free(*flyer);
        taken.clear();
    };
    takeAll();
    world.Run(0);  // calls their OnStart
    freeAll();
    for (auto _ : state) takeAll(), freeAll();
}
BENCHMARK(PoolOurs);

static void FreeListByHand(benchmark::State& state) {
    engine::TestWorld world;
    engine::SceneObject* original = World::Create("flyer");
    original->AddComponent<Flyer>();
    std::vector<Flyer*> free, taken;
    for (int i = 0; i < 200; ++i) free.push_back(World::Clone(*original)->Get<Flyer>());
    world.Run(0);
    for (Flyer* flyer : free) flyer->Owner().SetActive(false);
    for (auto _ : state) {
        for (; !free.empty(); free.pop_back()) {
            free.back()->Owner().SetActive(true);
            taken.push_back(free.back());
        }
        for (; !taken.empty(); taken.pop_back()) {
            taken.back()->Owner().SetActive(false);
            free.push_back(taken.back());
        }
    }
}
BENCHMARK(FreeListByHand);

static void MadeAndDestroyedEachTime(benchmark::State& state) {
    engine::TestWorld world;
    engine::SceneObject* original = World::Create("flyer");
    original->AddComponent<Flyer>();
    std::vector<engine::SceneObject*> made;
    for (auto _ : state) {
        for (int i = 0; i < 200; ++i) made.push_back(World::Clone(*original));
        for (engine::SceneObject* object : made) object->DestroyNow();
        made.clear();
        World::RunFrame();
    }
}
BENCHMARK(MadeAndDestroyedEachTime);

// A press with four listeners. Limit: 1 microsecond.
static void SignalToFour(benchmark::State& state) {
    engine::TestWorld world;
    Vosk::Core::Signal signal;
    for (int i = 0; i < 4; ++i) {
        engine::SceneObject* object = World::Create("flyer");
        object->AddComponent<Flyer>();
        signal.AddTarget(*object, "Fly");
    }
    for (auto _ : state) signal.Invoke();
}
BENCHMARK(SignalToFour);

// Runs tasks from other threads, one by one. Ours also checks the time after each task, to keep frames short.
static void TaskQueueOurs(benchmark::State& state) {
    engine::TestWorld world;
    auto* queue = World::Create("queue")->AddComponent<TaskExecutorScript>();
    int done = 0;
    for (auto _ : state) {
        for (int i = 0; i < 100; ++i) TaskExecutorScript::ScheduleTask([&] { ++done; });
        while (TaskExecutorScript::QueueCount() > 0) queue->OnFixedStep();
    }
}
BENCHMARK(TaskQueueOurs);

static void TaskQueueStandard(benchmark::State& state) {
    std::deque<std::function<void()>> queue;
    std::mutex mutex;
    int done = 0;
    for (auto _ : state) {
        for (int i = 0; i < 100; ++i) {
            std::lock_guard lock(mutex);
            queue.push_back([&] { ++done; });
        }
        for (std::function<void()> task; !queue.empty(); task()) {
            std::lock_guard lock(mutex);
            task = std::move(queue.front());
            queue.pop_front();
        }
    }
}
BENCHMARK(TaskQueueStandard);

static std::vector<std::string> Names() {
    std::vector<std::string> names;
    for (int i = 0; i < 1000; ++i) names.push_back(engine::Str("player_value_", i));
    return names;
}

static void StoreOurs(benchmark::State& state) {
    std::vector<std::string> names = Names();
    for (auto _ : state) {
        Vosk::Core::StreamedPersistentData store;
        for (const std::string& name : names) store.SetInt(name, 1);
        int sum = 0;
        for (int round = 0; round < 5; ++round)
            for (const std::string& name : names) sum += store.GetInt(name, 0);
        benchmark::DoNotOptimize(sum);
    }
}
BENCHMARK(StoreOurs);

static void StoreStandard(benchmark::State& state) {
    std::vector<std::string> names = Names();
    for (auto _ : state) {
        std::unordered_map<std::string, std::variant<float, int, int64_t, std::string, bool>> store;
        for (const std::string& name : names) store[name] = 1;
        int sum = 0;
        for (int round = 0; round < 5; ++round)
            for (const std::string& name : names) sum += std::get<int>(store.at(name));
        benchmark::DoNotOptimize(sum);
    }
}
BENCHMARK(StoreStandard);
