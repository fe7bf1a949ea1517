#pragma once
// A model becomes one file for the game. Each of its parts is the surface of a shape, in a near and a far version.
#include "tools/figures/Layout.h"
#include "tools/figures/Rig.h"
#include "tools/figures/Shape.h"

namespace figures {

struct Model {
    struct Part {
        const Shape* shape;
        const Shape* cover;  // or nullptr; triangles deep inside it are left out
        const Shape* shade;  // or nullptr; darkens what is close to it, as the other parts do
        Layout layout;
        Color color;
        float grain;
        int triangles[2];  // near and afar
        bool pair;
        bool strands;  // the near version also has single strands
        int joint;     // the only joint that moves it; below 0: all joints that pull at its place
        Surface surfaces[2];
    };

    std::string name;
    bool loose = false;  // moved by no joint
    std::vector<Part> parts;

    void Make(Part& part) const;
    std::string File(const Rig& rig) const;  // the format is described in engine/draw/MeshFile.h

private:
    float Openness(const Part& part, const Surface::Point& point) const;
    Surface Shaded(const Part& part, Surface surface, float depth) const;  // adds normals and colours
    Surface Strands(const Part& part) const;
};

}  // namespace figures
