#pragma once
// Computes a surface's texture coordinates. The surface has two halves, each with its own area of the picture.
#include "tools/figures/Line.h"
#include "tools/figures/Surface.h"

namespace figures {

class Layout {
public:
    Layout() = default;  // every point in the upper left corner
    Layout(const Line& line, const Matrix4& frame);

    Surface Apply(Surface surface) const;

private:
    enum class Kind { Spot, Flat, Wrap };
    Vector2 Share(Vector3 point, int half) const;  // position in the half's area, 0 to 1, from its upper left corner

    Kind kind_ = Kind::Spot;
    Matrix4 inverse_;
    Plane border_;  // between the halves
    bool paired_ = false;
    Rect window_, areas_[2];
};

}  // namespace figures
