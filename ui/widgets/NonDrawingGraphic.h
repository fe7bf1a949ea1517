#pragma once
// Shows nothing, but takes touches.
#include "engine/ui/Graphic.h"

class NonDrawingGraphic : public engine::Graphic {
protected:
    void OnPopulateMesh(engine::Geometry2D&) override {}
};
