#pragma once
// The skeleton, in the pose in which figures are modelled, and the joints that pull at a point. These depend only on
// the point's position, so that pieces on top of each other bend alike.
#include <array>
#include <map>

#include "tools/figures/Line.h"

namespace figures {

class Rig {
public:
    struct Joint {
        std::string name;
        int parent = -1;
        Matrix4 local;
    };
    struct Pull {
        int joint = 0;
        float weight = 0;
    };

    explicit Rig(const std::filesystem::path& skeleton);
    bool Read(const Line& line);  // false if the line isn't for the rig

    std::vector<Joint> joints;
    int Find(const std::string& name, const Line& asker) const;
    Matrix4 PlaceOf(int joint) const;
    Matrix4 Frame(const Line& line, std::string_view word) const;  // the named joint or frame, moved by the line
    std::array<Pull, 4> PullsAt(const Vector3& point) const;       // the strongest first; weights add up to 1

private:
    struct Bend {
        int joint, twin;  // the same joint on the left side, or `joint` itself
        Plane border;
        float width;
        Ray limb;
        float within;  // pulls only at points that are so near to the limb's axis
        int beyond;    // joint whose points this one shares; below 0: it can pull at all points
    };
    void Pose(const Line& line);
    void AddBend(const Line& line);

    std::vector<Bend> bends_;
    std::map<std::string, Matrix4> frames_;
};

}  // namespace figures
