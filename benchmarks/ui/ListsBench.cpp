// Frames while a list is scrolled. Their time depends on the visible rows, not on the number of entries.
#include <benchmark/benchmark.h>

#include "engine/scene/Type.h"
#include "engine/scene/World.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/controls/ScrollView.h"
#include "engine/ui/Text.h"
#include "ui/scrollers/ScrollerController.h"
#include "ui/scrollers/WindowedList.h"

namespace engine {

static void ScrolledList(benchmark::State& state) {
    TestWorld world;
    auto* canvas = World::Create("canvas")->AddComponent<Canvas>();
    SceneObject* view = World::Create("view", &canvas->Owner());
    view->AddComponent<RectTransform>()->SetSizeDelta({600, 800});
    SceneObject* rows = World::Create("rows", view);
    SceneObject* row = World::Create("row");
    row->AddComponent<Text>();
    auto* scroll = view->AddComponent<ScrollView>();
    scroll->content = rows->AddComponent<RectTransform>();
    auto* list = view->AddComponent<WindowedList>();
    auto* scroller = view->Get<ScrollerController>();
    scroller->scrollerContent = rows;
    scroller->horizontal = scroller->disactivateItemsOutOfScroll = false;
    scroller->itemSize = 100;
    list->rowTemplate = row;
    auto entries = static_cast<int>(state.range(0));
    list->BeginFill([](SceneObject& shown, int entry) { shown.Get<Text>()->SetText(Str("Player ", entry)); });
    list->StartRoutine(list->Fill(entries, 0));
    world.Run(1);
    float speed = 3000;
    for (auto _ : state) {
        float position = scroll->NormalizedPosition().y;
        if (position < 0.01f) speed = -3000;
        if (position > 0.99f) speed = 3000;
        scroll->SetVelocity({0, speed});
        world.Run(0);
        canvas->Paint(Matrix4::Orthographic(0, 10 * 0.5625f, 0, 10, -1, 1));
    }
}
BENCHMARK(ScrolledList)->Arg(50)->Arg(5000)->Unit(benchmark::kMicrosecond);

}  // namespace engine
