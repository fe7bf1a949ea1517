#include "tools/figures/Layout.h"

#include <map>
#include <tuple>

namespace figures {

Layout::Layout(const Line& line, const Matrix4& frame) : inverse_(frame.Inverse()) {
    if (line.Verb() == "spot") {
        const std::vector<float>& place = line.Numbers("spot", 2);
        areas_[0] = {place[0], place[1], 0, 0};
    } else if (line.Verb() == "flat") {
        kind_ = Kind::Flat;
        window_ = line.Area("window"), areas_[0] = line.Area("front"), areas_[1] = line.Area("back");
        border_ = Plane(frame.Direction(Vector3::Forward()), frame.Translation());
        paired_ = line.Has("pair");
    } else {
        kind_ = Kind::Wrap;
        const std::vector<float>& heights = line.Numbers("heights", 2);
        window_ = {0, heights[0], 1, heights[1] - heights[0]};
        areas_[0] = line.Area("right"), areas_[1] = line.Area("left");
        border_ = Plane(Vector3::Right(), {});
        paired_ = true;
    }
}

Vector2 Layout::Share(Vector3 point, int half) const {
    if (kind_ == Kind::Spot) return {};
    if (paired_) point.x = std::abs(point.x);
    Vector3 p = inverse_.Point(point);
    float across =
        kind_ == Kind::Flat ? (window_.Right() - p.x) / window_.width : 0.5f + std::atan2(p.z, p.x) / (2 * kPi);
    return {half ? 1 - across : across, (window_.Top() - p.y) / window_.height};
}

Surface Layout::Apply(Surface surface) const {
    bool mirrors = paired_ && kind_ == Kind::Flat;
    if (kind_ != Kind::Spot) surface.Split(border_);
    if (mirrors) surface = surface.Mirrored(), surface.Split(border_), surface = surface.Mirrored();
    Surface laid;
    std::map<std::tuple<int, int, int>, int> numbers;
    for (Surface::Triangle triangle : surface.triangles) {
        Vector3 middle = surface.Middle(triangle);
        if (mirrors) middle.x = std::abs(middle.x);
        int half = kind_ != Kind::Spot && border_.Side(middle) < 0;
        for (int& corner : triangle) {
            Surface::Point point = surface.points[corner];
            Vector2 share = Share(point.position, half);
            // Where a triangle crosses the seam of a wrap, some of its points are outside the area.
            int laps = kind_ == Kind::Wrap ? RoundToInt(Share(middle, half).x - share.x) : 0;
            auto [entry, isNew] = numbers.try_emplace({corner, half, laps}, static_cast<int>(laid.points.size()));
            corner = entry->second;
            if (!isNew) continue;
            // Points above or below the wrap must not reach the other limb's area.
            if (kind_ == Kind::Wrap) share.y = Clamp(share.y, 0.02f, 0.98f);
            const Rect& area = areas_[half];
            point.uv = {Clamp01(area.x + (share.x + laps) * area.width), Clamp01(1 - area.y - share.y * area.height)};
            laid.points.push_back(point);
        }
        laid.triangles.push_back(triangle);
    }
    return laid;
}

}  // namespace figures
