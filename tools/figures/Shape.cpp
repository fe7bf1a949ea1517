#include "tools/figures/Shape.h"

#include <algorithm>

namespace figures {

void Shape::Add(const Solid& solid, const Matrix4& frame, const Line& line) {
    Way way = line.Has("cut") ? Way::Cut : line.Has("keep") ? Way::Keep : Way::Add;
    for (float side : {1.0f, -1.0f}) {
        Matrix4 place = Matrix4::Scale({side, 1, 1}) * frame * line.Place();
        auto [least, most] = std::minmax({place.Direction({1, 0, 0}).Length(), place.Direction({0, 1, 0}).Length(),
                                          place.Direction({0, 0, 1}).Length()});
        float grow = line.Number("grow", 0);
        Solid placed{solid.distance, place.Point(solid.middle), solid.radius * most + grow, solid.strands};
        steps_.push_back({placed, place.Inverse(), least, line.Number("blend", 0), grow, way});
        if (!line.Has("both")) break;
    }
}

float Shape::DistanceTo(const Vector3& point) const {
    float distance = 10;
    for (const Step& step : steps_) {
        // Half, because a solid may return less than the true distance.
        float least = (Distance(point, step.solid.middle) - step.solid.radius) / 2;
        if (step.way != Way::Keep && least > 0 && least > (step.way == Way::Add ? distance : -distance) + step.blend)
            continue;
        float own = step.solid.distance(step.inverse.Point(point)) * step.scale - step.grow;
        distance = step.way == Way::Add ? SmoothMin(distance, own, step.blend)
                                        : SmoothMax(distance, step.way == Way::Cut ? -own : own, step.blend);
    }
    return distance;
}

Vector3 Shape::NormalAt(const Vector3& point, float within) const {
    Vector3 sum;
    for (Vector3 way : {Vector3::Right(), Vector3::Up(), Vector3::Forward()})
        sum += way * (DistanceTo(point + way * within) - DistanceTo(point - way * within));
    return sum.SqrLength() > 0 ? sum / sum.Length() : Vector3::Up();
}

Surface Shape::Strands() const {
    Surface all;
    for (const Step& step : steps_)
        if (step.solid.strands) all.Append(step.solid.strands().Moved(step.inverse.Inverse()));
    return all;
}

}  // namespace figures
