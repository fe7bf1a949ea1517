#include "engine/ui/layout/ScaleToFit.h"

#include <algorithm>

#include "engine/scene/Type.h"

namespace engine {

DESCRIBE(ScaleToFit) {
    type.Needs<RectTransform>();
    FIELDS(room, largest);
}

void ScaleToFit::Arrange(Axis axis) {
    const RectTransform* parent = RectTransform::Of(Owner())->ParentRect();
    if (!parent || axis == Axis::Horizontal) return;
    const Vector2 size = parent->Size();
    const float height = room.y > 0 ? room.y : std::max(Layout::PreferredSize(Owner(), Axis::Vertical), 1.0f);
    const float scale = std::min({size.x / room.x, size.y / height, largest});
    Owner().SetLocalScale({scale, scale, 1});
}

}  // namespace engine
