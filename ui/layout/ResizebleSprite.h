#pragma once
// Gives the sliced or tiled picture on the same object the size of a box, such as that of a text.
#include "engine/base/Math.h"
#include "engine/scene/Component.h"

class ResizebleSprite : public engine::Component {
public:
    engine::Vector2 scale{1, 1};  // 0: that side stays as it is
    engine::Vector2 extra;        // added to the box, in metres

    void OnSizeChanged(const engine::Bounds& bounds);
};
