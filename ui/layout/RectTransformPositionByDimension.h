#pragma once
// Keeps a rectangle at a distance from the left, or its right edge at a place.
#include "engine/base/EnumNames.h"
#include "engine/scene/Component.h"

namespace engine {
class RectTransform;
}

class RectTransformPositionByDimension : public engine::Component {
public:
    enum class AnchorSide { Left, Right };
    float desiredOffsettedValueLeft = 0, desiredOffsettedValueRight = 0;
    AnchorSide anchorSide = AnchorSide::Left;
    engine::Ref<engine::RectTransform> rectTransform;

    void OnFrame() override;
};
template <>
struct engine::EnumNames<RectTransformPositionByDimension::AnchorSide> {
    using Side = RectTransformPositionByDimension::AnchorSide;
    static constexpr EnumName<Side> names[] = {{"Left", Side::Left}, {"Right", Side::Right}};
};
