#pragma once
// Stacks elements from top to bottom in a fixed height: they shrink until all fit, and then spread over what is left.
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
    engine::Ref<engine::RectTransform> groupRectTransform;  // none: that of its object
    float minSpacing = 10;
    float decreasingStep = 10, spacingIncreaseStep = 5;  // by which heights and gaps are tried
    bool useFinalSpacing = false;                        // one below the last element, too

    void RefreshLayout();
    bool Validate(float calculatedHeight, int elementsCount, float spacing) const;  // whether that fits

    void OnStart() override { RefreshLayout(); }

private:
    float groupHeight_ = 0;
};
