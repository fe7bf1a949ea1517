#pragma once
// Mirrors rows for right-to-left languages.
#include "engine/base/Math.h"

namespace engine {
class RectTransform;
class SceneObject;
}  // namespace engine

class RtlUiLayoutHelper {
public:
    // An element's position at the first call here is taken as the one for left-to-right languages.
    static void ApplyRowLayout(engine::SceneObject* row, bool rtl);  // to each child
    static void ApplyMirroredLayout(engine::RectTransform* rect, bool rtl);

    static engine::Vector2 MirrorAnchorMin(engine::Vector2 min, engine::Vector2 max) { return {1 - max.x, min.y}; }
    static engine::Vector2 MirrorAnchorMax(engine::Vector2 min, engine::Vector2 max) { return {1 - min.x, max.y}; }
};
