#pragma once
// The band that lines and trails are drawn as: always turned towards the camera.
#include <vector>

#include "engine/base/Math.h"
#include "engine/draw/Geometry2D.h"

namespace engine {

class Camera;

struct RibbonPoint {
    Vector3 place;  // in the world
    float width;
    Color color;
};

// The texture runs once from the first point to the last.
void AddRibbon(Geometry2D& shape, const std::vector<RibbonPoint>& points, const Camera& camera);
Bounds RibbonBounds(const std::vector<Vector3>& places, float width);

}  // namespace engine
