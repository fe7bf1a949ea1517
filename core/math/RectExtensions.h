#pragma once
// Moves and scales rectangles around a pivot. It is relative to their size: (0.5, 0.5) is the middle.
#include "engine/base/Math.h"

class RectExtensions {
    using Rect = engine::Rect;
    using Vector2 = engine::Vector2;

public:
    static Rect ReCenter(const Rect& rect, Vector2 newCenter) {
        return RePositionOnPivot(rect, newCenter, {0.5f, 0.5f});
    }
    static Rect RePositionOnPivot(const Rect& rect, Vector2 newPosition, Vector2 pivot) {
        return {newPosition.x - rect.width * pivot.x, newPosition.y - rect.height * pivot.y, rect.width, rect.height};
    }
    static Rect Scale(const Rect& rect, float scaleX, float scaleY, Vector2 pivot) {
        float width = rect.width * scaleX, height = rect.height * scaleY;
        return {rect.x - (width - rect.width) * pivot.x, rect.y - (height - rect.height) * pivot.y, width, height};
    }
};
