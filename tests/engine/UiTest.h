#pragma once
// A screen of 640 by 960 pixels, a canvas of as many units, and a finger.
#include <gtest/gtest.h>

#include <algorithm>

#include "engine/draw/Screen.h"
#include "engine/input/Input.h"
#include "engine/scene/World.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/UIImage.h"

namespace engine {

class UiTest : public testing::Test {
protected:
    UiTest() {
        Screen::SetSize(640, 960);
        Input::Clear();
        canvas = World::Create("canvas")->AddComponent<Canvas>();
    }
    ~UiTest() override { Screen::SetSize(540, 960); }

    // `place` counts from the lower left corner of the parent.
    UIImage* Add(const char* name, Rect place, SceneObject* parent = nullptr) {
        auto* image = World::Create(name, parent ? parent : &canvas->Owner())->AddComponent<UIImage>();
        RectTransform& rect = image->OwnRect();
        rect.SetAnchorSpan({{0, 0}, {0, 0}});
        rect.SetSizeDelta(place.Size());
        rect.SetAnchoredPosition({place.x, place.y});
        return image;
    }
    void Press(Vector2 point) {
        Input::Press(0, point);
        world.Run(0);
    }
    void MoveTo(Vector2 point) {
        Input::Move(0, point);
        world.Run(0);
    }
    void Release(Vector2 point) {
        Input::Release(0, point);
        world.Run(0);
    }
    void Tap(Vector2 point) {
        Press(point);
        Release(point);
    }
    // Presses a mouse that reports exact times, waits `hesitates` seconds, moves it by `way` in 60 ms, and releases it.
    void Flick(Vector2 from, Vector2 way, double hesitates, int framesPerSecond) {
        const double frame = 1.0 / framesPerSecond, end = hesitates + 0.06;
        double drawn = 0;
        Input::Press(0, from, 0);
        for (double time = 0.008; time < end; time += 0.008) {
            for (; drawn + frame < time; drawn += frame) world.Run(0, frame);
            Input::Move(0, from + way * std::max(static_cast<float>((time - hesitates) / 0.06), 0.02f), time);
        }
        Input::Release(0, from + way, end);
        world.Run(1, frame);
    }

    TestWorld world;
    Canvas* canvas;
};

}  // namespace engine
