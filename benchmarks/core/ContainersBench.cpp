// Compares each container with the most similar one of the standard library, at the same work.
#include <benchmark/benchmark.h>

#include <list>
#include <queue>
#include <unordered_map>

#include "core/collections/BinaryHeap.h"
#include "core/collections/Hash.h"
#include "core/collections/IntrusiveList.h"
#include "engine/base/Random.h"
#include "engine/scene/Type.h"
#include "engine/scene/World.h"

using Vosk::Core::BinaryHeap;
using Vosk::Core::Hash;
using Vosk::Core::IntrusiveList;

static std::vector<uint64_t> Keys() {
    engine::Random random(1);
    std::vector<uint64_t> keys(2000);
    for (uint64_t& key : keys) key = random.Next();
    return keys;
}

// Adds all edges of a mesh once, finds them several times by key, and visits all.
static void HashOurs(benchmark::State& state) {
    std::vector<uint64_t> keys = Keys();
    for (auto _ : state) {
        Hash<int> hash;
        for (uint64_t key : keys) hash.Add(key, 1);
        int sum = 0;
        for (int round = 0; round < 5; ++round) {
            Hash<int>::Iterator it;
            for (uint64_t key : keys) sum += hash.GetFirst(key, it) ? it.GetValue() : 0;
            for (int i = 0; i < hash.Count(); ++i) sum += hash[i];
        }
        for (uint64_t key : keys) hash.RemoveAll(key);
        benchmark::DoNotOptimize(sum);
    }
}
BENCHMARK(HashOurs);

static void HashStandard(benchmark::State& state) {
    std::vector<uint64_t> keys = Keys();
    for (auto _ : state) {
        std::unordered_multimap<uint64_t, int> hash;
        for (uint64_t key : keys) hash.emplace(key, 1);
        int sum = 0;
        for (int round = 0; round < 5; ++round) {
            for (uint64_t key : keys) {
                auto found = hash.find(key);
                sum += found != hash.end() ? found->second : 0;
            }
            for (const auto& [key, value] : hash) sum += value;
        }
        for (uint64_t key : keys) hash.erase(key);
        benchmark::DoNotOptimize(sum);
    }
}
BENCHMARK(HashStandard);

static void HeapOurs(benchmark::State& state) {
    std::vector<uint64_t> keys = Keys();
    for (auto _ : state) {
        BinaryHeap<uint64_t> heap;
        for (uint64_t key : keys) heap.Push(key);
        uint64_t sum = 0;
        while (heap.Count() > 0) sum = sum * 3 + heap.Pop();
        benchmark::DoNotOptimize(sum);
    }
}
BENCHMARK(HeapOurs);

static void HeapStandard(benchmark::State& state) {
    std::vector<uint64_t> keys = Keys();
    for (auto _ : state) {
        std::priority_queue<uint64_t, std::vector<uint64_t>, std::greater<uint64_t>> heap;
        for (uint64_t key : keys) heap.push(key);
        uint64_t sum = 0;
        for (; !heap.empty(); heap.pop()) sum = sum * 3 + heap.top();
        benchmark::DoNotOptimize(sum);
    }
}
BENCHMARK(HeapStandard);

namespace {
class Button : public Vosk::Core::IntrusiveListNode<Button> {
public:
    int presses = 0;
};
DESCRIBE_AS("ContainersBenchButton", Button) {}

}  // namespace

// Adds buttons, visits them in some frames, and removes them by reference.
static void ListOurs(benchmark::State& state) {
    engine::TestWorld world;
    engine::SceneObject* object = engine::World::Create("buttons");
    std::vector<Button*> buttons;
    for (int i = 0; i < 200; ++i) buttons.push_back(object->AddComponent<Button>());
    for (auto _ : state) {
        IntrusiveList<Button> list;
        for (Button* button : buttons) list.Add(button);
        for (int frame = 0; frame < 5; ++frame) list.ForEach([](Button* button) { ++button->presses; });
        for (Button* button : buttons) list.Remove(button);
    }
}
BENCHMARK(ListOurs);

static void ListStandard(benchmark::State& state) {
    engine::TestWorld world;
    engine::SceneObject* object = engine::World::Create("buttons");
    std::vector<Button*> buttons;
    for (int i = 0; i < 200; ++i) buttons.push_back(object->AddComponent<Button>());
    for (auto _ : state) {
        std::list<engine::Ref<Button>> list;
        for (Button* button : buttons) list.push_back(button);
        for (int frame = 0; frame < 5; ++frame)
            for (Button* button : list) ++button->presses;
        for (Button* button : buttons) list.remove(button);
    }
}
BENCHMARK(ListStandard);
