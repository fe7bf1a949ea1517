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

// From 0 at -1 to 1 at 1.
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

void Rig::AddBend(const Line& line) {
    std::string name = line.Name("bend");
    int joint = Find(name, line), twin = Find(Replace(name, "Right", "Left"), line);
    Matrix4 pose = Matrix4::Placed({}, Quaternion::Euler(line.Vector("pose", {})), Vector3::One());
    Matrix4 mirror = Matrix4::Scale({-1, 1, 1});
    joints[joint].local = joints[joint].local * pose;
    if (twin != joint) joints[twin].local = joints[twin].local * mirror * pose * mirror;
    Matrix4 place = PlaceOf(joint);
    Plane border(place.Direction(line.Vector("toward", {0, -1, 0})), place.Point(line.Vector("at", {})));
    Ray limb{place.Translation(), place.Direction({0, -1, 0})};
    bends_.push_back(
        {joint, twin, border, line.Number("over", 0.05f), limb, line.Number("within", 10), line.Has("free")});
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
    constexpr float kMiddle = 0.04f;  // within which left and right share a point
    std::vector<float> shares(joints.size(), 1);
    std::vector<Pull> pulls = {{0, 1}};
    for (const Bend& bend : bends_) {
        std::vector<Pull> taken;
        auto take = [&](int joint, const Vector3& p) {
            float reach = !bend.free ? shares[joints[joint].parent] : 1;
            if (bend.twin != bend.joint) reach = std::min(reach, Step(p.x / kMiddle));
            reach *= Step((bend.within - Cross(p - bend.limb.origin, bend.limb.direction).Length()) / bend.width);
            shares[joint] = reach * Step(bend.border.Side(p) / bend.width);
            taken.push_back({joint, shares[joint]});
            return shares[joint];
        };
        float left = 1 - take(bend.joint, point);
        if (bend.twin != bend.joint) left -= take(bend.twin, {-point.x, point.y, point.z});
        for (Pull& pull : pulls) pull.weight *= std::max(left, 0.0f);
        pulls.insert(pulls.end(), taken.begin(), taken.end());
    }
    pulls.resize(std::max<size_t>(pulls.size(), 4));
    std::ranges::stable_sort(pulls, std::greater(), &Pull::weight);
    float sum = pulls[0].weight + pulls[1].weight + pulls[2].weight + pulls[3].weight;
    std::array<Pull, 4> strongest;
    for (int i = 0; i < 4; ++i) strongest[i] = {pulls[pulls[i].weight > 0 ? i : 0].joint, pulls[i].weight / sum};
    return strongest;
}

}  // namespace figures
