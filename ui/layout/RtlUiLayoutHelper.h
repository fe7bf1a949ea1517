#pragma once
// Rows whose elements change sides in languages that run from right to left.
#include "engine/base/Math.h"

namespace engine {
class RectTransform;
class SceneObject;
}  // namespace engine

class RtlUiLayoutHelper {
public:
    // The place that an element has when it is first seen here is the one for languages from left to right.
    static void ApplyRowLayout(engine::SceneObject* row, bool rtl);  // to each child
    static void ApplyMirroredLayout(engine::RectTransform* rect, bool rtl);

    static engine::Vector2 MirrorAnchorMin(engine::Vector2 min, engine::Vector2 max) { return {1 - max.x, min.y}; }
    static engine::Vector2 MirrorAnchorMax(engine::Vector2 min, engine::Vector2 max) { return {1 - min.x, max.y}; }
};
