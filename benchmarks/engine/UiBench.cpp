// A full screen of the user interface: 200 pictures and 50 texts.
#include <benchmark/benchmark.h>

#include "engine/draw/Sprite.h"
#include "engine/scene/Type.h"
#include "engine/scene/World.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/EventSystem.h"
#include "engine/ui/Text.h"
#include "engine/ui/UIImage.h"

namespace engine {

class Screenful {
public:
    Screenful() {
        canvas = World::Create("canvas")->AddComponent<Canvas>();
        auto sprite = Sprite::Find("ui/Panel");
        SceneObject* panel = nullptr;
        for (int i = 0; i < 200; ++i) {
            if (i % 10 == 0) panel = &Add<RectTransform>(&canvas->Owner(), 0)->Owner();
            images.push_back(Add<UIImage>(panel, i));
            images.back()->SetSprite(sprite);
        }
        for (int i = 0; i < 50; ++i) {
            texts.push_back(Add<Text>(&images[static_cast<size_t>(i * 4)]->Owner(), 0));
            texts.back()->SetText(Str(i, i % 2 ? " points of Sara" : " امتیاز علی"));
        }
        world.Run(0);
    }
    void Paint() { canvas->Paint(Matrix4::Orthographic(0, 10 * 0.5625f, 0, 10, -1, 1)); }

    TestWorld world;
    Canvas* canvas;
    std::vector<UIImage*> images;
    std::vector<Text*> texts;

private:
    template <class T>
    T* Add(SceneObject* parent, int i) {
        T* part = World::Create("part", parent)->AddComponent<T>();
        RectTransform* rect = RectTransform::Of(part->Owner());
        rect->SetSizeDelta({120, 40});
        rect->SetAnchoredPosition({static_cast<float>(i % 5) * 100 - 200, static_cast<float>(i / 5 % 20) * 40 - 400});
        return part;
    }
};

static void StillScreen(benchmark::State& state) {
    Screenful screen;
    for (auto _ : state) screen.Paint();
}
BENCHMARK(StillScreen)->Unit(benchmark::kMicrosecond);

static void EverythingMoves(benchmark::State& state) {
    Screenful screen;
    float step = 1;
    for (auto _ : state) {
        step = -step;
        for (UIImage* image : screen.images)
            image->OwnRect().SetAnchoredPosition(image->OwnRect().AnchoredPosition() + Vector2{step, step});
        screen.Paint();
    }
}
BENCHMARK(EverythingMoves)->Unit(benchmark::kMicrosecond);

static void EverythingChanges(benchmark::State& state) {
    Screenful screen;
    int frame = 0;
    for (auto _ : state) {
        ++frame;
        for (UIImage* image : screen.images) {
            image->SetColor({1, 1, 1, static_cast<float>(frame % 100) / 100});
            image->OwnRect().SetWidth(static_cast<float>(100 + frame % 20));
        }
        for (Text* text : screen.texts) text->SetText(Str(frame % 1000, " points"));
        screen.Paint();
    }
}
BENCHMARK(EverythingChanges)->Unit(benchmark::kMicrosecond);

static void TouchOnTheScreen(benchmark::State& state) {
    Screenful screen;
    for (auto _ : state) benchmark::DoNotOptimize(EventSystem::HitsAt({200, 300}));
}
BENCHMARK(TouchOnTheScreen)->Unit(benchmark::kMicrosecond);

}  // namespace engine
