#pragma once
// What a canvas drew last. For the sources of Canvas.
#include <vector>

#include "engine/draw/gpu/Batch2D.h"
#include "engine/ui/Canvas.h"

namespace engine {

class Graphic;
class UIImage;

struct Canvas::Picture {
    // One drawing step. While all steps stay the same, the picture needn't be built again.
    struct Step {
        enum Kind { Shape, OpenMask, CloseMask } kind;
        unsigned version = 0;  // of the mesh
        Graphic* graphic = nullptr;
        UIImage* mask = nullptr;  // none: clips to the rectangle
        const Sprite* maskSprite = nullptr;
        Rect area;
        Matrix4 world;
        Color tint;
        bool operator==(const Step&) const = default;
    };
    std::vector<Step> steps, before;
    Matrix4 viewProjection;
    Batch2D shapes;
};

}  // namespace engine
