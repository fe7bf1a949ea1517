#pragma once
// Stacks elements from top to bottom in a fixed height. They shrink until all fit; the gaps then share what is left.
#include <vector>

#include "engine/scene/Component.h"

namespace engine {
class RectTransform;
}

class UICustomVerticalGroupElement : public engine::Component {
public:
    float maxHeight = 100, minHeight = 100;

    engine::RectTransform& Rt() const;
    float HeightWhenReducedBy(float reduction) const;
};

class UICustomVerticalGroup : public engine::Component {
public:
    std::vector<engine::Ref<UICustomVerticalGroupElement>> elements;
    engine::Ref<engine::RectTransform> groupRectTransform;  // nullptr: the one on its own object
    float minSpacing = 10;
    float decreasingStep = 10, spacingIncreaseStep = 5;  // steps in which heights shrink and gaps grow
    bool useFinalSpacing = false;                        // false: the gap below the last element may be 1 unit smaller

    void RefreshLayout();
    bool Validate(float calculatedHeight, int elementsCount, float spacing) const;  // whether that fits

    void OnStart() override { RefreshLayout(); }

private:
    float groupHeight_ = 0;
};
