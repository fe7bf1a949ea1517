#pragma once
// A line that grows to the right by one unit a sample, and scrolls once it has reached its rectangle's width.

#include "engine/base/Math.h"
#include "engine/scene/Component.h"

class DebugGraph : public engine::Component {
public:
    // Set by the scene
    engine::Color color;
    int markEvery = 0;  // samples between upright marks; 0: none

    void Add(float value, float top);  // from 1 at the lower edge to `top` at the upper one
    void Clear();

private:
    void AddSegment(engine::Vector2 from, engine::Vector2 to, const engine::Color& tint);

    engine::Vector2 last_;
};
