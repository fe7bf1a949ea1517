#pragma once
// A picture whose sides are slanted.
#include "engine/ui/UIImage.h"

class SkewedImage : public engine::UIImage {
public:
    float skewX = 0, skewY = 0;  // how far each corner is moved, in units

    void OnFieldsChanged() override { SetDirty(); }

protected:
    void OnPopulateMesh(engine::Geometry2D& mesh) override;
};
