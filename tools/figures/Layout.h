#pragma once
// Where a surface lies in its pictures: in two halves, each in an area of its own.
#include "tools/figures/Line.h"
#include "tools/figures/Surface.h"

namespace figures {

class Layout {
public:
    Layout() = default;  // everything in the upper left corner
    Layout(const Line& line, const Matrix4& frame);

    Surface Apply(Surface surface) const;

private:
    enum class Kind { Spot, Flat, Wrap };
    Vector2 Share(Vector3 point, int half) const;  // of the half's area, from its upper left corner

    Kind kind_ = Kind::Spot;
    Matrix4 inverse_;
    Plane border_;  // between the halves
    bool paired_ = false;
    Rect window_, areas_[2];
};

}  // namespace figures
