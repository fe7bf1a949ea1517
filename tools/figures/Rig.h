#pragma once
// The skeleton in the pose in which figures are sculpted, and which of its joints pull at a point. That depends on the
// point's place alone, so that pieces which lie over each other bend alike.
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
    bool Read(const Line& line);  // false when it is about something else

    std::vector<Joint> joints;
    int Find(const std::string& name, const Line& asker) const;
    Matrix4 PlaceOf(int joint) const;
    Matrix4 Frame(const Line& line, std::string_view word) const;  // the joint or frame named there, moved as said
    std::array<Pull, 4> PullsAt(const Vector3& point) const;       // the strongest first

private:
    struct Bend {
        int joint, twin;  // the twin is the one on the left, or the same
        Plane border;
        float width;
        Ray limb;
        float within;  // of the limb
        int beyond;    // the joint of whose points it takes its own; below 0: of all
    };
    void Pose(const Line& line);
    void AddBend(const Line& line);

    std::vector<Bend> bends_;
    std::map<std::string, Matrix4> frames_;
};

}  // namespace figures
