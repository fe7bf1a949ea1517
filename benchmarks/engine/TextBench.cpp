// Fifty texts, as many as a full screen has.
#include <benchmark/benchmark.h>

#include "engine/text/ShapedText.h"
#include "engine/text/TextLayout.h"

namespace engine {

static std::vector<std::string> Screen() {
    std::vector<std::string> texts;
    for (int i = 0; i < 50; ++i)
        texts.push_back(Str(i, i % 2 ? " امتیاز از تیم مقابل بیشتر است" : " points more than the other team"));
    return texts;
}

static void LayOut(benchmark::State& state, bool shapeAnew) {
    TextStyle style;
    for (auto _ : state) {
        if (shapeAnew) ShapedText::ForgetAll();
        for (const std::string& text : Screen()) benchmark::DoNotOptimize(TextLayout(text, style, {0, 0, 300, 200}));
    }
}
BENCHMARK_CAPTURE(LayOut, fiftyKnownTexts, false)->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(LayOut, fiftyNewTexts, true)->Unit(benchmark::kMicrosecond);

}  // namespace engine
