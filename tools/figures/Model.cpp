#include "tools/figures/Model.h"

#include <algorithm>

namespace figures {

namespace {

constexpr float kCoarseBelow = 160;  // pixels per metre; below this, the game uses the far version

template <class T>
void Put(std::string& file, const T& value) {
    file.append(reinterpret_cast<const char*>(&value), sizeof value);
}

template <class List>
void PutList(std::string& file, const List& list) {
    Put(file, static_cast<uint32_t>(list.size()));
    for (const auto& value : list) Put(file, value);
}

}  // namespace

// How much free space is above the point: 1 if nothing is near. Measured at several heights.
float Model::Openness(const Part& part, const Surface::Point& point) const {
    float closed = 0;
    for (float height : {0.005f, 0.011f, 0.022f, 0.04f, 0.07f}) {
        Vector3 above = point.position + point.normal * height;
        float room = height;
        for (const Shape* shape : {part.cover, part.shade})
            if (shape) room = std::min(room, shape->DistanceTo(above));
        for (const Part& other : parts) room = std::min(room, other.shape->DistanceTo(above));
        closed += Clamp01(0.8f - room / height);
    }
    return Clamp01(1 - closed * 0.3f);
}

// Averages the triangles around each point, weighted by size, so that a narrow rim doesn't change the cloth beside it.
Surface Model::Shaded(const Part& part, Surface surface, float depth) const {
    struct Sum {
        Vector3 normal;
        float open = 0, area = 0;
    };
    std::vector<Sum> sums(surface.points.size());
    for (const Surface::Triangle& triangle : surface.triangles) {
        float area = surface.Front(triangle).Length() + 1e-12f;
        for (int corner : triangle) {
            Surface::Point near{Lerp(surface.points[corner].position, surface.Middle(triangle), 0.6f)};
            near.normal = part.shape->NormalAt(near.position, part.grain * 0.7f);
            near.position -= near.normal * part.shape->DistanceTo(near.position);
            sums[corner].normal += near.normal * area;
            sums[corner].open += Openness(part, near) * area;
            sums[corner].area += area;
        }
    }
    for (size_t i = 0; i < sums.size(); ++i) {
        surface.points[i].normal = (sums[i].normal / sums[i].area).Normalized();
        surface.points[i].color = part.color.WithAlpha(Lerp(1, sums[i].open / sums[i].area, depth));
    }
    return surface;
}

Surface Model::Strands(const Part& part) const {
    constexpr float kDeep = 0.011f, kLoose = 0.004f;
    Surface strands = part.shape->Strands();
    std::vector<float> distances;
    for (Surface::Point& point : strands.points) {
        float distance = part.shape->DistanceTo(point.position);
        // Strands that stick out where the shape is cut end at the cut.
        for (int step = 0; step < 4 && distance > kLoose; ++step) {
            point.position -= part.shape->NormalAt(point.position, 0.002f) * distance;
            distance = part.shape->DistanceTo(point.position);
        }
        distances.push_back(distance);
    }
    std::erase_if(strands.triangles, [&](const Surface::Triangle& triangle) {
        float most = std::max({distances[triangle[0]], distances[triangle[1]], distances[triangle[2]]});
        return most < -kDeep || most > kLoose;
    });
    strands.DropUnusedPoints();
    for (Surface::Point& point : strands.points) {
        // Adds some of the whole shape's roundness to each strand.
        point.normal = (point.normal + part.shape->NormalAt(point.position, 0.03f) * 0.5f).Normalized();
        point.color = part.color.WithAlpha(Lerp(Openness(part, point), 1, 0.25f));
    }
    return strands;
}

void Model::Make(Part& part) const {
    constexpr float kDeep = 0.007f;
    Surface surface = Surface::Of(*part.shape, part.grain);
    if (part.cover)
        std::erase_if(surface.triangles,
                      [&](const Surface::Triangle& t) { return part.cover->DistanceTo(surface.Middle(t)) < -kDeep; });
    for (int level = 0; level < 2; ++level) {
        if (part.triangles[level] == 0) continue;
        surface = surface.Simplified(part.triangles[level]);
        Surface lit = Shaded(part, surface, level ? 0.7f : 1);
        if (part.pair) lit.Append(lit.Mirrored());
        part.surfaces[level] = part.layout.Apply(lit);
    }
    if (part.strands) part.surfaces[0].Append(Strands(part));
}

std::string Model::File(const Rig& rig) const {
    std::string file;
    Put(file, static_cast<uint32_t>(loose ? 0 : rig.joints.size()));
    for (int i = 0; !loose && i < static_cast<int>(rig.joints.size()); ++i) {
        PutList(file, rig.joints[i].name);
        Put(file, rig.PlaceOf(i).Inverse());
    }
    Put(file, kCoarseBelow);
    for (int level = 0; level < 2; ++level) {
        Surface whole;
        std::vector<int> joints;  // joint of each point
        for (const Part& part : parts) {
            whole.Append(part.surfaces[level]);
            joints.resize(whole.points.size(), part.joint);
        }
        Put(file, static_cast<uint32_t>(whole.points.size()));
        for (size_t i = 0; i < whole.points.size(); ++i) {
            const Surface::Point& point = whole.points[i];
            Put(file, point);
            if (loose) continue;
            auto pulls = joints[i] < 0 ? rig.PullsAt(point.position) : std::array<Rig::Pull, 4>{{{joints[i], 1}}};
            for (const Rig::Pull& pull : pulls) Put(file, static_cast<uint8_t>(pull.joint));
            for (const Rig::Pull& pull : pulls) Put(file, pull.weight);
        }
        PutList(file, whole.triangles);
    }
    return file;
}

}  // namespace figures
