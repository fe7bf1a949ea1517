#pragma once
// Stretching a rectangle by its distances from the parent.
#include <cmath>

#include "engine/ui/RectTransform.h"

class RectTransformExtensions {
public:
    // Distances of the edges inwards from the anchors. An infinite `left` or `right` leaves that edge as it is.
    static void SetRectTransform(engine::RectTransform& rect, float top, float bottom, float left, float right) {
        engine::Vector2 min = rect.OffsetMin(), max = rect.OffsetMax();
        rect.SetOffsetMin({std::isinf(left) ? min.x : left, bottom});
        rect.SetOffsetMax({std::isinf(right) ? max.x : -right, -top});
    }
};
