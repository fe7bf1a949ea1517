#include "ui/layout/UICustomVerticalGroup.h"

#include <algorithm>

#include "engine/scene/Type.h"
#include "engine/ui/RectTransform.h"

using Group = UICustomVerticalGroup;
using Element = UICustomVerticalGroupElement;

DESCRIBE_AS("UICustomVerticalGroupElement", Element) {
    FIELDS(maxHeight, minHeight);
}

DESCRIBE_AS("UICustomVerticalGroup", Group) {
    FIELDS(elements, groupRectTransform, minSpacing, decreasingStep, spacingIncreaseStep, useFinalSpacing);
    METHODS(RefreshLayout);
}

engine::RectTransform& Element::Rt() const {
    return *engine::RectTransform::Of(Owner());
}

float Element::HeightWhenReducedBy(float reduction) const {
    return std::max(maxHeight - reduction, minHeight);
}

bool Group::Validate(float calculatedHeight, int elementsCount, float spacing) const {
    const float gaps = static_cast<float>(elementsCount) * spacing;
    return calculatedHeight + (useFinalSpacing ? gaps : gaps - 1) < groupHeight_;
}

void Group::RefreshLayout() {
    groupHeight_ = (groupRectTransform ? *groupRectTransform : *engine::RectTransform::Of(Owner())).Height();
    std::vector<Element*> shown;
    for (const auto& element : elements)
        if (element && element->Owner().IsActive()) shown.push_back(element);
    const int gaps = static_cast<int>(shown.size()) + 1;

    auto heightAt = [&](float reduction) {
        float sum = 0;
        for (const Element* element : shown) sum += element->HeightWhenReducedBy(reduction);
        return sum;
    };
    float reduction = 0;
    while (decreasingStep > 0 && reduction <= groupHeight_ && !Validate(heightAt(reduction), gaps, minSpacing))
        reduction += decreasingStep;
    const float height = heightAt(reduction);
    float spacing = minSpacing;
    while (spacingIncreaseStep > 0 && Validate(height, gaps, spacing)) spacing += spacingIncreaseStep;
    spacing -= spacingIncreaseStep;

    float y = -spacing;
    for (const Element* element : shown) {
        const float own = element->HeightWhenReducedBy(reduction);
        element->Rt().SetHeight(own);
        element->Rt().SetAnchoredPosition({element->Owner().LocalPosition().x, y});
        y -= spacing + own;
    }
}
