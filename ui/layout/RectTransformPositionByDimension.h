#pragma once
// Keeps the left or the right edge of a rectangle in place when its width changes. The pivot must be at the left.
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
