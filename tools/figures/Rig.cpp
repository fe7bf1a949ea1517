#include "tools/figures/Rig.h"

#include <algorithm>
#include <pugixml.hpp>
#include <sstream>
#include <stdexcept>

#include "engine/base/Text.h"

namespace figures {

static void AddJoints(pugi::xml_node above, int parent, std::vector<Rig::Joint>& joints) {
    for (pugi::xml_node node : above.children("object")) {
        Vector3 position;
        std::istringstream(node.attribute("position").value()) >> position.x >> position.y >> position.z;
        joints.push_back({node.attribute("name").value(), parent, Matrix4::Translate(position)});
        AddJoints(node, static_cast<int>(joints.size()) - 1, joints);
    }
}

// A smooth step from 0 at -1 to 1 at 1.
static float Step(float x) {
    float t = Clamp01(0.5f + x / 2);
    return t * t * (3 - 2 * t);
}

Rig::Rig(const std::filesystem::path& skeleton) {
    pugi::xml_document document;
    document.load_file(skeleton.c_str());
    AddJoints(document.child("object"), -1, joints);
    if (joints.empty()) throw std::runtime_error(skeleton.string() + ": no joints");
}

bool Rig::Read(const Line& line) {
    if (line.Verb() == "pose")
        Pose(line);
    else if (line.Verb() == "bend")
        AddBend(line);
    else if (line.Verb() == "frame")
        frames_[line.Name("frame")] = Frame(line, "in");
    else
        return false;
    line.FailOnUnreadWords();
    return true;
}

void Rig::Pose(const Line& line) {
    Matrix4 mirror = Matrix4::Scale({-1, 1, 1});
    Joint& right = joints[Find(line.Name("pose"), line)];
    Joint& left = joints[Find(Replace(right.name, "Right", "Left"), line)];
    right.local = right.local * line.Place();
    left.local = mirror * right.local * mirror;
}

void Rig::AddBend(const Line& line) {
    std::string name = line.Name("bend");
    int joint = Find(name, line), twin = Find(Replace(name, "Right", "Left"), line);
    Matrix4 place = PlaceOf(joint);
    Plane border(place.Direction(line.Vector("toward", {0, -1, 0})), place.Point(line.Vector("at", {})));
    int beyond = line.Has("free") ? -1 : line.Has("beyond") ? Find(line.Name("beyond"), line) : joints[joint].parent;
    Ray limb{place.Translation(), place.Direction({0, -1, 0})};
    bends_.push_back({joint, twin, border, line.Number("over", 0.05f), limb, line.Number("within", 10), beyond});
}

int Rig::Find(const std::string& name, const Line& asker) const {
    auto found = std::ranges::find(joints, name, &Joint::name);
    if (found == joints.end()) asker.Fail(Str("there is no joint '", name, "'"));
    return static_cast<int>(found - joints.begin());
}

Matrix4 Rig::PlaceOf(int joint) const {
    return joint < 0 ? Matrix4() : PlaceOf(joints[joint].parent) * joints[joint].local;
}

Matrix4 Rig::Frame(const Line& line, std::string_view word) const {
    std::string name = line.Name(word);
    if (frames_.contains(name)) return frames_.at(name) * line.Place();
    return PlaceOf(name.empty() ? -1 : Find(name, line)) * line.Place();
}

std::array<Rig::Pull, 4> Rig::PullsAt(const Vector3& point) const {
    constexpr float kMiddle = 0.04f;                                  // metres from the middle where both sides pull
    std::vector<std::array<float, 2>> shares(joints.size(), {1, 1});  // of each joint and its twin
    std::vector<Pull> pulls = {{0, 1}};
    for (const Bend& bend : bends_) {
        int sides = bend.twin == bend.joint ? 1 : 2;
        float left = 1;
        for (int side = 0; side < sides; ++side) {
            Vector3 p{side ? -point.x : point.x, point.y, point.z};
            float reach = bend.beyond < 0 ? 1 : shares[bend.beyond][side];
            if (sides == 2) reach = std::min(reach, Step(p.x / kMiddle));
            reach *= Step((bend.within - Cross(p - bend.limb.origin, bend.limb.direction).Length()) / bend.width);
            left -= shares[bend.joint][side] = reach * Step(bend.border.Side(p) / bend.width);
        }
        for (Pull& pull : pulls) pull.weight *= std::max(left, 0.0f);
        for (int side = 0; side < sides; ++side)
            pulls.push_back({side ? bend.twin : bend.joint, shares[bend.joint][side]});
    }
    pulls.resize(std::max<size_t>(pulls.size(), 4));
    std::ranges::stable_sort(pulls, std::greater(), &Pull::weight);
    float sum = pulls[0].weight + pulls[1].weight + pulls[2].weight + pulls[3].weight;
    std::array<Pull, 4> strongest;
    for (int i = 0; i < 4; ++i) strongest[i] = {pulls[pulls[i].weight > 0 ? i : 0].joint, pulls[i].weight / sum};
    return strongest;
}

}  // namespace figures
