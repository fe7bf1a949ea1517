// The time for a new block on a forking road, after different numbers of earlier blocks. It should always be the same.
#include <benchmark/benchmark.h>

#include "tests/tracks/SampleRoad.h"

using namespace Sample;

template <class Types>
static void BlockAfter(benchmark::State& state) {
    Game<Types> game(1);
    for (Shape shape : {Shape::Straight, Shape::Left, Shape::Right}) game.AddKind(shape);
    game.AddKind(Shape::Fork, BlockFrequency::Lowest);
    game.road->Begin();
    for (int64_t blocks = 0; blocks < state.range(0);) blocks += std::ssize(game.Step(3));
    for (int64_t ahead = 0; auto _ : state) {
        while (ahead == 0) ahead += std::ssize(game.Step(3));
        --ahead;
    }
}
BENCHMARK(BlockAfter<First>)->Arg(100)->Arg(10'000)->Iterations(2000);
BENCHMARK(BlockAfter<Second>)->Arg(100)->Arg(10'000)->Iterations(2000);
