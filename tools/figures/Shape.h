#pragma once
// Solids that are added, cut away or intersected one after the other, with smooth transitions.
#include "tools/figures/Solids.h"

namespace figures {

class Shape {
public:
    void Add(const Solid& solid, const Matrix4& frame, const Line& line);

    float DistanceTo(const Vector3& point) const;
    Vector3 NormalAt(const Vector3& point, float within) const;
    Surface Strands() const;  // of all solids, even where they are cut away

private:
    enum class Way { Add, Cut, Keep };
    struct Step {
        Solid solid;  // its bounding sphere is in the shape's space
        Matrix4 inverse;
        float scale, blend, grow;
        Way way;
    };
    std::vector<Step> steps_;
};

}  // namespace figures
