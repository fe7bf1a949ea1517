#include "tools/figures/Model.h"

#include <algorithm>

namespace figures {

namespace {

constexpr float kCoarseBelow = 115;  // pixels for a metre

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

// How much room there is above the point, at some heights.
float Model::Openness(const Part& part, const Surface::Point& point) const {
    float closed = 0;
    for (float height : {0.005f, 0.011f, 0.022f, 0.04f, 0.07f}) {
        Vector3 above = point.position + point.normal * height;
        float room = height;
        for (const Shape* shape : {part.cover, part.shade})
            if (shape) room = std::min(room, shape->DistanceTo(above));
        for (const Part& other : parts) room = std::min(room, other.shape->DistanceTo(above));
        closed += Clamp01(0.85f - room / height);
    }
    return Clamp01(1 - closed * 0.3f);
}

void Model::Make(Part& part) const {
    constexpr float kDeep = 0.007f;
    Surface surface = Surface::Of(*part.shape, part.grain);
    if (part.cover)
        std::erase_if(surface.triangles,
                      [&](const Surface::Triangle& t) { return part.cover->DistanceTo(surface.Middle(t)) < -kDeep; });
    for (int level = 0; level < 2 && part.triangles[level] > 0; ++level) {
        surface = surface.Simplified(part.triangles[level]);
        Surface lit = surface;
        for (Surface::Point& point : lit.points) {
            point.normal = part.shape->NormalAt(point.position, part.grain * (level ? 2 : 0.7f));
            Surface::Point on = point;
            on.position -= point.normal * part.shape->DistanceTo(point.position);
            point.color = part.color.WithAlpha(Lerp(Openness(part, on), 1, level * 0.4f));
        }
        if (part.pair) lit.Append(lit.Mirrored());
        part.surfaces[level] = part.layout.Apply(lit);
    }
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
        for (const Part& part : parts) whole.Append(part.surfaces[level]);
        Put(file, static_cast<uint32_t>(whole.points.size()));
        for (const Surface::Point& point : whole.points) {
            Put(file, point);
            if (loose) continue;
            auto pulls = joint < 0 ? rig.PullsAt(point.position) : std::array<Rig::Pull, 4>{{{joint, 1}}};
            for (const Rig::Pull& pull : pulls) Put(file, static_cast<uint8_t>(pull.joint));
            for (const Rig::Pull& pull : pulls) Put(file, pull.weight);
        }
        PutList(file, whole.triangles);
    }
    return file;
}

}  // namespace figures
